#pragma once

class QzLayer;

// The strip of the book's pages. It lies just outside the window, slides in and out by notifications, and a
// tap on a thumbnail opens its page.
namespace PagesLayer {
constexpr const char *name = "pagesLayer", *slideIn = "2921", *slideOut = "2922";
}

namespace CreativeStruct::BuildMenuPagesLayer {

// Each time the layer is loaded, for the pages that have a thumbnail then and that the open page offers.
void buildPagesLayer(QzLayer& layer);

}  // namespace CreativeStruct::BuildMenuPagesLayer
