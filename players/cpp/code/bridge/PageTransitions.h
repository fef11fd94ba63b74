#pragma once

#include "PageTurn.h"
#include "Scene.h"

// Lifts a page at its left edge and rolls it up to the right, where books of languages like Hebrew are bound.
class PageTurn3DHeb : public stage::PageCurl {
public:
    static PageTurn3DHeb* create(int columns, int rows, double seconds) {
        return stage::createPooled<PageTurn3DHeb>(columns, rows, seconds);
    }
    void update(float progress) override;
    PageTurn3DHeb* clone() const override { return create(columns(), rows(), duration()); }
};

class TransitionPageTurnHeb : public stage::PageTurn {
public:
    using PageTurn::PageTurn;
    void begin() override;
};

// By content's names, see CPageTransitionEnumData. An unknown one is a fade.
stage::Transition* createPageTransition(int id, double seconds, stage::Scene* incoming);
