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

Size sizeSaid(const QzScenes& book) {
    return {float(book.baseResulotionWidth.getInt()), float(book.baseResulotionHeight.getInt())};
}
}  // namespace

bool CBook::isConfigureResolution() const {
    const QzScenes* book = getScenes();
    if (!book) return false;
    Size said = sizeSaid(*book);
    if (!WUX::ConfigurationService::instance().isLandscape()) std::swap(said.width, said.height);
    return stage::Director::get().winSize() != said;
}

void CBook::configureDesignResolution() {
    const QzScenes* book = getScenes();
    if (!book) return;
    View& view = stage::Director::get().view();
    if (!book->baseResulotionWidth.atDefault() || !book->baseResulotionHeight.atDefault()) {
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
