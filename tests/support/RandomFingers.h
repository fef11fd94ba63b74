/*
 * Plays pages through made-up touches. enter() follows a written list of steps into a game, and
 * play() then strokes between places chosen at random from what the running scene shows. Both go
 * through stroke(), which sends finger events to the dispatcher and calls the frame function after
 * each step, so time passes only through that function. stroke() leaves its fingers down; lift()
 * has to follow before the next stroke, because finger numbers start at 1 each time.
 */
#pragma once

#include <algorithm>
#include <cstdio>
#include <functional>
#include <map>
#include <random>
#include <sstream>
#include <vector>

#include "Director.h"
#include "Dispatcher.h"
#include "InputScript.h"
#include "Scene.h"
#include "Sprite.h"
#include "TextureCache.h"
#include "View.h"

// A child who doesn't know the rules of the playground: taps what it sees, and drags one thing to another. It
// is shown the way into a game, and spares the ways out.
class RandomFingers {
public:
    RandomFingers(unsigned seed, std::function<void()> frame) : m_random(seed), m_frame(std::move(frame)) {}

    // Past the start button, the lesson and the countdown of this page. Answers the step that failed, or "".
    std::string enter(const std::string& page) {
        // A number waits that many seconds. An id, a node's name, a picture or "x,y" is tapped; "a>b" drags.
        static const std::map<std::string, std::string> waysIn{
            {"berries", "m_pointingHand 3 512,384 5"},
            {"catching", "1 m_okButton 0.5 m_pointingHand 3 512,384 2.5 goButton 4"},
            {"colouring", "playground/colouring/easel.png 4 225,507 2.5"},
            {"counting", "playground/things/play.png 2"},
            {"designer", "420,338 2"},
            {"feast", "1 m_playerStack>m_playerEmptyPlate food food food 5"},
            {"finding", "playground/things/play.png 1"},
            {"games", "platform/games/gamesmenu/menuOpen.png 3.5 platform/games/gamesmenu/memoryGame.png 4"},
            {"garden", "playground/things/play.png 1"},
            {"hotdogs", "0.6 m_goButton 3"},
            {"jetty", "0.6 512,100>512,300 4 614,353 2"},
            {"jigsaw", "playground/things/play.png 4 300,500 6"},
            {"memory", "playground/things/play.png 4"},
            {"picnic", "1.1 m_playerStack m_playerStack>m_playerEmptyPlate food food food 1.1 goButton 4"},
            {"placing", "playground/things/play.png 1.5"},
            {"presents", "5.5 512,300"},
            {"remembering", "playground/things/play.png 6"},
            {"wardrobe", "playground/things/play.png 1"},
            {"words", "playground/things/play.png 2"},
            {"workshop", "1.6 okButton 3.5 tutorialObject 1"}};
        // Drops the part up to the first slash: "playground/memory" becomes "memory". Without a
        // slash, npos + 1 wraps to 0 and the whole name is looked up. A page that isn't listed has
        // no steps, so enter() succeeds at once.
        const auto way = waysIn.find(page.substr(page.find('/') + 1));
        std::istringstream steps(way == waysIn.end() ? "" : way->second);
        for (std::string step; steps >> step;) {
            // Only digits and dots make a wait, counted at 60 frames a second: "0.5" is 30 frames.
            // The comma in "512,384" makes that a place.
            if (step.find_first_not_of("0123456789.") == step.npos) {
                wait(int(std::stof(step) * 60));
                continue;
            }
            const size_t arrow = step.find('>');
            // Without an arrow both substr() calls give the whole step. The second await() then
            // finds the thing with no frame in between, so both places are equal and the stroke is
            // a tap.
            const Places from = await(step.substr(0, arrow)), to = await(step.substr(arrow + 1));
            if (from.empty() || to.empty()) return step;
            // When a picture is shown several times, the last one found is used.
            stroke({{from.back(), to.back()}});
            lift();
        }
        return "";
    }

    void play(int times, int fingers = 1) {
        for (int i = 0; i < times; ++i) touch(fingers), lift();
    }
    void touch(int fingers = 1) {  // strokes at the same time, whose fingers stay down
        const Places places = playthings();
        // The list is never empty, as playthings() always adds the middle of the page, so the
        // remainder is defined.
        const auto any = [&] { return places[m_random() % places.size()]; };
        std::vector<Stroke> strokes;
        for (int i = 0; i < fingers; ++i) {
            const stage::Point from = any();
            // About half of the strokes are meant as taps. A drag becomes one too when it happens
            // to draw its starting place again.
            strokes.push_back({from, m_random() % 2 ? from : any()});
        }
        stroke(strokes);
    }
    void lift() {
        for (size_t i = 0; i < m_fingers.size(); ++i)
            director().dispatcher().fingerUp(int(i + 1), m_fingers[i]);
        m_fingers.clear();
        // Gives the page a quarter of a second at 60 frames to react before the next touch.
        wait(15);
    }

private:
    using Places = std::vector<stage::Point>;  // of the page
    struct Stroke {
        stage::Point from, to;
    };

