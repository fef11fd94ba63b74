/*
 * Asks the Java side for the settings of a given name and parses the text it returns; a missing
 * service, an empty text and a dictionary without entries all give null.
 */
#include "GameLevelData.h"

#include "Call.h"
#include "qzLog.h"

qzhubkit::QZDictionary* GameLevelData::getData(const std::string& file) {
    qzPrint("getData: %s ----------->", file.c_str());
    const auto levels =
        java::call<java::Object>("ServiceManager", "getGameLevelData", "()Lmirovel/platform/GameLevelData;");
    if (!levels) return nullptr;
    const auto list =
        java::call<std::string>(levels, "getDataFileContent", "(Ljava/lang/String;)Ljava/lang/String;", file);
    if (list.empty())
        qzPrint("getData(%s) failed on call to GameLevelData::getDataFileContent", file.c_str());
    // Despite the method's name, this passes the text itself and its length, not a path.
    auto* settings =
        list.empty() ? nullptr : qzhubkit::QZDictionary::createWithContentsOfFile(list.c_str(), list.size());
    return settings && settings->count() > 0 ? settings : nullptr;
}
