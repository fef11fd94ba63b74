#pragma once

#include "FeatureState.h"
#include "QzObject.h"

// How the page shows its objects. A game may darken them or fade them out for a while: the look that they had
// is kept here until they have it back.
class PageLooks : public WUX::FeatureState {
public:
    struct Look {
        std::array<int, 3> color;  // in percent
        int opacity;
        bool isHidden;

        stage::Color3 tint() const;
    };
    static Look of(const QzObject& object);
    // Whether all is black that is seen of a picture of these objects. Games show it in its own colours.
    static bool isShadow(const std::vector<QzObject*>& picture);

    // Before a game changes it. What is unseen now gets another look if it is to be solid afterwards, and so
    // does what is black if it belongs to a shadow.
    void keep(const QzObject& object, bool isSolid, bool isShadow);
    // Only once: what the page does to the object afterwards stays.
    void giveBackColor(const QzObject& object, float seconds);
    void giveBackOpacity(const QzObject& object, float seconds);

private:
    struct Kept {
        stage::Weak<const QzObject> object;
        Look look;
        bool isChanged;
    };
    Kept* find(const QzObject& object);
    const Look* giveBack(const QzObject& object, float seconds);

    std::vector<Kept> m_kept;
};
