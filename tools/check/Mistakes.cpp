/*
 * Compares what a book names with what is really there, and tells each mistake with file and line.
 * findMistakes first lists the resources that the records use and sorts them into missing files,
 * existing paths and pictures of sheets. It then goes twice over the XML files: once to learn what
 * macros, copies and scripts make, and once to hold each property against that knowledge. Damaged
 * media come to light by loading them while the journal is watched. What is met in the XML is
 * struck off or marked, so that the closing step tells just the rest, at the line of the book.
 */
#include "Mistakes.h"

#include <strings.h>
#include <tinyxml.h>

#include <algorithm>
#include <cctype>
#include <filesystem>
#include <map>
#include <regex>

#include "CActionsMenuHelper.h"
#include "CExternalGameLayerFactory.h"
#include "CMService.h"
#include "CxmlTransformator.h"
#include "FileList.h"
#include "FindLayers.h"
#include "ForEachLayer.h"
#include "FrameCache.h"
#include "GamesMenuBuilder.h"
#include "HasWord.h"
#include "Image.h"
#include "Journal.h"
#include "LayerStructs.h"
#include "MembersReport.h"
#include "PropertyList.h"
#include "QzExternalLayer.h"
#include "Ranges.h"
#include "ReadAlongPanel.h"
#include "ResourceLists.h"
#include "Sound.h"
#include "SpecialLayers.h"
#include "Texts.h"

namespace fs = std::filesystem;

void tellComplaints(const std::string& file, const std::function<void()>& read) {
    stage::Journal::clear();
    read();
    for (const stage::Journal::Entry& entry : stage::Journal::entries("log"))
        CxmlTransformator::messageBox({entry.value("text"), file, 1, true});
}

namespace {

// The false marks a warning: the command prints it as such and leaves its exit status alone.
void warn(const std::string& text, const std::string& file, int line) {
    CxmlTransformator::messageBox({text, file, line, false});
}

// Reads a file as the player will.
void tryOut(const std::string& path) {
    // What loading answers is dropped: the caller wraps this in tellComplaints, which picks up
    // what gets logged. The ending is compared in lower case, so "Frog.PNG" is tried as a picture;
    // files with other endings than those below are left alone.
    std::string kind = fs::path(path).extension();
    for (char& letter : kind) letter = char(std::tolower(static_cast<unsigned char>(letter)));
    const auto isBrokenXml = [&] {
        const ContentFile file(path);
        const bool isBroken = !file.fault().empty() && !file.empty();
        if (isBroken) CxmlTransformator::messageBox({file.fault(), path, file.line(), true});
        return isBroken;
    };
    if (kind == ".png" || kind == ".jpg" || kind == ".jpeg") {
        stage::Image::fromFile(path);
    } else if (kind == ".mp3" || kind == ".ogg" || kind == ".wav") {
        qzSimpleAudioEngine::Sound{path};
    } else if (kind == ".zvbi" || kind == ".xml") {
        isBrokenXml();
    } else if (kind == ".plist") {
        // A binary list is no XML, so the check for broken XML would condemn it. A text list is
        // loaded only if that check finds nothing, or the same damage could be told a second time
        // by way of the journal.
        const bool isBinary = WUX::CMService::getFileContent(path).starts_with("bplist");
        if (isBinary || !isBrokenXml()) stage::Dictionary::createWithContentsOfFile(path);
    }
}

// Scripts also put names together: "frog" .. 3
bool mentions(const std::string& scripts, const std::string& name) {
    // Cutting the digits off leans towards silence: a script that has only the word "frog" excuses
    // "frog3" and "frog99" alike.
    return hasWord(scripts, name) ||
           hasWord(scripts, name.substr(0, name.find_last_not_of("0123456789") + 1));
}

// A class is called as its file or as a global, which only running the file would show: any word counts.
std::set<std::string> unmentioned(std::set<std::string> names, const std::string& scripts) {
    std::erase_if(names, [&](const std::string& name) { return mentions(scripts, name); });
    return names;
}

// Only play shows what it stands for.
bool isWorkedOut(const std::string& text) { return text.starts_with('#') || text.starts_with("script:"); }

// A property stands as an attribute, or as an element of its own.
std::string propertyOf(const TiXmlElement& element, const char* key) {
    // The attribute wins if both exist. An absent property and an empty one both give "".
    if (const char* attribute = element.Attribute(key)) return attribute;
    const TiXmlElement* child = element.FirstChildElement(key);
    return child && child->GetText() ? child->GetText() : "";
}

// Of all properties whose type is a number, or several, in the reference.
std::set<std::string> keysOfNumbers() {
    const std::string reference = CCreativeStructHelper::membersReport();
    // The first cell of a row is the name, the second is skipped, and the third must be exactly
    // one of these types, as the next tag has to follow at once. A row with the cells speed, some
    // text and FLOAT yields "speed". If the layout of the report changes, the set just stays
    // empty, without an error.
    const std::regex row("<td>(\\w+)</td><td>[^<]*</td><td>(INT|FLOAT|POS|COLOR|BoundingBox)<");
    std::set<std::string> keys;
    for (std::sregex_iterator each(reference.begin(), reference.end(), row), end; each != end; ++each)
        keys.insert((*each)[1]);
    return keys;
}

// One value in the XML with the element it belongs to. The owner is a reference into the parsed
// document, so a Property must not outlive the ContentFile it came from.
struct Property {
    const TiXmlElement& owner;
    std::string key, text;
    int line;

