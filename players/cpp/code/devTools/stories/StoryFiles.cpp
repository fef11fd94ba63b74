/*
 * Walks the XML tree of a story file and sorts the names it finds, in element texts and attribute
 * values alike, into the three collections of StoryFiles. The key that holds a name decides first,
 * its extension second.
 */
#include "StoryFiles.h"

#include <tinyxml.h>

#include <cctype>
#include <filesystem>

#include "ContentFile.h"
#include "Texts.h"

namespace {
void addNames(StoryFiles& files, const std::string& key, const std::string& text) {
    static const std::set<std::string> kinds{".png", ".jpg",   ".jpeg", ".mp3", ".ogg", ".wav",
                                             ".ttf", ".plist", ".html", ".htm", ".lua", ".bvr"};
    if (text.find_first_of("$#:") != text.npos) return;  // parameters, variables, scripts and addresses
    // The text is taken whole here, while under other keys it may be a list that has to be split.
    if (key == "qzImport" || key == "qzSceneImport") return void(files.imports.add(text));
    for (const std::string& name : qzUtils::splitDelimitedText(text)) {
        std::string kind = std::filesystem::path(name).extension();
        for (char& letter : kind) letter = char(std::tolower(static_cast<unsigned char>(letter)));
        // The key wins over the extension: "photo.png" under qzFileName is written by the story,
        // so it isn't listed as a resource. Extensions were put in lower case above, so "A.PNG"
        // counts as a picture.
        if (key == "qzFileName" || key == "qzImageCopyFileName")
            files.written.insert(name);
        else if (kind == ".zvbi")
            files.imports.add(name);
        else if (kinds.contains(kind))
            files.resources.add(name);
    }
}

void scanChildren(StoryFiles& files, const TiXmlNode& parent) {
    for (const auto* element = parent.FirstChildElement(); element; element = element->NextSiblingElement()) {
        if (const char* text = element->GetText()) addNames(files, element->ValueStr(), text);
        for (const auto* attribute = element->FirstAttribute(); attribute; attribute = attribute->Next())
            addNames(files, attribute->NameTStr(), attribute->ValueStr());
        scanChildren(files, *element);
    }
}
}  // namespace

bool StoryFiles::scan(const std::string& path) {
    const ContentFile file(path);
    if (!file.fault().empty()) return file.empty();  // books keep empty files for what they don't use
    scanChildren(*this, file.document());
    return true;
}
