#pragma once

#include "Label.h"
#include "LabelStructs.h"
#include "QzNodeDrawer.h"

// Shows a text of an object.
class CQzLabel : public stage::Label, public QzNodeDrawer {
public:
    explicit CQzLabel(const QzObject& object) : QzNodeDrawer(&object) {}
    void draw(stage::Renderer& renderer, const stage::Affine& transform, unsigned flags) override {
        Label::draw(renderer, transform, flags);
        drawOver(*this, renderer, transform);
    }
};

// The label with a text of the object, in its font, size and colour or the layer's; null for other types.
stage::Node* buildLabel(const QzLayer& layer, const QzObject& object, size_t index);

// Its text is that of the moment in which the page is built.
stage::Node* buildCountdown(const QzLayer& layer, const QzObjectStructCountdown& countdown);
