#pragma once

#include <map>
#include <string>

#include "Counted.h"
#include "QZDictionary.h"
#include "ScriptServices.h"

namespace WUX {

// A named whole number. Each change posts "ScoreChanged" with the score as its object.
class Score : public virtual stage::Counted {
public:
    explicit Score(std::string name) : m_name(std::move(name)) {}
    const std::string& name() const { return m_name; }
    int value() const { return m_value; }
    void set(int value);
    void add(int value);  // stops at the largest and the smallest number

private:
    std::string m_name;
    int m_value = 0;
};

class Scores : public ScoresInterface {
public:
    Score& score(const std::string& name);  // made at the first use, kept while the program runs
    void add(const std::string& name, int value) override { score(name).add(value); }
    void set(const std::string& name, int value) override { score(name).set(value); }
    int get(const std::string& name) override { return score(name).value(); }

private:
    std::map<std::string, stage::Ptr<Score>> m_scores;
};

class Level : public LevelInterface {
public:
    int level() const override { return m_level; }
    void setLevel(int level) override { m_level = level; }

private:
    int m_level = 0;
};

// What the running games share with pages and scripts.
class GameDataManager {
public:
    static GameDataManager& sharedGameDataManager();

    Scores& scores() { return m_scores; }
    Level& level() { return m_level; }

    // No game of this player has timed missions; settings and updates are journaled.
    void loadConfiguration(const qzhubkit::QZDictionary* settings);
    void updateAllTimedMissions();

private:
    Scores m_scores;
    Level m_level;
};

}  // namespace WUX
