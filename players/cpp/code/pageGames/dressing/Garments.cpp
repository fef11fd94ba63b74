/*
 * Looks up files and colours for clothes, and applies colours, particles and sizes to the nodes
 * that show them. Nothing is kept between calls. A missing file or an unusable colour index is
 * logged and answered with an empty path or false, so callers have to expect both.
 */
#include "Garments.h"

#include "CGamesHelper.h"
#include "CMService.h"
#include "CQZActionsInterfaces.h"
#include "IImageReplacer.h"
#include "Logger.h"
#include "MiscCallBacks.h"
#include "Node.h"
#include "PictureStructs.h"
#include "Units.h"
#include "qzLog.h"

std::string Garments::pathOf(const std::string& file) {
    const std::string path = WUX::CMService::lookForFile(file);
    if (path.empty()) {
        qzLog(6, "QZ", "can not find file:%s", file.c_str());
        WUX::Logger::instance().logEvent(WUX::logErrors, "can not find file:" + file, WUX::levelError);
    }
    return path;
}

std::array<float, 3> Garments::colorOf(const QzColorObject& object, size_t index) {
    const Attributes& entry = object.color.getParamAttribute(index);
    // Whole numbers only: "62.5" gives 62, and text that doesn't begin with a number gives 0.
    const auto channel = [&](const char* name) { return float(std::atoi(entry[name].c_str())); };
    return {channel("r"), channel("g"), channel("b")};
}

bool Garments::hasColor(const QzObject& object, int index) {
    const auto* colored = dynamic_cast<const QzColorObject*>(&object);
    // The cast turns a negative index into a huge one, so −1 fails this test too.
    if (colored && size_t(index) < colored->color.getStringListSize()) return true;
    qzLog(6, "QZ", "%s",
          colored ? "Tried to set color object with color index that is not valid"
                  : "Tried to replace color for non color object");
    return false;
}

void Garments::replaceSpriteColor(QzObject& object, int index) {
    if (!hasColor(object, index)) return;
    // The static cast relies on hasColor(), which has checked the class.
    auto& colored = static_cast<QzColorObject&>(object);
    // An object that isn't on the stage has no node to tint, but the image replacer is still told.
    if (stage::Node* node = object.getEngineNode())
        node->setColor(Qz2Engine::color3B(colorOf(colored, size_t(index))));
    CQZActionsInterfaces::ms_pImageReplacer->replaceColor(&colored, index);
}

void Garments::addParticles(stage::Node* node, const std::string& file, int z) {
    if (!node) return;
    const stage::Size size = node->contentSize();
    MiscCallBacks::addParticles(file, nullptr, node, z, {size.width / 2, size.height / 2});
}

void Garments::takeSizeOf(const stage::Node& source, stage::Node& copy) {
    // Both boxes include the present scale, so the quotient is multiplied onto it. A copy at scale
    // 2 that is 100 wide and should be 50 ends at scale 1.
    const stage::Size wanted = source.boundingBox().size(), own = copy.boundingBox().size();
    copy.setScale(copy.scaleX() * CGamesHelper::scaleToReach(wanted.width, own.width),
                  copy.scaleY() * CGamesHelper::scaleToReach(wanted.height, own.height));
}