    static stage::Director& director() { return stage::Director::get(); }

    void wait(int frames) {
        for (int i = 0; i < frames; ++i) m_frame();
    }
    void stroke(const std::vector<Stroke>& strokes) {
        const auto isTap = [](const Stroke& stroke) { return stroke.from == stroke.to; };
        // Both ends count, so taps last 3 frames and drags 13. One drag among several strokes
        // keeps the tapping fingers down for all 13 as well.
        const int steps = std::ranges::all_of(strokes, isTap) ? 2 : 12;
        m_fingers.resize(strokes.size());
        for (int i = 0; i <= steps; ++i, m_frame())
            for (size_t finger = 0; finger < strokes.size(); ++finger) {
                const auto& [from, to] = strokes[finger];
                // Places are in page points but the dispatcher wants view points. A drag from x
                // 100 to 220 moves by 10 at each step.
                const stage::Point place =
                    director().view().toView(from + (to - from) * float(i) / float(steps));
                // A finger goes down in the first round and moves in the later ones; one that taps
                // sends no moves at all.
                if (i == 0)
                    director().dispatcher().fingerDown(int(finger + 1), place);
                else if (from != to)
                    director().dispatcher().fingerMoved(int(finger + 1), place);
                // Remembered so that lift() can raise the finger where it last was.
                m_fingers[finger] = place;
            }
    }

    // Of all that is shown, or of what shows one picture.
    static void collect(const stage::Node& node, Places& places, const stage::Texture* picture = nullptr) {
        // A hidden node hides its children too, so the whole branch is skipped.
        if (!node.visible()) return;
        const auto* sprite = dynamic_cast<const stage::Sprite*>(&node);
        // With a picture, only sprites that show this very texture count; without one, any node
        // that has a width does.
        if (picture ? sprite && sprite->texture() == picture : node.contentSize().width > 0) {
            const stage::Point place = stage::InputScript::middleOf(node);
            // Middles on or beyond the edge of the 1024 x 768 page are left out, but the children
            // are still searched, as they may lie inside.
            if (place.x > 0 && place.x < 1024 && place.y > 0 && place.y < 768) places.push_back(place);
        }
        for (const auto& child : node.children()) collect(*child, places, picture);
    }
    static Places find(const std::string& what) {
        Places places;
        // Tried in this order: coordinates, then a node that InputScript finds, then a texture by
        // name. Coordinates are always found, so await() never waits for them.
        if (stage::Point point; std::sscanf(what.c_str(), "%f,%f", &point.x, &point.y) == 2)
            places.push_back(point);
        else if (const stage::Node* node = stage::InputScript::find(what))
            places.push_back(stage::InputScript::middleOf(*node));
        else if (const stage::Texture* picture = director().textures().get(what))
            collect(*director().runningScene(), places, picture);
        return places;
    }
    Places await(const std::string& what) {
        // Waits up to 600 frames, ten seconds at 60 a second, for the thing to appear. The result
        // is empty if it never does, which makes enter() return the step.
        for (int i = 0; i < 600 && find(what).empty(); ++i) m_frame();
        return find(what);
    }
    static Places playthings() {
        Places places;
        collect(*director().runningScene(), places);
        for (const char* wayOut :
             {"playground/doors/button.png", "playground/things/play.png", "playground/things/close.png",
              "playground/colouring/back.png", "playground/colouring/done.png", "pictures/close.png",
              "pictures/next.png", "pictures/again.png", "miniGames/progressBar/close.png"})
            for (const stage::Point button : find(wayOut))
                std::erase_if(places, [&](stage::Point place) {
                    // Clears a square around each way out: with a button at 100,100 a place at
                    // 169,31 goes and one at 170,100 stays. Only the ends of a stroke are kept
                    // away; a drag may still cross a button.
                    return std::abs(place.x - button.x) < 70 && std::abs(place.y - button.y) < 70;
                });
        // Added after the removal, so it remains even when a way out lies in the middle or nothing
        // else is shown.
        places.push_back({512, 384});
        return places;
    }

    // The only source of chance here: the same seed gives the same strokes as long as the page
    // shows the same things at the same frames.
    std::minstd_rand m_random;
    std::function<void()> m_frame;
    std::vector<stage::Point> m_fingers;  // that are down, in view points
};
