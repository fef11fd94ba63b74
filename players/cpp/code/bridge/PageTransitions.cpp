#include "PageTransitions.h"

#include "Director.h"
#include "Enumerations.h"
#include "Journal.h"
#include "PictureTransition.h"

using namespace stage;

void PageTurn3DHeb::update(float progress) {
    PageCurl::update(progress);
    const float width = Director::get().winSize().width;
    for (int j = 0; j <= rows(); ++j) {
        for (int i = 0; i < columns() - i; ++i) std::swap(vertex(i, j), vertex(columns() - i, j));
        for (int i = 0; i <= columns(); ++i) vertex(i, j).x = width - vertex(i, j).x;
    }
}

void TransitionPageTurnHeb::begin() {
    const auto [columns, rows] = grid();
    turn(PageTurn3DHeb::create(columns, rows, seconds()));
}

Transition* createPageTransition(int id, double seconds, Scene* incoming) {
    constexpr int forward = valueOf(CPageTransitionEnumData, "pageTurnHeb");
    constexpr int back = valueOf(CPageTransitionEnumData, "pageTurnBackHeb");
    if (id == forward || id == back) {
        const auto turn = make<TransitionPageTurnHeb>(seconds, incoming, id == back);
        releaseLater(turn);
        return turn.get();
    }
    if (Transition* transition = createTransition(id, seconds, incoming)) return transition;
    log(5, "QZ", "there is no page transition %d: a fade", id);
    return createTransition(valueOf(CPageTransitionEnumData, "fade"), seconds, incoming);
}
