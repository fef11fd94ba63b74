#pragma once

#include <map>

#include "RealBook.h"

// The real book, for the games that a layer hosts.
struct Arcade : RealBook {
    using Values = std::map<std::string, std::string>;

    // A page with the layer "game". Parameters are given as texts.
    void openGame(const std::string& type, const Values& parameters = {}, const std::string& inLayer = "",
                  const std::string& configurationFile = "");
    // Gives the book its own copy of one of the app's property lists, with other values for these keys
    // wherever they occur; or of any file, with another text in the place of one.
    void changeKeys(const std::string& file, const Values& values);
    void changeText(const std::string& file, const std::string& from, const std::string& to);

    static std::vector<stage::Node*> nodes(const std::string& name);  // all that are shown
    static std::string textOf(const std::string& label);
    static float barPercent();
    static std::string events(const std::string& beginning);  // of analytics, one a line
    void tapCard(const std::string& name);  // on a playground page: waits for it, and answers
    void fadeToAnotherPage();               // slowly, while the game is still on the stage

    std::string ofBook;  // what `openGame` adds to the book
};

// The same in an upright book of finely drawn pages: a game measures its own page, not the book's.
//
//     using UprightServing = Upright<Serving>;
//     TEST_F(UprightServing, isWon) { … }
template <class Game>
struct Upright : Game {
    Upright() {
        this->configure("{}");
        this->ofBook =
            "<qzBaseResulotionWidth>1536</qzBaseResulotionWidth>"
            "<qzBaseResulotionHeight>2048</qzBaseResulotionHeight>";
    }
};
