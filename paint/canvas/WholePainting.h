#pragma once

#include "Image.h"

// All that was painted, while the pages it is shown on differ in size. A smaller one shows less of it, or shows
// it less finely; what it doesn't show comes back with a larger one. Empty until a page differs.
class WholePainting {
public:
    // The painting for a page of this size; `painted` is what has become of it on the page before.
    stage::Image on(stage::Size page, const stage::Image& painted);
    // The same for a saved one, which is as large on every page.
    stage::Image opened(stage::Size page, const stage::Image& saved);
    // The same once the mask has cut it, which is no change of the child's.
    void isShownAs(const stage::Image& cut) { m_shown = m_all.empty() ? stage::Image() : cut; }
    // All of it, with what has become of it on this page.
    stage::Image with(const stage::Image& painted) const;

private:
    void addChanges(const stage::Image& painted);

    stage::Image m_all, m_shown;
    float m_scale = 1;  // `ownPictureScale` of a page that is as fine as `m_all`
};
