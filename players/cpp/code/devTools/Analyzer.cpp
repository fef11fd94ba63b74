/*
 * Lists the files in a book's folder, notes which scenes use each one and turns that into an HTML
 * report of sizes. The constructor does all the gathering, in a fixed order: first the files, then
 * the uses by the book itself, then those of each scene, and last a search through texts for names
 * of files that have no use yet. The report only reads these lists: scene by scene it sums up what
 * is new and what is used, then it names the files without any use.
 */
#include "Analyzer.h"

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <numeric>
#include <regex>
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

// The text goes in as it is, so callers pass names of files through qzUtils::escaped first.
std::string cell(const std::string& text) { return "<td>" + text + "</td>"; }
std::string sizeCell(double bytes) { return cell(qzUtils::formatByteValue(bytes, true, 2)); }

// Where the book that plays has its files.
std::string folderOfBook() {
    // The cast gives null when another kind of service runs; then the general resource path is
    // taken.
    const auto* story = dynamic_cast<const DebugCMService*>(&WUX::CMService::instance());
    return story ? story->folder() : WUX::CMService::getResourcePath();
}

bool isOneOf(std::string_view signs, char sign) { return signs.find(sign) != signs.npos; }

// What a book's texts hold of files' names, as scripts put them together: "frogs/hop_" .. n .. ".png".
class Parts {
public:
    // What begins a quoted text may be a part, and what has a dot or slash. Any other word can only be a whole name.
    // Web pages and fonts name files from their own folder.
    void add(const std::string& written, const std::string& folder = "") {
        // These end a part as quotes do: values ("hop_%02d.png", "$who/hat.png"), tags ("<br/>"), and ".html", as the
        // German mail.html is called mail_de.html.
        const std::regex others("%\\d{0,9}[a-z]|\\$\\w{1,50}|/>|\\.html?");
        // The quote in front makes the very first word count as quoted and gives text[from - 1]
        // below something to read when from would otherwise be 0. Digits are already zeros here,
        // so "%02d" arrives as "%00d" and still fits the pattern.
        const std::string text = '"' + std::regex_replace(withAnyNumber(written), others, "\"");
        const std::string marks = "\"'<>()[]{}=,;:&|\\%$#?", ends = marks + " \t\r\n";
        // Dots at the start of a word are skipped, a slash isn't: "../img/a.png" is kept as
        // "/img/a.png", which fits because name() puts a slash before each path.
        for (size_t from, to = 0; (from = text.find_first_not_of(ends + '.', to)) != text.npos;) {
            to = std::min(text.find_first_of(ends, from), text.size());
            std::string word = text.substr(from, to - from);
            // From "big frog.png" this keeps the whole text up to the closing quote. The steps
            // below then add "big." and, in the next round, "frog.png".
            if (isOneOf("\"'>;", text[from - 1]))  // names may have spaces
                m_all.insert(word + text.substr(to, text.find_first_of(marks, to) - to));
            // The added dot lets a bare word fit only up to the end of a name: "frog" becomes
            // "frog." and finds frog.png but not frogs.png. The search starts at 1, so a slash in
            // front doesn't make a word a part.
            if (word.find_first_of("./", 1) == word.npos) word += '.';
            m_all.insert(word);
            // A page web/page.html that writes "pic.png" means web/pic.png. The digits of the
            // folder become zeros too, or the entry could never equal a path in name(). Without a
            // folder this is the same entry again, which the set ignores.
            m_all.insert(withAnyNumber(folder) + word);
        }
    }
    // A file is named by a part of its path that includes the last slash, and by an end of its name; without a
    // folder, also by a beginning.
    bool name(const std::string& file) const {
        // With the slash in front, rfind finds one even for a file that lies in no folder.
        const std::string path = "/" + withAnyNumber(file);
        const size_t slash = path.rfind('/');
        // Ends of the name: hat_mask.png is found by "_mask.png". The whole name isn't tried here,
        // nor is the ending alone, as ".png" would fit every picture.
        for (size_t from = slash + 2; from < std::min(path.rfind('.'), path.size()); ++from)
            if (m_all.contains(path.substr(from))) return true;
        // Every piece that starts at or before the last slash and ends behind it. For
        // "/frogs/hop_0.png" the piece from 1 to 11 is "frogs/hop_". In a path with no other
        // slash, from also reaches 1, so that "hop_" finds "/hop_0.png".
        for (size_t from = 0; from <= std::max<size_t>(slash, 1); ++from)
            for (size_t to = slash + 1; to <= path.size(); ++to)
                if (m_all.contains(path.substr(from, to - from))) return true;
        return false;
    }

private:
    // Texts may name only the first picture of an animation.
    static std::string withAnyNumber(std::string text) {
        // hop_1 and hop_7 both become hop_0, but the count of digits still matters: hop_10 becomes
        // hop_00. Parts and paths must both pass through here to be comparable.
        for (char& sign : text)
            if (isOneOf("123456789", sign)) sign = '0';
        return text;
    }
    std::unordered_set<std::string> m_all;
};
}  // namespace

// Bytes by kind, with Kind as the index. There is no place for other, so only files from filesOf()
// may be added.
struct Analyzer::Sizes {
    double of[std::size(kindNames)] = {};

