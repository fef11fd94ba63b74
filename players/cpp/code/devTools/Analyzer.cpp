#include "Analyzer.h"

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <numeric>
#include <unordered_set>

#include "DebugCMService.h"
#include "FileList.h"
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

std::string cell(const std::string& text) { return "<td>" + text + "</td>"; }
std::string sizeCell(double bytes) { return cell(qzUtils::formatByteValue(bytes, true, 2)); }

// Where the book that plays has its files.
std::string folderOfBook() {
    const auto* story = dynamic_cast<const DebugCMService*>(&WUX::CMService::instance());
    return story ? story->folder() : WUX::CMService::getResourcePath();
}

bool isOneOf(std::string_view signs, char sign) { return signs.find(sign) != signs.npos; }

// The words of a book's texts that may be parts of files' names. Scripts put names together, as
// "frogs/hop_" .. n .. ".png". So a word names every file whose path has it as a part that includes the last
// slash; without a folder, as its beginning.
class Words {
public:
    void add(const std::string& written, const fs::path& folder) {
        constexpr const char* signs = " \t\r\n\"'<>()[]{}=,;:&|\\%$#*+?!";
        const std::string text = " " + withAnyNumber(written);
        bool isQuoted = false;
        for (size_t from, to = 0; (from = text.find_first_not_of(signs, to)) != text.npos;) {
            const char before = text[from - 1];
            const size_t quote = text.substr(to, from - to).find_first_of("\"'<>");
            isQuoted = isOneOf("\"'>;", before) || (isQuoted && quote == text.npos);
            if (isOneOf("%$", before))  // a value comes here: %02d, $name
                while (std::isalnum(static_cast<unsigned char>(text[from])) || text[from] == '_') ++from;
            to = std::min(text.find_first_of(signs, from), text.size());
            const std::string word = text.substr(from, to - from);
            // Variables begin no names, and the slash of a tag or a division parts no folders.
            if (before == '<' || !(word == "/" ? isOneOf("\"'&%$", text[to])
                                               : isQuoted || word.find_first_of("./") != word.npos))
                continue;
            m_all.insert(word.substr(0, word.find(".htm")));  // the German mail.html is called mail_de.html
            if (std::isalnum(static_cast<unsigned char>(text[to - 1])))
                m_all.insert((folder / word).lexically_normal());
        }
    }
    bool name(const std::string& file) const {
        const std::string path = "/" + withAnyNumber(file);
        const size_t slash = path.rfind('/');
        for (size_t from = 0; from <= std::max<size_t>(slash, 1); ++from)
            for (size_t to = std::max(slash, from) + 1; to <= path.size(); ++to)
                if (m_all.contains(path.substr(from, to - from))) return true;
        return false;
    }

private:
    // Texts may name only the first picture of an animation.
    static std::string withAnyNumber(std::string text) {
        for (char& sign : text)
            if (isOneOf("123456789", sign)) sign = '0';
        return text;
    }
    std::unordered_set<std::string> m_all;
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
    addNamedInTexts(folder);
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

void Analyzer::addNamedInTexts(const std::string& folder) {
    Words words;
    FileList lists;
    for (const File& file : m_files) {
        if (file.kind == image || file.kind == sound) continue;
        std::ifstream stream(folder + "/" + file.path);
        std::string text;
        std::getline(stream, text, '\0');
        // Web pages name files from their own folder.
        const bool isOfWeb = file.kind == html || file.path.ends_with(".css");
        words.add(text, isOfWeb ? fs::path(file.name).parent_path() : "");
        if (file.path.ends_with(".plist")) lists.add(file.path);
    }
    CCreativeStructHelper::addPicturesOfLists(lists);  // also of binary ones
    for (const std::string& name : lists.names()) words.add(name, "");
    for (File& file : m_files)
        if (file.scenes.empty() && (words.name(file.name) || words.name(file.path) ||
                                    // The player looks for these by itself.
                                    WUX::CMService::isAppResource(file.name) ||
                                    file.name.starts_with("platform/games/puzzle/letters/") ||
                                    file.name.starts_with("miniGames/tinsora/")))
            file.scenes.push_back(-1);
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
