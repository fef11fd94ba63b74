#pragma once

#include "GridAction.h"
#include "Transition.h"

namespace stage {

// Lifts a page at its right edge and rolls it up to the left, where it is bound.
class PageCurl : public GridAction {
public:
    static PageCurl* create(int columns, int rows, double seconds) {
        return createPooled<PageCurl>(columns, rows, seconds);
    }
    void update(float progress) override;
    PageCurl* clone() const override { return create(columns(), rows(), duration()); }
};

// Turns a page of a paper book: the old one curls away, or, backwards, the new one is laid over it.
//
// A subclass with another curl overrides `begin` and hands it to `turn`.
class PageTurn : public Transition {
public:
    PageTurn() = default;
    PageTurn(double seconds, Scene* incoming, bool backwards) { init(seconds, incoming, backwards); }
    void init(double seconds, Scene* incoming, bool backwards);

    bool backwards() const { return m_backwards; }
    bool incomingOnTop() const override { return m_backwards; }
    void begin() override;
    void finish() override;

protected:
    struct Grid {
        int columns, rows;
    };
    static Grid grid();  // cells that are nearly square in this window
    void turn(GridAction* curl);

private:
    bool m_backwards = false;
    Ptr<Action> m_turning;
};

}  // namespace stage