    bool isNumber() const {
        // Both sets are built at the first call and kept, so the reference is made and searched
        // just once. An entry of ofEntries is the owner, a space and the key, for keys that are
        // numbers because of the element they stand in.
        static const std::set<std::string> keys = keysOfNumbers(),
                                           ofEntries{"qzGroupOfObjectsIdList scale",
                                                     "qzIngredienObjectsIdList rotation",
                                                     "qzMusicLoopsTarget volume"};
        return keys.contains(key) || keys.contains(owner.ValueStr()) ||  // as x and y of a place
               ofEntries.contains(owner.ValueStr() + " " + key);
    }
    bool isPage() const { return key == "qzSceneName" || key == "qzNextSceneName"; }
    // Names a picture or a sound that the book itself saves, mostly before it uses it.
    bool isSaved() const {
        static const std::set<std::string> keys{"qzFileName",      "qzImageCopyFileName", "qzImageFileName",
                                                "qzMaskFileName",  "qzPngName",           "qzSavedImageName",
                                                "qzTargetFilename"};
        return keys.contains(key) || (key == "file" && propertyOf(owner, "isCustom") == "true");
    }
};

// Parameters of macros and functions, called "hint$x" after both: the one that stands here as a text, and the
// one that gets its value here. "" for none.
std::string parameterIn(const std::string& text, const TiXmlElement& owner) {
    // Only a text that begins with "$" counts. The walk upwards ends at the nearest macro or
    // function: "$x" inside a qzMacro with the name "hint" gives "hint$x", while the same text
    // outside of both gives "".
    const TiXmlNode* definition = text.starts_with('$') ? &owner : nullptr;
    while (definition && definition->ValueStr() != "qzMacro" && definition->ValueStr() != "qzFunction")
        definition = definition->Parent();
    return definition ? propertyOf(*definition->ToElement(), "name") + text : "";
}
std::string parameterSetBy(const Property& property) {
    const auto& [owner, key, text, line] = property;
    // The parent of the outermost element is the document, for which ToElement answers null, so
    // nothing is found there.
    const TiXmlElement* use = owner.Parent()->ToElement();
    // A macro's parameter is expected to have the "$" in its name, while a function's gets it
    // below. So macro_name "hint" with the name "$x", and qzName "hint" with the key x, both give
    // "hint$x", which is the spelling that parameterIn uses.
    if (use && owner.ValueStr() == "qzMacroParam" && key == "value")
        return propertyOf(*use, "macro_name") + propertyOf(owner, "name");
    return use && owner.ValueStr() == "qzFunctionParams" ? propertyOf(*use, "qzName") + "$" + key : "";
}

std::string mistakeInNumber(const std::string& text) {
    // "1,5" is a mistake, but "#max(1,5)" isn't, since a comma may belong to an expression.
    // Whether the text should be a number at all is for the callers to decide.
    return text.find(',') == text.npos || isWorkedOut(text) ? ""
                                                            : "a number takes a point, not a comma: " + text;
}

void forEachProperty(const TiXmlNode& node, const std::function<void(const Property&)>& use) {
    // Goes depth first: the attributes of an element, then its text, then its children. Text comes
    // under the name of its element with the parent as owner, so a qzId element inside an object
    // looks the same to `use` as a qzId attribute of that object.
    for (const TiXmlElement* each = node.FirstChildElement(); each; each = each->NextSiblingElement()) {
        for (const TiXmlAttribute* own = each->FirstAttribute(); own; own = own->Next())
            use({*each, own->NameTStr(), own->ValueStr(), own->Row()});
        if (const char* text = each->GetText())  // the outermost element owns itself: a document is none
            use({node.ToElement() ? *node.ToElement() : *each, each->ValueStr(), text, each->Row()});
        forEachProperty(*each, use);
    }
}

// Of the element that holds the book's own properties.
int lineOfBook(const std::string& file) {
    const ContentFile book(file);
    const TiXmlElement* root = book.document().FirstChildElement("qzScenes");
    return root ? root->Row() : 1;
}

// What the book's records are called, and what they name in vain.
class Names {
public:
    // The book's layers are kept by page, while those of the other four records count on every
    // page.
    explicit Names(const BookRoots& roots) {
        add(roots.book, false);
        for (const QzScenes* shared : {&roots.pageControl, &roots.menu, &roots.debugMenu, &roots.games})
            add(*shared, true);
        if (!roots.pageControl.m_scenes.empty()) m_sharedLayers.insert("restartLayer");  // the player adds it
    }
    bool hasObject(const std::string& id) const { return id == "0" || m_ids.contains(id); }
    // On a page, or on any when it isn't known which.
    bool hasLayer(const std::string& name, const std::string& page) const {
        // A layer is known if it is shared, if getLayerZorder finds an order for its name, or if
        // the page has it. A page without an entry, such as "" or a scene that has no layers,
        // falls back to the layers of all pages: silence is preferred to a false alarm.
        const auto found = m_layersOf.find(page);
        return m_sharedLayers.contains(name) || CCreativeStructHelper::getLayerZorder(-1, name) != -1 ||
               (found == m_layersOf.end() ? m_layers : found->second).contains(name);
    }

