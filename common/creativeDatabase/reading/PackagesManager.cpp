/*
 * Loads content packages, each a folder with a manifest, and optionally scripts and an XML file of
 * the same name. The names come from packages.json, or from the folders themselves if that can't
 * be read. For each package the needed ones are loaded first, then its scripts run, then its XML
 * is imported. Names are noted before loading, so a package is loaded once and circular needs come
 * to an end.
 */
#include "PackagesManager.h"

#define BOOST_BIND_GLOBAL_PLACEHOLDERS  // or its JSON reader warns of itself
#include <tinyxml.h>

#include <boost/property_tree/json_parser.hpp>
#include <sstream>

#include "AuthorMessage.h"
#include "BookReader.h"
#include "CMService.h"
#include "CQZActionsInterfaces.h"
#include "CxmlTransformator.h"
#include "IBehaviorManager.h"
#include "QzScenes.h"
#include "ScriptExecutionInterface.h"
#include "qzLog.h"

namespace {
using WUX::CMService;

bool isScript(const std::string& file) { return file.ends_with(".lua") || file.ends_with(".bvr"); }

// Whether a name leads nowhere but down.
bool isInside(const std::string& name) {
    // The added slashes let one search find ".." at the start, in the middle and at the end:
    // "../a" becomes "/../a/". A name like "a..b" passes.
    return !name.starts_with('/') && ("/" + name + "/").find("/../") == name.npos;
}
}  // namespace

void PackagesManager::loadPackages(QzScenes* book) {
    // May be null. Then platform dialogs are skipped, and no activities or dialogs are handed on.
    m_book = book;
    if (readList()) {
        qzPrint("loadPackages sucess loading packages.json");
        for (const Scripts* list : {&m_public, &m_private})
            for (const auto& [name, scripts] : *list) loadPackage(name);
        return;
    }
    qzPrint("loadPackages use getDirContents - android low performance");
    // The listing of "packages" can contain the folder "public", which holds packages and is none
    // itself. Marking it as loaded keeps it from being reported as missing.
    m_loadedPackages.insert("public");
    for (const char* folder : {"packages", "packages/public"})
        for (const std::string& name : CMService::getDirContents(folder, "", true)) loadPackage(name);
}

bool PackagesManager::readList() {
    std::istringstream text(CMService::getFileContent("packages.json"));
    if (text.str().empty()) return false;
    boost::property_tree::ptree list;
    try {
        read_json(text, list);
    } catch (const boost::property_tree::json_parser_error& error) {
        authorMessage("packages.json:" + std::to_string(error.line()) + ": " + error.message(), "Packages");
        return false;
    }
    const auto add = [](Scripts& scripts, const auto& package) {
        // If a package is listed twice, the scripts of the first entry count.
        const auto [entry, isNew] = scripts.try_emplace(package.first);
        for (const auto& file : package.second)
            if (isNew && isScript(file.second.data())) entry->second.insert(file.second.data());
    };
    if (const auto packages = list.get_child_optional("public"))
        for (const auto& package : *packages) add(m_public, package);
    for (const auto& package : list)
        if (package.first != "public") add(m_private, package);
    return true;
}

void PackagesManager::loadPackage(const std::string& name) {
    // Known before it is loaded, so that packages may need each other.
    if (!m_loadedPackages.insert(name).second) return;
    // A name with a slash isn't looked up at all. The public folder comes first, so it wins when
    // both have the package.
    if (name.find('/') == name.npos && isInside(name))
        for (const char* folder : {"packages/public/", "packages/"})
            if (loadPackageIn(folder + name + "/", name)) return;
    // The name stays in the set of loaded packages, so a missing package is reported once, however
    // many others need it.
    authorMessage("package " + name + " is missing from the application's resources: there is no packages/" +
                      name + "/" + name + ".manifest",
                  "Missing package");
}

bool PackagesManager::loadPackageIn(const std::string& folder, const std::string& name) {
    const std::string manifest = CMService::lookForFile(folder + name + ".manifest");
    // Only a missing manifest answers false. Failing scripts or a faulty XML file are reported,
    // but the package counts as found.
    if (manifest.empty()) return false;
    loadNeededPackages(manifest);
    loadScripts(folder, name);

    const std::string xml = folder + name + ".xml";
    QzScenes passing;  // macros, functions, activities and platform dialogs stay, other records don't
    // Set after the needed packages are loaded, because each of them goes through here as well and
    // leaves the flag false.
    m_reader.skipsPlatformDialogs = !m_book;  // read again for a page: the book has them, or its own instead
    if (!CMService::lookForFile(xml).empty() && !m_reader.importFile(xml, passing))
        qzLog(6, "QZ", "Failed to import file %s", xml.c_str());
    m_reader.skipsPlatformDialogs = false;
    if (m_book) takeActivitiesAndDialogs(*m_book, passing);
    return true;
}

void PackagesManager::loadNeededPackages(const std::string& manifest) {
    const ContentFile file(manifest);
    if (!file.fault().empty()) {
        qzLog(6, "QZ", "Failed to load manifest file from %s", manifest.c_str());
        return;
    }
    const TiXmlNode* dependencies = file.document().FirstChild("Dependencies");
    const TiXmlNode* needed = dependencies ? dependencies->FirstChild("Packages") : nullptr;
    if (!needed) {
        qzPrint(dependencies ? "Packages node doesn't exist under Dependencies in manifest %s"
                             : "Dependencies node doesn't exist in manifest %s",
                manifest.c_str());
        return;
    }
    // A comment ends the list.
    for (const TiXmlNode* node = needed->FirstChild(); node && node->ToElement(); node = node->NextSibling())
        if (const char* name = node->ToElement()->Attribute("name"); name && node->ValueStr() == "Package")
            loadPackage(name);
}

void PackagesManager::loadScripts(const std::string& folder, const std::string& name) {
    // Kept apart from m_loadedPackages and marked before anything runs, so a script that failed
    // isn't tried again.
    if (!s_loadedLuaPackages.insert(name).second) return;
    std::set<std::string> scripts;
    // A listed package runs just the scripts in its list, even if that is empty; the folder is
    // searched only for unlisted ones. The set runs them in order of their names.
    if (const auto listed = m_public.find(name); listed != m_public.end())
        scripts = listed->second;
    else if (const auto other = m_private.find(name); other != m_private.end())
        scripts = other->second;
    else
        scripts = CMService::getDirContents(folder, ".lua;.bvr", false);

    qzPrint("Packages manager found %d lua/bvr files in directory %s", int(scripts.size()), folder.c_str());
    for (const std::string& script : scripts) {
        const std::string path = isInside(script) ? CMService::lookForFile(folder + script) : "";
        qzPrint("PackagesManager about to load file %s", path.c_str());
        // Stands ready for an empty path, where `runFile` isn't called and can't give a reason.
        std::string error = "there is no such file in the package";
        WUX::ScriptExecutionInterface* host = CQZActionsInterfaces::ms_pScriptExecution;
        IBehaviorManager* behaviors = CQZActionsInterfaces::ms_pBehaviorManager;
        if (!path.empty() && script.ends_with(".bvr")) {
            // A .bvr file is only handed over here. One that isn't found has an empty path and
            // ends in the message below.
            if (behaviors) behaviors->addBehaviorResource(path);
        } else if (path.empty() || (host && !host->runFile(path, error))) {
            authorMessage("Failed to run file: " + folder + script + "\nReason: " + error, "Lua error");
        }
    }
}
