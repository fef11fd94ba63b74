#pragma once

#include <string>

#include "Node.h"

namespace stage {

// What shows a text, whether its letters come from a font of the system or from a picture.
class TextNode : public Node {
public:
    virtual const std::string& text() const = 0;
    virtual void setText(const std::string& text) = 0;
};

}  // namespace stage
