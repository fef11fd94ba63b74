#pragma once

class QzScene;

// The question before a painting is erased: "Yes" tells the painting game to erase, "No" and the close button
// only close it.
namespace CAreYouSureDialogHelper {

constexpr const char* layerName = "areYouSureDialogLayer";

void buildDialog(QzScene& scene);  // unless the scene has it; the caller loads the layer

}  // namespace CAreYouSureDialogHelper
