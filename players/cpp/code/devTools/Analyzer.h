#pragma once

#include <string>
#include <vector>

class QzScenes;

namespace qzServices {

// For authors: how much room the files of a book take, scene by scene, and which files nothing uses.
class Analyzer {
public:
    explicit Analyzer(const QzScenes& book);

    std::string report() const;  // HTML
    void sendMail() const;

private:
    enum Kind { image, sound, html, other };
    struct File {
        std::string path;  // in the folder of the book
        std::string name;  // as content writes it: without the folder of a language
        double bytes;
        Kind kind;
        bool isInteractive;       // objects with actions show it first
        std::vector<int> scenes;  // that use it, by their place in the book; −1 is the book itself
    };
    struct Sizes;

    static Kind kindOf(const std::string& name);
    void listFiles(const std::string& folder);
    void addUses(int scene, const std::vector<std::string>& names);
    void addNamedInTexts(const std::string& folder);
    std::vector<const File*> filesOf(int scene) const;  // without those of other kinds
    std::string label(int scene) const;
    std::string sceneTable(int scene) const;
    std::string unusedTable() const;

    const QzScenes& m_book;
    std::vector<File> m_files;  // the largest first
};

}  // namespace qzServices
