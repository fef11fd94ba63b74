#pragma once

#include "FeatureState.h"

class QzScene;

namespace stage {
class Scene;
}

// Opens the languages menu, and has the book read anew in the language that is chosen there. It lives as long
// as the book, so that a choice counts even when the page is turned while the menu closes.
class CLanguagesMenuActionMgr : public WUX::FeatureState {
public:
    // Makes the empty scene on which the content is read anew; filled in by start-up.
    static inline stage::Scene* (*newRestartScene)() = nullptr;

    void open(QzScene& scene);
    void setLanguage(const std::string& language);

private:
    static void doSetLanguage(const std::string& language);
};
