#pragma once

#include <functional>
#include <random>
#include <vector>

#include "Director.h"
#include "Dispatcher.h"
#include "InputScript.h"
#include "Scene.h"
#include "View.h"

// A child who doesn't know the rules: taps what it sees, and drags one thing to another. It spares the upper
// left corner, where the pages of the playground have their way out.
class RandomFingers {
public:
    RandomFingers(unsigned seed, std::function<void()> frame) : m_random(seed), m_frame(std::move(frame)) {}

    void play(int strokes) {
        for (int i = 0; i < strokes; ++i) {
            touch();
            fingers().fingerUp(1, m_finger);
            for (int pause = 0; pause < 15; ++pause) m_frame();
        }
    }
    void touch() {  // a stroke whose finger stays down
        const stage::Point from = somewhere(), to = m_random() % 2 ? from : somewhere();
        const int steps = from == to ? 2 : 12;
        fingers().fingerDown(1, m_finger = from);
        for (int i = 1; i <= steps; ++i) {
            m_frame();
            if (from != to) fingers().fingerMoved(1, m_finger = from + (to - from) * float(i) / float(steps));
        }
        m_frame();
    }

private:
    static stage::Dispatcher& fingers() { return stage::Director::get().dispatcher(); }

    static void collectPlaces(const stage::Node& node, std::vector<stage::Point>& places) {
        if (!node.visible()) return;
        const stage::Point place = stage::InputScript::middleOf(node);
        const bool isOnPage = place.x > 0 && place.x < 1024 && place.y > 0 && place.y < 768;
        if (node.contentSize().width > 0 && isOnPage && !(place.x < 130 && place.y > 640))
            places.push_back(place);
        for (const auto& child : node.children()) collectPlaces(*child, places);
    }
    stage::Point somewhere() {
        std::vector<stage::Point> places{{512, 384}};
        collectPlaces(*stage::Director::get().runningScene(), places);
        return stage::Director::get().view().toView(places[m_random() % places.size()]);
    }

    std::minstd_rand m_random;
    std::function<void()> m_frame;
    stage::Point m_finger;
};
