#pragma once

#include <algorithm>

#include "Node.h"
#include "QzObject.h"

inline constexpr MemberClass CThumbnailScale{"The thumbnail object final scale factor"};
inline constexpr MemberClass CThumbnailThickenFactor{
    "The factor to thicken thumbnail image line (1 = no change)", 1};

// A small picture of an object, drawn once and shown as one sprite. Made by code, never by content.
class QzThumbnailObject : public Declared<QzThumbnailObject, QzObject> {
public:
    CBaseFloat thumbnailScale{*this, "qzThumbnailScale", CThumbnailScale, 1};
    CBaseInt thumbnailThickFactor{*this, "qzThumbnailThickFactor", CThumbnailThickenFactor, 1};

    Appearance appearance() const override { return {.takesFlips = false, .includesParts = true}; }
};

inline constexpr MemberClass CThumbnailImage{"The thumbnail image of a color object."};
inline constexpr MemberClass CThumbnailOverlay{"The thumbnail overlay image of a color object."};
inline constexpr MemberClass CColors{"A list of colors"};
inline constexpr MemberClass CActiveColorIndex{"Dressup active color index", 0, 1000};

// It takes one of the colours in its list, each given in percent by the attributes r, g and b.
class QzColorObject : public Declared<QzColorObject, QzObject> {
public:
    CBaseString thumbnailImage{*this, "qzThumbnailImage", CThumbnailImage, "", File};
    CBaseString thumbnailOverlay{*this, "qzThumbnailOverlay", CThumbnailOverlay, "", File};
    CMultipleItem color{*this, "qzColor", CColors};
    CBaseInt activeColorIndex{*this, "qzActiveColorIndex", CActiveColorIndex, 0, Check};

    int getActiveColorIndex() const override { return activeColorIndex.getInt(); }
    void AddResourcesToList(FileList& files) const override {
        Declared::AddResourcesToList(files);
        for (size_t i = 0; i < color.getStringListSize(); ++i) files.add(color.getAttributeLockImage(i));
    }
};

inline constexpr MemberClass CIndexVariable{"The product index variable value"};

// It shows one of its images, picked by a number that content works out.
class QzObjectStructVariant : public Declared<QzObjectStructVariant, QzObject> {
public:
    CBaseInt initialIndex{*this, "qzInitialIndex", CIntValue, -1, Check};
    CBaseFloat indexVariable{*this, "qzIndexVariable", CIndexVariable, -1, Check};

    int getVariantImageIndex() const {
        const float index = indexVariable.getFloat();
        return index > 0 ? static_cast<int>(index) : std::max(initialIndex.getInt(), 0);
    }
};

// Shows the design that was painted for its image, once there is one.
class QzDesignableObject : public Declared<QzDesignableObject, QzObject> {};

struct PresetNode {
    stage::Ptr<stage::Node> m_presetNode;
};

// Shows what the player made for it, a photo for example, at each visit of its page.
class QzObjectPrecreated : public Declared<QzObjectPrecreated, QzObject>, public NotCopied<PresetNode> {
public:
    stage::Node* createEngineNode(QzLayer*) override { return m_presetNode.get(); }
    Appearance appearance() const override { return {.needsImage = false}; }
};
