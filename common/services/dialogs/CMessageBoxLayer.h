#pragma once

#include <functional>
#include <string>
#include <vector>

#include "QzScene.h"

// A question that content asks, with up to three buttons: the layer "messageBox" of the page, played like any
// other. A tap beside the buttons, or the notification "MessageBoxCloseIndicator", closes it unanswered.
class CMessageBoxLayer : public QzLayer {
public:
    using Pressed = std::function<void(size_t button)>;  // at most once

    // Nothing happens while another one is on screen. The first button is there even without a text.
    static void show(QzScene& scene, const std::string& title, const std::string& text,
                     std::vector<std::string> buttons, Pressed pressed);
    static void appendMessageBoxResources(FileList& files);

    void unloadCompleted() override;

private:
    QzObject& addPicture(const char* name, stage::Point place);
    void addText(const std::string& text, float y, float size, std::array<int, 3> color);
    void addButtons(const std::vector<std::string>& buttons);
    void menuCallback(size_t button);

    stage::Weak<QzScene> m_scene;
    Pressed m_pressed;
};