    std::set<std::string> unknownGames;

private:
    void add(const QzScenes& book, bool isShared) {
        for (const auto& scene : book.m_scenes)
            forEachLayer(scene->m_layers, [&](const QzLayer& layer) {
                const std::string name = layer.name.getString();
                m_layers.insert(name);
                (isShared ? m_sharedLayers : m_layersOf[scene->name.getString()]).insert(name);
                // Game names that begin with "#" or "script:" are skipped, as their value isn't
                // known before play. The unknown ones are collected here without a line; Search
                // strikes them off when it meets them in the XML.
                const auto* game = dynamic_cast<const QzExternalLayer*>(&layer);
                if (game && !isWorkedOut(game->gameName()) &&
                    !CExternalGameLayerFactory::instance().names().contains(game->gameName()))
                    unknownGames.insert(game->gameName());
                for (const auto& object : layer.m_childObjects) add(*object);
            });
    }
    void add(const QzObject& object) {
        m_ids.insert(object.id.getString());
        for (const auto& child : object.m_children) add(*child);
    }

    std::set<std::string> m_ids, m_layers, m_sharedLayers;
    std::map<std::string, std::set<std::string>> m_layersOf;  // by the name of the page
};

// Looks in the XML of the book for what is wrong, and tells it with file and line.
class Search {
public:
    // The missing files come with the book's file that uses them first.
    Search(const BookRoots& roots, const Scripts& scripts,
           const std::map<std::string, std::string>& missingFiles, const std::set<std::string>& frames)
        : m_book(roots.book),
          m_scripts(scripts),
          m_missingFiles(missingFiles),
          m_frames(frames),
          m_names(roots),
          m_unknownBehaviors(unmentioned(scripts.behaviors, scripts.text)),
          m_unreadProperties(unmentioned(scripts.properties, scripts.text)),
          m_madeInPlay(scripts.text) {}

