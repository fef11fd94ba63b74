#pragma once

#include <gtest/gtest.h>

#include <string>
#include <vector>

#include "Node.h"
#include "Scene.h"

// Puts back what lives as long as the process, so that tests can run in any order. Called after each test.
void resetProcess();

// A fresh engine for each test: an empty page on the stage, a clock that moves only with the frames, and
// random numbers that repeat. Nothing is left for the next test. The log is printed only when a test fails.
//
//     struct Balloons : Run {};
//
//     TEST_F(Balloons, rise) {
//         Node* balloon = add(Node::create());
//         balloon->run(MoveBy::create(0.5, {0, 60}));
//         seconds(0.5);
//         EXPECT_EQ(balloon->position().y, 60);
//     }
struct Run : testing::Test {
    static constexpr double start = 1'700'000'000;  // 14 November 2023, 22:13:20 UTC

    explicit Run(float width = 1024, float height = 768);
    ~Run() override;

    stage::Scene* scene;

    void frame() { frames(1); }
    void frames(int count);
    void seconds(double time);  // as whole frames

    template <class T>
    T* add(T* node) {
        scene->addChild(node);
        return node;
    }

    // Fingers and keys, at points of the page. They arrive with the next frame.
    void down(float x, float y, int finger = 1);
    void move(float x, float y, int finger = 1);
    void up(float x, float y, int finger = 1);
    void tap(float x, float y, int finger = 1) { down(x, y, finger), up(x, y, finger); }
    void key(const std::string& name);

    // What callbacks saw, each with its frame: "1 opened, 7 closed". Frames count from the last reading.
    void note(const std::string& what);
    std::string notes();

    // The journal's entries of one area, each as "event name=value".
    static std::vector<std::string> journal(std::string_view area);

private:
    int m_frame = 0;
    std::string m_notes;
};