    double sum() const { return std::accumulate(std::begin(of), std::end(of), 0.0); }
    // One cell for each kind and one for the sum, in the order of the headings in report().
    std::string cells() const {
        std::string text;
        for (const double bytes : of) text += sizeCell(bytes);
        return text + sizeCell(sum());
    }
};

// The order matters. Files must be listed before uses can be noted on them; the book (−1) comes
// before scene 0 and the scenes follow upwards, so the front of File::scenes is the first user;
// the texts come last, as they count only for files that have no user by then.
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
                // Once set, the mark stays: a picture that is shown both with and without actions
                // counts as interactive. One name may fit several files, such as those of
                // different languages, and marks them all.
                for (File& file : m_files) file.isInteractive |= file.name == name;
            }
        });
    }
    addNamedInTexts(folder);
}

Analyzer::Kind Analyzer::kindOf(const std::string& name) {
    constexpr std::pair<const char*, Kind> kinds[] = {{".png", image}, {".jpg", image}, {".mp3", sound},
                                                      {".ogg", sound}, {".wav", sound}, {".htm", html}};
    // The ending may stand anywhere in the path, so ".htm" covers .html as well. Case counts:
    // A.PNG is of kind other.
    for (const auto& [ending, kind] : kinds)
        if (name.find(ending) != name.npos) return kind;
    return other;
}

void Analyzer::listFiles(const std::string& folder) {
    // With error codes instead of exceptions, a missing folder just gives an empty list, and an
    // error on the way ends the list there.
    std::error_code error;
    constexpr auto options = fs::directory_options::skip_permission_denied;
    for (fs::recursive_directory_iterator entry(folder, options, error), end; !error && entry != end;
         entry.increment(error)) {
        std::error_code none;  // folders have no size
        const auto bytes = entry->file_size(none);
        if (none) continue;
        const std::string path = entry->path().lexically_relative(folder);
        // Only a language folder at the very top is cut off: "de.lproj/a/b.png" has its mark at 2,
        // before the first slash at 8, and gives "a/b.png". In "x/de.lproj/b.png" the slash comes
        // first and the name stays whole. Without a mark find gives npos, which is never smaller.
        const size_t language = path.find(".lproj/");
        const std::string name = language < path.find('/') ? path.substr(language + 7) : path;
        m_files.push_back({path, name, static_cast<double>(bytes), kindOf(path), false, {}});
    }
    // Later steps keep this order, so the tables show the largest files first too. The path
    // decides between equal sizes and makes the order the same each time.
    std::ranges::sort(m_files, [](const File& a, const File& b) {
        return a.bytes != b.bytes ? a.bytes > b.bytes : a.path < b.path;
    });
}

void Analyzer::addUses(int scene, const std::vector<std::string>& names) {
    // As a set, so that a name that occurs twice in a scene notes the scene only once.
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
    Parts parts;
    // The player makes up names, too: for pieces of clothes that are designed, and for the sounds of letters.
    parts.add("_mask.png _overlay.png _back.png _topOverlay.png platform/games/puzzle/letters/");
    FileList lists;
    for (const File& file : m_files) {
        // The player runs no Python: such scripts made the pictures and sounds.
        if (file.kind == image || file.kind == sound || file.path.ends_with(".py")) continue;
        std::ifstream stream(folder + "/" + file.path);
        std::string text;
        // Reads up to the first zero byte: a text file as a whole, a binary one only as far as
        // that.
        std::getline(stream, text, '\0');
        // For a file without a folder rfind gives npos, and npos + 1 is 0: the folder is empty.
        parts.add(text, file.name.substr(0, file.name.rfind('/') + 1));
        if (file.path.ends_with(".plist")) lists.add(file.path);
    }
    CCreativeStructHelper::addPicturesOfLists(lists);  // also of binary ones
    for (const std::string& name : lists.names()) parts.add(name);
    // Files that already have a user are left alone, so the −1 added here is always their only
    // entry. This keeps files that are merely named somewhere out of the table of unused ones.
    for (File& file : m_files)
        if (file.scenes.empty() &&
            (parts.name(file.name) || parts.name(file.path) || WUX::CMService::isAppResource(file.name) ||
             file.name.starts_with("miniGames/tinsora/")))
            file.scenes.push_back(-1);
}

// The pointers lead into m_files and hold only as long as that list doesn't change.
std::vector<const Analyzer::File*> Analyzer::filesOf(int scene) const {
    std::vector<const File*> used;
    for (const File& file : m_files)
        if (file.kind != other && std::ranges::count(file.scenes, scene)) used.push_back(&file);
    return used;
}

// Serves as heading, link and target of the link, so summary and table must both take it from
// here. The number in front keeps scenes with equal names apart.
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
            // A picture of 100 KB used by scenes 2 and 5 counts as appended in row 2 only and as
            // total in both rows. In the last row it adds 100 KB to the appended sum but 200 KB to
            // the total.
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
            // The mark for interaction belongs to the file, not to this scene: a picture that has
            // actions in another scene gets no YES here either.
            rows += "<tr>" + cell(qzUtils::escaped(file->path)) + sizeCell(file->bytes) + cell(others) +
                    cell(kind == image && !file->isInteractive ? "YES" : "") + "</tr>";
            total.of[kind] += file->bytes;
        }
        // This row comes even when the scene has no file of the kind, with a size of zero.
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
        // Files of kind other are passed over, as they have no place in the sizes of the other
        // tables either.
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
