#include "GameLevelData.h"

#include "Call.h"

qzhubkit::QZDictionary* GameLevelData::getData(const std::string& file) {
    const auto levels =
        java::call<java::Object>("ServiceManager", "getGameLevelData", "()Lmirovel/platform/GameLevelData;");
    if (!levels) return nullptr;
    const auto list =
        java::call<std::string>(levels, "getDataFileContent", "(Ljava/lang/String;)Ljava/lang/String;", file);
    auto* settings =
        list.empty() ? nullptr : qzhubkit::QZDictionary::createWithContentsOfFile(list.c_str(), list.size());
    return settings && settings->count() > 0 ? settings : nullptr;
}
