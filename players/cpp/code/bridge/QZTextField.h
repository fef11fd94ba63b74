#pragma once

#include "GameScope.h"
#include "LabelStructs.h"
#include "QzNodeDrawer.h"
#include "TextField.h"

// A text that children write. Under the id of its object it is kept for the next visit; an object without an
// id begins anew each time.
class QZTextField : public stage::TextField, public QzNodeDrawer {
public:
    explicit QZTextField(const QzObjectStructEditableLabel& object);
    void showStoredText(const std::string& otherwise);

    void keyboardDidHide() override;
    void draw(stage::Renderer& renderer, const stage::Affine& transform, unsigned flags) override;

protected:
    stage::Color3 outlineColor(const QzObject& object) const override;

private:
    friend class QZTextFieldDelegate;
    void startWriting();
    void blink(float);
    void store();

    std::string m_id;  // "" = the text isn't kept
    WUX::GameScope m_writing;
};
