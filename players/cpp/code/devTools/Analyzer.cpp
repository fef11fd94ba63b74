#include "Analyzer.h"

#include <tinyxml.h>

#include <algorithm>
#include <filesystem>
#include <numeric>
#include <unordered_set>

#include "BookParts.h"
#include "DebugCMService.h"
#include "FileList.h"
#include "Files.h"
#include "ForEachLayer.h"
#include "MailComposerViewController.h"
#include "ReportTexts.h"
#include "ResourceLists.h"
#include "XmlText.h"
#include "qzLog.h"

namespace fs = std::filesystem;

namespace qzServices {

namespace {
const std::string headRow = "<tr style=\"background-color: #D3D3D3; font-weight: bold;\">";
constexpr const char* kindNames[] = {"image", "sound", "html"};

// By names that it makes up.
constexpr const char* lookedForByThePlayer[] = {"platform/games/puzzle/letters/", "miniGames/tinsora/",
                                                "GameConfig.plist", "GameData.plist"};

std::string cell(const std::string& text) { return "<td>" + text + "</td>"; }
std::string sizeCell(double bytes) { return cell(qzUtils::formatByteValue(bytes, true, 2)); }

// Where the book that plays has its files.
std::string folderOfBook() {
    const auto* story = dynamic_cast<const DebugCMService*>(&WUX::CMService::instance());
    return story ? story->folder() : WUX::CMService::getResourcePath();
}

// All that its author wrote, but for macros and pages that nothing uses.
std::string textOf(const QzScenes& book) {
    const WritingSource asWritten;
    TiXmlElement root("qzScenes");
    book.AddMembersToXml(root);
    for (const BookPart& part : BookPart::all())
        for (const CStrMemberContainer* record : part.recordsIn(book)) record->addTo(root, part.element);
    for (const auto& scene : book.m_scenes) scene->addTo(root, "qzScene");
    TiXmlPrinter printer;
    root.Accept(&printer);
    return printer.Str();
}

// The text that a script joins to a value, from there to the end of the line: ".png" in  .. colour .. ".png"
std::string joinedAfter(const std::string& text, size_t from) {
    const size_t end = text.find_first_of("<\n", from);
    for (size_t at = text.find("..", from); at < end; at = text.find("..", at + 2)) {
        const size_t quote = std::min(text.find_first_not_of(' ', at + 2), text.size());
        const size_t own = text[quote] == '&' ? text.find(';', quote) + 1 : quote + 1;
        if (text[quote] == '"' || text[quote] == '\'' || text[quote] == '&')
            return text.substr(own, text.find_first_of("\"'&", own) - own);
    }
    return "";
}

// What may be names of files, or parts of them.
struct Words {
    void add(const std::string& text) {
        constexpr const char* signs = "\"'<>[]&;,\r\n";
        for (size_t from = 0, to; (from = text.find_first_not_of(signs, from)) != text.npos; from = to) {
            to = std::min(text.find_first_of(signs, from), text.size());
            const std::string word = text.substr(from, to - from);
            all.insert(word);
            const size_t quote = text[to] == '&' ? text.find(';', to) + 1 : to;  // also as &apos;
            const size_t next = std::min(text.find_first_not_of("\"' ", quote), text.size());
            if (text.compare(next, 2, "..") != 0) continue;
            if (const std::string rest = joinedAfter(text, next + 2); !rest.empty())
                joined.emplace_back(word, rest);
        }
    }
    bool join(const std::string& name) const {
        return std::ranges::any_of(joined, [&](const auto& each) {
            return name.starts_with(each.first) && name.find(each.second, each.first.size()) != name.npos;
        });
    }
    std::unordered_set<std::string> all;
    std::vector<std::pair<std::string, std::string>> joined;  // "frog_" .. colour .. ".png"
};
}  // namespace

struct Analyzer::Sizes {
    double of[std::size(kindNames)] = {};

