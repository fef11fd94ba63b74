/*
 * Turns content files into records, either a whole book or one scene that has a file of its own.
 * readBook uses one reader for the packages and the book's file, so what the packages define is
 * known there, and goes on to the side roots if the book asks for it. readDynamicScene starts a
 * new reader, loads the packages again and passes what stood beside the scene to
 * takeActivitiesAndDialogs, which moves it into the book. A fault in the book's files or in the
 * scene gives false, while a fault in a side file leaves its root without scenes.
 */
#include "BookReader.h"

#include "CMService.h"
#include "CQZActionsInterfaces.h"
#include "CxmlTransformator.h"
#include "IFunctionsManager.h"
#include "ObjectRegistry.h"
#include "PackagesManager.h"
#include "QzPlatformDialog.h"
#include "qzLog.h"

namespace {
bool readFile(CxmlTransformator& reader, const std::string& path, QzScenes& root) {
    if (reader.readXml(path, root)) return true;
    qzLog(3, "QZ", "Failed to load: %s", path.c_str());
    return false;
}

// Optional files may be missing or faulty, but are never used by halves.
void readOptional(const std::string& path, QzScenes& root) {
    if (path.empty()) return;
    qzPrint("Loading : %s", path.c_str());
    CxmlTransformator reader;
    if (readFile(reader, path, root)) return;
    // The reader keeps what it had read before the fault, so both lists have to be emptied here.
    root.m_scenes.clear();
    root.m_activities.clear();
}

// Goes down through the parts at any depth, since nested objects have entries of their own to
// remove.
void forgetIds(QzObject& object) {
    ObjectRegistry::remove(object);
    for (const auto& part : object.m_children) forgetIds(*part);
}

void forgetIds(const QzLayer& layer) {
    for (const auto& object : layer.m_childObjects) forgetIds(*object);
    for (const auto& above : layer.m_subLayers) forgetIds(*above);
}
}  // namespace

BookPaths BookPaths::find() {
    const auto path = WUX::CMService::lookForFile;
    return {path("Mirovel.xml"), path("MirovelPageControl.xml"), path("MirovelMenu.xml"),
            path("MirovelDebugMenu.xml"), path("MirovelGames.xml")};
}

void takeActivitiesAndDialogs(QzScenes& book, QzScenes& from) {
    for (auto& activity : from.m_activities) {
        // Both the name and the list of scenes must agree. Two activities called "quiz", one for
        // page 1 and one for page 2, are both kept.
        const auto isSame = [&](const auto& known) {
            return known->name.isEqual(activity->name) &&
                   known->sceneNameList.getStringList() == activity->sceneNameList.getStringList();
        };
        if (std::ranges::any_of(book.m_activities, isSame)) continue;
        activity->setGenerated(true);  // it isn't written into the book's own file
        book.m_activities.push_back(std::move(activity));
    }
    // Moved activities have left null pointers behind and dropped ones are still there, so the
    // list is emptied as a whole.
    from.m_activities.clear();

    for (auto& dialog : std::exchange(from.m_platformDialogs, {})) {
        // A dialog that isn't marked as generated stays, even with the same type. If `from` brings
        // two of one type, the second replaces the first, which was marked a moment before.
        std::erase_if(book.m_platformDialogs, [&](const auto& known) {
            return known->isGenerated() && known->type.getEnum() == dialog->type.getEnum();
        });
        dialog->setGenerated(true);
        book.m_platformDialogs.push_back(std::move(dialog));
    }
}

bool readBook(const BookPaths& paths, BookRoots& roots) {
    CxmlTransformator reader;
    PackagesManager(reader).loadPackages(&roots.book);
    const auto refuse = [&](const char* why) {
        CxmlTransformator::messageBox({why, paths.book, 1, true});
        return false;
    };
    if (paths.book.empty()) return false;
    // The result is false in either case, because refuse answers false. The extra test is for the
    // box: readXml shows one for a faulty file but stays silent for an empty one.
    if (!readFile(reader, paths.book, roots.book))
        return ContentFile(paths.book).empty() && refuse("there is no book");
    // The numbers must follow each other from 0. With Mirovel0.xml and Mirovel2.xml but no
    // Mirovel1.xml, the loop ends at 1 and the last file isn't read.
    for (int i = 0;; ++i) {
        const std::string next = WUX::CMService::lookForFile("Mirovel" + std::to_string(i) + ".xml");
        if (next.empty()) break;
        CxmlTransformator continued;  // without the macros of the book and the packages
        if (!readFile(continued, next, roots.book)) return false;
    }
    if (roots.book.m_scenes.empty()) return refuse("the book has no pages");
    qzPrint("number of scenes: %d", int(roots.book.m_scenes.size()));
    qzPrint("Finish parsing Mirovel XML - %s base resolution %dX%d", roots.book.appName.getString().c_str(),
            roots.book.baseResulotionWidth.getInt(), roots.book.baseResulotionHeight.getInt());
    if (!roots.book.executeWorkers.getBool()) return true;
    readOptional(paths.pageControl, roots.pageControl);
    if (!paths.pageControl.empty()) qzPrint("Finish parsing pageControl XML");
    readOptional(paths.menu, roots.menu);
    readOptional(paths.debugMenu, roots.debugMenu);
    readOptional(paths.games, roots.games);
    return true;
}

bool readDynamicScene(QzScenes& book, QzScene& scene, std::shared_ptr<const ContentFile> parsed) {
    if (IFunctionsManager* functions = CQZActionsInterfaces::ms_pFunctionsManager) functions->clearManager();
    CxmlTransformator reader;
    // Has to come before importFile, which looks for the path among the reader's files and parses
    // it only if it isn't there.
    if (parsed) reader.add(std::move(parsed));
    PackagesManager(reader).loadPackages();
    for (const auto& dialog : book.m_platformDialogs)  // those of the last reading give up their ids
        if (dialog->m_pageFile == scene.m_importFile) forgetIds(*dialog);
    QzScenes passing;  // what stands beside the scene in its file is kept by others
    scene.m_bImported = reader.importFile(scene.m_importFile, passing, &scene);
    // By this mark the next reading of the same scene finds the dialogs whose ids it has to
    // release.
    for (const auto& dialog : passing.m_platformDialogs) dialog->m_pageFile = scene.m_importFile;
    // After a fault nothing is taken: the lists of the book stay as they were, and `passing` goes
    // with its content.
    if (scene.m_bImported) takeActivitiesAndDialogs(book, passing);
    return scene.m_bImported;
}
