#pragma once

#include <map>
#include <set>
#include <string>

class CxmlTransformator;
class QzScenes;

// Loads the packages: folders of content that books share, in "packages/public" or "packages". The macros and
// functions in a package's XML can be used by whatever the reader reads next; its scripts run once, and its
// behaviours become known. What a package needs, its manifest says, and that is loaded before it:
//
//     packages/stars/stars.manifest, stars.xml, stars.lua, falling.bvr
//
// A package reaches nothing outside its folder. "packages.json" may list the packages and their scripts;
// without it, every folder is one.
class PackagesManager {
public:
    explicit PackagesManager(CxmlTransformator& reader) : m_reader(reader) {}
    void loadPackages(QzScenes* book = nullptr);         // which gets their activities and dialogs
    static void init() { s_loadedLuaPackages.clear(); }  // scripts will run again

private:
    using Scripts = std::map<std::string, std::set<std::string>>;  // by package
    bool readList();
    void loadPackage(const std::string& name);
    bool loadPackageIn(const std::string& folder, const std::string& name);
    void loadNeededPackages(const std::string& manifest);
    void loadScripts(const std::string& folder, const std::string& name);

    CxmlTransformator& m_reader;
    QzScenes* m_book = nullptr;
    Scripts m_public, m_private;  // as listed; a package may be in either folder all the same
    std::set<std::string> m_loadedPackages;
    static inline std::set<std::string> s_loadedLuaPackages;
};