    // Scripts, copies, and what macros and functions are given may be the names of what play makes.
    void learn(const fs::path& path) {
        // Has to run for all files before the first call of read, because a macro may be defined
        // in one file and used in another. The temporary ContentFile lives until this statement
        // ends, which is enough as only strings are kept.
        forEachProperty(ContentFile(path).document(), [this](const Property& each) {
            // The line break keeps the last word of one text from melting into the first word of
            // the next, which would hide both from a search for words.
            if (each.key.ends_with("Script") || each.key == "value" || each.text.starts_with("script:") ||
                (each.key == "qzName" && propertyOf(each.owner, "qzType") == "copyLayer"))
                m_madeInPlay += each.text + "\n";
            // With the qzPath "pics", the name "./me.png" becomes "pics/me.png", so that different
            // spellings of one path compare equal.
            if (each.isSaved())
                m_saved.insert((propertyOf(each.owner, "qzPath") / fs::path(each.text)).lexically_normal());
            // The inside of a definition shows what its parameter is for: a qzFileName of "$p" in
            // the macro "photo" puts "photo$p" among the saved files.
            if (const std::string parameter = parameterIn(each.text, each.owner); !parameter.empty()) {
                if (each.isNumber()) m_numbers.insert(parameter);
                if (each.isPage()) m_pages.insert(parameter);
                if (each.isSaved()) m_saved.insert(parameter);
            }
            // A use shows what the parameter is given: "me.png" for that "$p" is filed under
            // "me.png" as "photo$p". isSaved joins the two later, so it doesn't matter which of
            // them was learned first.
            if (const std::string parameter = parameterSetBy(each); !parameter.empty())
                m_given.emplace(each.text, parameter);
        });
    }
    void read(const fs::path& path) {
        // The ids are paired with pointers into the document read before, which no longer exists.
        // A new element could get the same address and would then seem to have old ids already.
        m_ids.clear();
        const ContentFile file(path);
        // Damage in the file itself is told by tryOut, so a faulty file isn't searched further.
        if (file.fault().empty())
            forEachProperty(file.document(), [&](const Property& each) { look(each, path); });
    }
    // What macros make, or "qzPuzzleMasksAtlasFilePath" stands for, is in no file as it is.
    void tellTheRest(const std::string& file, int line) const {
        // To be called after the last read: by then the behaviours and games that were met in the
        // XML are taken out, and m_found has the missing files that stand there. What remains has
        // no line of its own and gets that of the book.
        for (const std::string& name : m_unknownBehaviors) tellUnknownBehavior(name, file, line);
        for (const std::string& name : m_names.unknownGames) warn(unknownGame(name), file, line);
        for (const auto& [name, user] : m_missingFiles)
            if (!m_found.contains(name) && !m_frames.contains(name))
                warn(noFile(name), user, lineOfBook(user));
    }

private:
    static void tellUnknownBehavior(const std::string& name, const std::string& file, int line) {
        CxmlTransformator::messageBox({"there is no behaviour " + name, file, line, true});
    }
    static std::string unknownGame(const std::string& name) { return "there is no game " + name; }
    static std::string noFile(const std::string& name) { return "there is no file " + name; }

    // Each page has ids and layers of its own, and so has what a macro makes.
    static const TiXmlElement* placeOf(const TiXmlElement& element) {
        // The nearest one wins, so what stands in a macro inside a scene belongs to the macro.
        // Null stands for everything outside of both.
        for (const TiXmlNode* each = &element; each; each = each->Parent())
            if (each->ValueStr() == "qzScene" || each->ValueStr() == "qzMacro") return each->ToElement();
        return nullptr;
    }

