/*
 * Adds page turns for books bound on the right to the engine's transitions. The curl is worked out
 * as usual and then mirrored at every step.
 */
#include "PageTransitions.h"

#include "Enumerations.h"
#include "Journal.h"
#include "PictureTransition.h"

using namespace stage;

void PageTurn3DHeb::update(float progress) {
    PageCurl::update(progress);
    mirror();
}

void TransitionPageTurnHeb::begin() {
    const auto [columns, rows] = grid();
    turn(PageTurn3DHeb::create(columns, rows, seconds()));
}

Transition* createPageTransition(int id, double seconds, Scene* incoming) {
    constexpr int forward = valueOf(CPageTransitionEnumData, "pageTurnHeb");
    constexpr int back = valueOf(CPageTransitionEnumData, "pageTurnBackHeb");
    // Both directions share one class, and only the last argument tells them apart.
    if (id == forward || id == back) {
        const auto turn = make<TransitionPageTurnHeb>(seconds, incoming, id == back);
        // Keeps the transition alive after the local Ptr is gone, until the caller has taken it
        // over.
        releaseLater(turn);
        return turn.get();
    }
    if (Transition* transition = createTransition(id, seconds, incoming)) return transition;
    log(5, "QZ", "there is no page transition %d: a fade", id);
    return createTransition(valueOf(CPageTransitionEnumData, "fade"), seconds, incoming);
}
