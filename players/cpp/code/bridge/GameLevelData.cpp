#include "GameLevelData.h"

#include "Call.h"

namespace {
java::Object getGameLevelDataObject() {
    return java::call<java::Object>("ServiceManager", "getGameLevelData",
                                    "()Lmirovel/platform/GameLevelData;");
}
}  // namespace

qzhubkit::QZDictionary* GameLevelData::getData(const std::string& file) {
    const java::Object levels = getGameLevelDataObject();
    if (!levels) return nullptr;
    const auto list =
        java::call<std::string>(levels, "getDataFileContent", "(Ljava/lang/String;)Ljava/lang/String;", file);
    auto* settings =
        list.empty() ? nullptr : qzhubkit::QZDictionary::createWithContentsOfFile(list.c_str(), list.size());
    return settings && settings->count() > 0 ? settings : nullptr;
}

std::string GameLevelData::getRawData(const std::string& file, const std::string& key) {
    const java::Object levels = getGameLevelDataObject();
    if (!levels) return "";
    return java::call<std::string>(levels, "getData",
                                   "(Ljava/lang/String;Ljava/lang/String;)Ljava/lang/String;", file, key);
}