    double sum() const { return std::accumulate(std::begin(of), std::end(of), 0.0); }
    std::string cells() const {
        std::string text;
        for (const double bytes : of) text += sizeCell(bytes);
        return text + sizeCell(sum());
    }
};

Analyzer::Analyzer(const QzScenes& book) : m_book(book) {
    const std::string folder = folderOfBook();
    listFiles(folder);
    FileList ofBook, optional;
    CCreativeStructHelper::processQzScenesIntoResourceList(book, ofBook, false);
    CCreativeStructHelper::addPicturesOfLists(ofBook);
    CCreativeStructHelper::appendOptionalResources(book, ofBook, optional);
    addUses(-1, ofBook.names());
    for (int i = 0; i < static_cast<int>(book.m_scenes.size()); ++i) {
        const QzScene& scene = *book.m_scenes[static_cast<size_t>(i)];
        FileList files;
        CCreativeStructHelper::processQzSceneIntoResourceList(scene, files);
        CCreativeStructHelper::addPicturesOfLists(files);
        addUses(i, files.names());
        forEachLayer(&scene, [this](const QzLayer& layer) {
            for (const auto& object : layer.m_childObjects) {
                if (object->m_actionGroups.empty()) continue;
                const std::string name = object->image.getStringSafely(0);
                for (File& file : m_files) file.isInteractive |= file.name == name;
            }
        });
    }
    addNamedElsewhere(folder);
}

Analyzer::Kind Analyzer::kindOf(const std::string& name) {
    constexpr std::pair<const char*, Kind> kinds[] = {{".png", image}, {".jpg", image}, {".mp3", sound},
                                                      {".ogg", sound}, {".wav", sound}, {".htm", html}};
    for (const auto& [ending, kind] : kinds)
        if (name.find(ending) != name.npos) return kind;
    return other;
}

void Analyzer::listFiles(const std::string& folder) {
    std::error_code error;
    constexpr auto options = fs::directory_options::skip_permission_denied;
    for (fs::recursive_directory_iterator entry(folder, options, error), end; !error && entry != end;
         entry.increment(error)) {
        std::error_code none;  // folders have no size
        const auto bytes = entry->file_size(none);
        if (none) continue;
        const std::string path = entry->path().lexically_relative(folder);
        const size_t language = path.find(".lproj/");
        const std::string name = language < path.find('/') ? path.substr(language + 7) : path;
        m_files.push_back({path, name, static_cast<double>(bytes), kindOf(path), false, {}});
    }
    std::ranges::sort(m_files, [](const File& a, const File& b) {
        return a.bytes != b.bytes ? a.bytes > b.bytes : a.path < b.path;
    });
}

void Analyzer::addUses(int scene, const std::vector<std::string>& names) {
    const std::unordered_set<std::string> used(names.begin(), names.end());
    for (File& file : m_files) {
        if (!used.contains(file.name)) continue;
        file.scenes.push_back(scene);
        if (file.kind == other)
            qzPrint("Error: name %s size %.0f is not of type image or sound.\n", file.path.c_str(),
                    file.bytes);
    }
}

// Scripts and variables name files, too, and so do files that are used themselves.
void Analyzer::addNamedElsewhere(const std::string& folder) {
    Words ofBook, ofFiles;
    ofBook.add(textOf(m_book));
    const auto isFile = [&](const std::string& name) {
        return std::ranges::find(m_files, name, &File::name) != m_files.end();
    };
    const bool hasTranslatedPages = std::ranges::any_of(
        m_files, [](const File& file) { return file.name != file.path && file.name.ends_with(".xml"); });
    const auto isUsed = [&](const std::string& name) {
        const size_t ending = std::min(name.rfind('.'), name.size()), own = name.rfind('/') + 1;
        const std::string kind = name.substr(ending);
        if (kind == ".lua" || kind == ".bvr" || ofBook.all.contains(name) || ofFiles.all.contains(name) ||
            WUX::CMService::isAppResource(name) ||
            std::ranges::any_of(lookedForByThePlayer, [&](auto* it) { return name.starts_with(it); }))
            return true;
        // Only the pages of one language are open; the mails of the others are called "mail_de.html".
        if (kind == ".xml" && hasTranslatedPages) return true;
        if (kind == ".html" && ofFiles.all.contains(name.substr(0, name.rfind('_')) + kind)) return true;
        // Scripts put names together: folder .. "/frog" .. 3 .. ".png"
        for (const std::string& each : {name, name.substr(own), "/" + name.substr(own)})
            if (ofBook.join(each) || ofFiles.join(each)) return true;
        for (size_t from = 1; from < ending; ++from)
            if (const std::string part = name.substr(from);
                (ofBook.all.contains(part) || ofFiles.all.contains(part)) && !isFile(part))
                return true;
        const size_t number = name.find_last_not_of("0123456789", ending - 1) + 1;
        return (number < ending || kind == ".zvbi") && (ofFiles.all.contains(name.substr(0, number)) ||
                                                        ofFiles.all.contains(name.substr(own, number - own)));
    };
    const auto read = [&](const File& file) {
        if (file.kind != image && file.kind != sound)
            ofFiles.add(stage::readFile(folder + "/" + file.path).value_or(""));
    };
    for (const File& file : m_files)
        if (!file.scenes.empty()) read(file);
    for (bool foundMore = true; foundMore;) {
        foundMore = false;
        for (File& file : m_files) {
            if (!file.scenes.empty() || !isUsed(file.name)) continue;
            file.scenes.push_back(-1);
            read(file);
            foundMore = true;
        }
    }
}

std::vector<const Analyzer::File*> Analyzer::filesOf(int scene) const {
    std::vector<const File*> used;
    for (const File& file : m_files)
        if (file.kind != other && std::ranges::count(file.scenes, scene)) used.push_back(&file);
    return used;
}

std::string Analyzer::label(int scene) const {
    const std::string name = scene < 0 ? "Scenes" : m_book.m_scenes[size_t(scene)]->name.getString();
    return qzUtils::escaped(std::to_string(scene) + "/" + name);
}

std::string Analyzer::report() const {
    const std::string kinds = "<td>Image (KB)</td><td>Sound (KB)</td><td>Html (KB)</td><td>Total (KB)</td>";
    std::string summary = "<html><body><h1>" + qzUtils::escaped(m_book.appName.getString()) +
                          "</h1><h2>App size summary:</h2><table border=\"1\">" + headRow +
                          "<td></td><td colspan=\"4\">Append</td><td colspan=\"4\">Total</td></tr>" +
                          headRow + "<td>ID/Name</td>" + kinds + kinds + "</tr>";
    std::string tables;
    Sizes allAppended, allTotal;
    for (int scene = -1; scene < static_cast<int>(m_book.m_scenes.size()); ++scene) {
        Sizes appended, total;  // what no scene before it uses; everything
        for (const File* file : filesOf(scene)) {
            const bool isNew = file->scenes.front() == scene;
            for (Sizes* sizes : {&total, &allTotal}) sizes->of[file->kind] += file->bytes;
            for (Sizes* sizes : {&appended, &allAppended}) sizes->of[file->kind] += isNew ? file->bytes : 0;
        }
        summary += "<tr><td style=\"background-color: #D3D3D3; font-weight: bold;\"><a href=\"#" +
                   label(scene) + "\">" + label(scene) + "</a></td>" + appended.cells() + total.cells() +
                   "</tr>";
        tables += sceneTable(scene);
    }
    return summary + "<tr><td style=\"background-color: #D3D3D3; font-weight: bold;\">All</td>" +
           allAppended.cells() + allTotal.cells() + "</tr></table>" + tables + unusedTable() +
           "</body></html>";
}

std::string Analyzer::sceneTable(int scene) const {
    std::string rows;
    Sizes total;
    for (const Kind kind : {image, sound, html}) {
        for (const File* file : filesOf(scene)) {
            if (file->kind != kind) continue;
            std::string others;
            for (const int user : file->scenes)
                if (user != scene) others += std::to_string(user) + ",";
            rows += "<tr>" + cell(qzUtils::escaped(file->path)) + sizeCell(file->bytes) + cell(others) +
                    cell(kind == image && !file->isInteractive ? "YES" : "") + "</tr>";
            total.of[kind] += file->bytes;
        }
        rows += headRow + cell(std::string("Total ") + kindNames[kind] + " files size:") +
                sizeCell(total.of[kind]) + "<td></td><td></td></tr>";
    }
    return "<a name=\"" + label(scene) + "\"></a><h1>" + label(scene) + "</h1><table border=\"1\">" +
           headRow + "<td>Name</td><td>Size (KB)</td><td>Used In Scenes</td><td>No interactions</td></tr>" +
           rows +
           "<tr style=\"background-color: #939393; font-weight: bold;\"><td>Total combined size:</td>" +
           sizeCell(total.sum()) + "<td></td><td></td></tr></table>";
}

std::string Analyzer::unusedTable() const {
    std::string rows;
    double total = 0;
    for (const File& file : m_files) {
        if (file.kind == other || !file.scenes.empty()) continue;
        rows += "<tr>" + cell(qzUtils::escaped(file.path)) + sizeCell(file.bytes) + "</tr>";
        total += file.bytes;
    }
    return "<h1>Unused Resources</h1><table border=\"1\">" + headRow +
           "<td>Name</td><td>Size (KB)</td></tr>" + rows + "<tr><td>Total unused file size (KB)</td>" +
           sizeCell(total) + "</tr></table>";
}

void Analyzer::sendMail() const {
    MailComposerViewController mail;
    mail.subject = m_book.appName.getString() + " - App size summary. " + qzUtils::getTimeAsString();
    mail.body = report();
    mail.SendMail();
}

}  // namespace qzServices