    void look(const Property& property, const std::string& file) {
        const auto& [owner, key, text, line] = property;
        // erase answers 1 just once for a name, so the behaviour is told where it first stands,
        // and tellTheRest won't repeat it.
        if (owner.ValueStr() == "qzBehavior" && key == "qzName" && m_unknownBehaviors.erase(text))
            return tellUnknownBehavior(text, file, line);
        // Here the name stays in the set, so the warning comes at each place that sets the
        // property.
        if (owner.ValueStr() == "qzProperties" && m_unreadProperties.contains(key))
            return warn("no behaviour reads " + key, file, line);
        // A missing page is a fault, while mistakeIn would make a mere warning of it; therefore
        // this comes first.
        if (key == "qzSceneImport" && m_missingFiles.contains(text)) {
            m_found.insert(text);
            return CxmlTransformator::messageBox({noFile(text), file, line, true});
        }
        if (const std::string mistake = mistakeIn(property); !mistake.empty()) warn(mistake, file, line);
    }

    bool isSaved(const std::string& picture) const {
        // A picture counts as saved under its own name, or if it is given to a parameter that
        // stands where the book saves a file.
        const auto [first, last] = m_given.equal_range(picture);
        return m_saved.contains(picture) ||
               std::any_of(first, last, [this](const auto& given) { return m_saved.contains(given.second); });
    }
    // "changeTexture" needs whole files, and so do some objects.
    bool isFrame(const TiXmlElement& owner, const std::string& key, const std::string& text) const {
        return m_frames.contains(text) && key != "qzFile" &&
               CCreativeStructHelper::showsFrames(CObjectsTypeEnumData.resolve(propertyOf(owner, "qzType")));
    }

    std::string mistakeIn(const Property& property) {
        const auto& [owner, key, text, line] = property;
        // The first mistake ends the checks, so a property gets one message at most.
        if (text.empty() || text.find('$') != text.npos) return "";  // macros and functions put more in
        if (m_missingFiles.contains(text)) {
            // Noted even if the file is excused in the next line, since tellTheRest would
            // otherwise tell it after all.
            m_found.insert(text);
            if (!isSaved(text) && !isFrame(owner, key, text)) return noFile(text);
        }
        // In an element with the attribute spriteSheet the text is the name of a picture. It is
        // looked for among the pictures of all sheets, not just of the one named here.
        if (const char* frame = key == "spriteSheet" ? owner.GetText() : nullptr;
            frame && *frame != '$' && !m_frames.contains(frame))
            return std::string("no sheet has a picture ") + frame;
        // The second condition catches "1,5" given to a macro: the key there is only "value", but
        // learn has seen the parameter stand for a number.
        if (const std::string mistake = mistakeInNumber(text);
            !mistake.empty() && (property.isNumber() || m_numbers.contains(parameterSetBy(property))))
            return mistake;
        // Returns even if the script compiles, which keeps its text away from the checks of names
        // below.
        if (key == "qzScript" || key == "qzVisibleScript" || key == "qzInitScript" ||
            key == "qzLoadAtInitScript")
            return m_scripts.faultOf(text);
        const TiXmlElement* place = placeOf(owner);
        // "frog" twice in one scene is told at the second place; once in each of two scenes is
        // fine, as the places differ. Ids that begin with "#" or "script:" are compared too,
        // because isWorkedOut is asked only afterwards.
        if (key == "qzId" && !m_ids.emplace(place, text).second)
            return "qzId should be unique: '" + text + "'";
        if (isWorkedOut(text)) return "";
        if (property.isPage() || m_pages.contains(parameterSetBy(property))) {
            const QzScene* page = CCreativeStructHelper::getScene(&m_book, text);
            if (!page) return "there is no scene " + text;
            // A scene "yard" that comes from "yard.xml" passes. If it comes from "garden.xml", its
            // name is told as a mistake, unless the property stands within the scene "yard"
            // itself.
            const std::string& file = page->m_importFile;
            if (!file.empty() && file != text + ".xml" && (!place || propertyOf(*place, "qzName") != text))
                return "there is no scene " + text + " until " + file + " has been read";
        }
        if (key == "qzGamesIdList")
            for (const std::string& id : qzUtils::splitDelimitedText(text))
                if (!GamesMenu::findGame(id)) return "the menu has no game '" + id + "'";
        if (key == "qzButtonsIdList")
            for (const std::string& id : qzUtils::splitDelimitedText(text))
                if (!ActionsMenu::hasButton(id)) return "the menu has no button '" + id + "'";
        // Ids of the records pass, and so do those that play may make: "frog3" is accepted if
        // m_madeInPlay has the word "frog".
        if (key == "qzObjectsIdList" || key == "qzGroupOfObjectsIdList")
            for (const std::string& id : qzUtils::getVectorFromRange(text))
                if (!m_names.hasObject(id) && !mentions(m_madeInPlay, id)) return "there is no object " + id;
        // Without a place the page is "", for which hasLayer is content with a layer of any page.
        if (key == "qzData" && propertyOf(owner, "qzType").starts_with("loadLayer") &&
            !m_names.hasLayer(text, place ? propertyOf(*place, "qzName") : "") &&
            !mentions(m_madeInPlay, text))
            return "there is no layer " + text + " on this page";
        // As with behaviours, the game is told once at its place and is then out of the list for
        // tellTheRest.
        if (owner.ValueStr() == "qzExternalGameLayer" && m_names.unknownGames.erase(text))
            return unknownGame(text);
        return "";
    }

