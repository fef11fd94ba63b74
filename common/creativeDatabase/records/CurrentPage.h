#pragma once

#include <string>

class QzLayer;
class QzObject;
class QzScene;

namespace WUX {
class IBehaviorTarget;
}

// What records, scripts and everything above them find on the page that is open.
namespace CCreativeStructHelper {

QzScene* getCurrentScene();  // null before the first page

// Ids may be given twice, on different pages above all. The newest object on the current page or in a dialog
// of the book counts, otherwise the newest of all; null for an unknown id.
QzObject* getObjectByQzId(const std::string& id);
QzObject* getObjectByQzId(const QzScene* scene, const std::string& id);  // only there, or in such a dialog
QzObject* getObjectByQzId(const QzLayer* layer, const std::string& id);  // only there

// An object, or else the layer of the current page with that name.
WUX::IBehaviorTarget* getBehaviorTargetById(const std::string& id);

}  // namespace CCreativeStructHelper
