/*
 * Lists a sprite sheet together with its picture, and names the frames in it. Both go through
 * readSheet, and a sheet that can't be read yields no picture and no frames.
 */
#include "FileStructs.h"

#include "CMService.h"
#include "ContentFile.h"
#include "FrameCache.h"
#include "PropertyList.h"

using WUX::CMService;

namespace {
// Null without a message: those who look through all files tell what is damaged.
const stage::Dictionary* readSheet(const std::string& name) {
    const std::string content = CMService::getFileContent(name);
    // Binary property lists start with "bplist" and skip the fault check; other content has to
    // pass it before it is parsed.
    if (!content.starts_with("bplist") && !ContentFile(name, content).fault().empty()) return nullptr;
    return stage::Dictionary::createWithContentsOfFile(content.data(), content.size());
}
}  // namespace

void QzActionStructSheet::addSheet(const std::string& name, FileList& files) {
    if (!files.add(name)) return;
    if (const auto* sheet = readSheet(name)) files.add(stage::FrameCache::pictureOf(name, *sheet));
}

std::set<std::string> QzActionStructSheet::framesOf(const std::string& name) {
    std::set<std::string> names;
    const auto* sheet = readSheet(name);
    const auto* frames = sheet ? sheet->dictionaryForKey("frames") : nullptr;
    // Without its picture a sheet has nothing to show, so the set stays empty.
    if (frames && !CMService::lookForFile(stage::FrameCache::pictureOf(name, *sheet)).empty())
        for (const auto& [frame, place] : *frames) names.insert(frame);
    return names;
}