    // These four are references, so the records, scripts, missing files and frames must outlive
    // the search.
    const QzScenes& m_book;
    const Scripts& m_scripts;
    const std::map<std::string, std::string>& m_missingFiles;
    const std::set<std::string>& m_frames;
    Names m_names;
    std::set<std::string> m_unknownBehaviors, m_unreadProperties;
    std::string m_madeInPlay;
    std::set<std::string> m_found;  // of the missing files, those that stand in the XML
    // Files, and parameters that stand for one, for a number or for a page.
    std::set<std::string> m_saved, m_numbers, m_pages;
    std::multimap<std::string, std::string> m_given;              // values, and the parameters that have them
    std::set<std::pair<const TiXmlElement*, std::string>> m_ids;  // of one file, by their places
};

// The files of a folder, without those that editors and other systems hide in it.
void addFilesIn(const fs::path& folder, std::set<fs::path>& paths) {
    constexpr auto options = fs::directory_options::skip_permission_denied;
    // Starting from the canonical folder gives paths in the form that findMistakes has put into
    // the set already, so a plain file found both ways is one entry and is checked once.
    fs::recursive_directory_iterator entry(fs::canonical(folder), options);
    // A hidden folder is neither listed nor entered. Given `error`, is_regular_file answers false
    // for an entry that can't be examined, instead of throwing.
    for (std::error_code error; entry != end(entry); ++entry)
        if (entry->path().filename().string().starts_with('.'))
            entry.disable_recursion_pending();
        else if (entry->is_regular_file(error))
            paths.insert(entry->path());
}

std::set<std::string> framesOf(const std::string& sheet) {
    std::set<std::string> names;
    // A sheet that gives no list, or a list without "frames", leads to an empty set.
    const auto* list = stage::Dictionary::createWithContentsOfFile(sheet);
    if (const auto* frames = list ? list->dictionaryForKey("frames") : nullptr)
        for (const auto& [name, place] : *frames) names.insert(name);
    return names;
}

void checkPropertyList(const fs::path& path) {
    const auto* list = stage::Dictionary::createWithContentsOfFile(path);
    // An empty path means that no picture is known, and switches off both checks for it below.
    const fs::path picture = list ? stage::FrameCache::pictureOf(path, *list) : "";
    int lineOfPicture = 1;
    forEachProperty(ContentFile(path).document(), [&](const Property& each) {
        const bool isNumber = each.key == "real" || each.key == "integer";
        if (const std::string mistake = mistakeInNumber(each.text); isNumber && !mistake.empty())
            warn(mistake, path, each.line);
        if (!picture.empty() && path.parent_path() / each.text == picture) lineOfPicture = each.line;
    });
    if (!picture.empty() && !fs::exists(picture))
        warn("there is no file " + picture.lexically_relative(path.parent_path()).string(), path,
             lineOfPicture);
}

// The player looks into "he.lproj" for the language "he": as its folder in "language/" is called, or else by the
// two letters of the computer's language.
void checkLanguageFolders(const std::string& folder) {
    const std::set<std::string> languages = WUX::CMService::getDirContents("language", "", true);
    const std::set<fs::path> paths(fs::directory_iterator(fs::canonical(folder)), {});  // sorted
    for (const fs::path& path : paths) {
        const std::string name = path.stem();
        if (path.extension() != ".lproj" || languages.contains(name)) continue;
        // With a folder language/he, "He.lproj" becomes "he" here, and the warning says that this
        // language looks into "he.lproj".
        std::string language = name;
        for (char& letter : language) letter = char(std::tolower(static_cast<unsigned char>(letter)));
        // The spelling of an existing language beats the lower case: with language/pt-BR, the
        // folder "PT-br.lproj" is measured against "pt-BR".
        for (const std::string& each : languages)
            if (strcasecmp(each.c_str(), name.c_str()) == 0) language = each;
        // Two letters need no folder in "language/", as the computer's language may ask for them.
        // Without such folders "fr.lproj" passes, "FR.lproj" is told to be "fr.lproj", and
        // "french.lproj" belongs to no language.
        if (language.size() > 2 && !languages.contains(language))
            warn("no language has this folder: there is no language/" + name, path, 1);
        else if (language != name)
            warn("the language " + language + " looks for its files in " + language + ".lproj", path, 1);
    }
}

}  // namespace

