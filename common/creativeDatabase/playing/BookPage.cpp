/*
 * Gives the size of a book's page and turns the default size round when the configuration isn't
 * landscape.
 */
#include "BookPage.h"

#include "ConfigurationService.h"
#include "QzScenes.h"

bool saysItsSize(const QzScenes& book) {
    return !book.baseResulotionWidth.atDefault() || !book.baseResulotionHeight.atDefault();
}

stage::Size pageSize(const QzScenes& book) {
    const stage::Size size{float(book.baseResulotionWidth.getInt()),
                           float(book.baseResulotionHeight.getInt())};
    // One stated side is enough to keep the order; with neither, defaults of 1024 by 768 would
    // become 768 by 1024.
    const bool isUpright = !saysItsSize(book) && !WUX::ConfigurationService::instance().isLandscape();
    return isUpright ? stage::Size{size.height, size.width} : size;
}
