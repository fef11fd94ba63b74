#include "AuthorMessage.h"
#include "CBook.h"
#include "ConfigurationService.h"
#include "Director.h"
#include "NameTable.h"
#include "View.h"

// How large a page is, and how it fits into the window.

using stage::Size;
using stage::View;

namespace {
constexpr Names policies{{"ExactFit", "NoBorder", "ShowAll", "FixedHeight", "FixedWidth"}};

bool saysItsSize(const QzScenes& book) {
    return !book.baseResulotionWidth.atDefault() || !book.baseResulotionHeight.atDefault();
}

Size sizeSaid(const QzScenes& book) {
    return {float(book.baseResulotionWidth.getInt()), float(book.baseResulotionHeight.getInt())};
}
}  // namespace

bool CBook::isConfigureResolution() const {
    const QzScenes* book = getScenes();
    if (!book) return false;
    Size wanted = sizeSaid(*book);
    if (!saysItsSize(*book) && !WUX::ConfigurationService::instance().isLandscape())
        std::swap(wanted.width, wanted.height);
    // Two of the policies take one side from the window.
    const Size size = stage::Director::get().winSize();
    const std::string policy = book->resolutionPolicy.getString();
    return (size.width != wanted.width && policy != "FixedHeight") ||
           (size.height != wanted.height && policy != "FixedWidth");
}

void CBook::configureDesignResolution() {
    const QzScenes* book = getScenes();
    if (!book) return;
    View& view = stage::Director::get().view();
    if (saysItsSize(*book)) {
        const Size said = sizeSaid(*book);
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