void findMistakes(const std::string& folder, const BookRoots& roots, const Scripts& scripts) {
    using namespace CCreativeStructHelper;
    std::map<std::string, std::string> missing;
    std::set<std::string> frames;
    std::set<fs::path> paths;  // sorted
    // Sorts what `list` collects: names without a file go into `missing`, the others into `paths`,
    // and the pictures of sheets into `frames`. emplace keeps an earlier entry, so a file that
    // several records lack is put down to the first of them.
    const auto lookFor = [&](const std::string& user, const std::function<void(FileList&)>& list) {
        FileList files;
        tellComplaints(user, [&] { list(files); });
        for (const std::string& name : files.names())
            if (const std::string path = WUX::CMService::lookForFile(name); path.empty())
                missing.emplace(name, user);
            else if (paths.insert(fs::canonical(path)); path.ends_with(".plist"))
                frames.merge(framesOf(path));
    };
    const BookPaths books = BookPaths::find();
    // The book goes first, so that it is named as the user of what others lack as well. Adding the
    // import files puts missing pages into `missing`, where look expects them.
    lookFor(books.book, [&](FileList& files) {
        processQzScenesIntoResourceList(roots.book, files, true);
        for (const auto& scene : roots.book.m_scenes) files.add(scene->m_importFile);
    });
    // Of the others the pages share the layers of the first scene.
    for (const auto& [file, other] : {std::pair(&books.pageControl, &roots.pageControl),
                                      {&books.menu, &roots.menu},
                                      {&books.debugMenu, &roots.debugMenu},
                                      {&books.games, &roots.games}})
        if (const QzScene* shared = getScene(other, 0))
            lookFor(*file, [&](FileList& files) { processQzLayerIntoResourceList(shared->m_layers, files); });
    addFilesIn(folder, paths);

    Search search(roots, scripts, missing, frames);
    for (const fs::path& path : paths)
        if (path.extension() == ".xml") search.learn(path);
    // tryOut runs within tellComplaints, so that what loading logs is told. The searches run
    // outside of it, and what they log is dropped.
    for (const fs::path& path : paths) {
        tellComplaints(path, [&] { tryOut(path); });
        if (path.extension() == ".xml") search.read(path);
        if (path.extension() == ".plist") checkPropertyList(path);
    }
    checkLanguageFolders(folder);
    const int line = lineOfBook(books.book);
    search.tellTheRest(books.book, line);
    for (const std::string& fault : faultsOfReadAlong(roots.book)) warn(fault, books.book, line);
}
