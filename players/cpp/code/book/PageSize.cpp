/*
 * Compares the page size that the book asks for with the window, and hands size and policy to the
 * view. The size has to be set first, because the policy is then applied to whatever design size
 * the view has.
 */
#include "AuthorMessage.h"
#include "CBook.h"
#include "Director.h"
#include "NameTable.h"
#include "View.h"

// How large a page is, and how it fits into the window.

using stage::Size;
using stage::View;

namespace {
// The position in this table is cast to `View::Policy`, so the order must be that of the enum.
constexpr Names policies{{"ExactFit", "NoBorder", "ShowAll", "FixedHeight", "FixedWidth"}};
}  // namespace

bool CBook::isConfigureResolution() const {
    const QzScenes* book = getScenes();
    if (!book) return false;
    const Size wanted = book->pageSize();
    // Two of the policies take one side from the window.
    const Size size = stage::Director::get().winSize();
    // A page of 1024 × 768 in a window of 1280 × 768 gives true, but false with "FixedHeight",
    // where the width may differ.
    const std::string policy = book->resolutionPolicy.getString();
    return (size.width != wanted.width && policy != "FixedHeight") ||
           (size.height != wanted.height && policy != "FixedWidth");
}

void CBook::configureDesignResolution() {
    const QzScenes* book = getScenes();
    if (!book) return;
    View& view = stage::Director::get().view();
    if (!book->baseResulotionWidth.atDefault() || !book->baseResulotionHeight.atDefault()) {
        const Size said = book->pageSize();
        view.setDesignResolution(said.width, said.height, View::Policy::exactFit);
    }
    if (book->resolutionPolicy.atDefault()) return;
    const int policy = policies.resolve(book->resolutionPolicy.getString());
    if (policy == -1)
        return authorMessage(
            "qzResolution policy under qzScenes has an invalid value. Please check for typos. The possible "
            "values are ExactFit, FixedHeight, FixedWidth, NoBorder, ShowAll.",
            "Unknown resolution policy");
    const Size size = view.designSize();
    view.setDesignResolution(size.width, size.height, static_cast<View::Policy>(policy));
}
