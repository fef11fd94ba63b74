#pragma once

#include <functional>
#include <map>
#include <optional>
#include <set>

#include "ContentFile.h"
#include "MacrosManager.h"
#include "QzScene.h"
#include "SavedLayer.h"

class QzActivity;
class QzScenes;
class TiXmlNode;

// Reads content XML into records, and writes it. Most elements are members or parts that the records declare;
// only those whose class depends on what content says, or that are no records at all, are known here
// (CxmlTransformator.cpp begins with their table).
//
// Macros, and the files that were read, live as long as the reader. The first fault ends a read: authors see
// it with its file and line, and what was read before stays.
class CxmlTransformator {
public:
    // With `importOnce`, a name that was imported counts as imported, and scenes are never left for later.
    explicit CxmlTransformator(bool importOnce = false) : m_importOnce(importOnce) {}

    // Reads a file by its full path into the book, a layer and so on.
    bool readXml(const std::string& path, CStrMemberContainer& record);
    // Reads a file by its content name as if written where it is imported. Its "qzScene" fills the given one.
    bool importFile(const std::string& name, CStrMemberContainer& record, QzScene* scene = nullptr);
    bool readElement(const TiXmlElement& element, CStrMemberContainer& record);
    void add(std::shared_ptr<const ContentFile> parsed);  // by a worker; used when its path is read

    bool skipsPlatformDialogs = false;

    // What stood in the "qzMeta" of a saved layer.
    const XmlMetaProperties& meta() const { return m_meta; }

    // Both write beside the target and rename: after a failure the old file is untouched.
    static bool writeXml(const QzScenes& book, const std::string& path);
    // For a dynamic import, with the activities that stand beside it.
    static bool writeXml(const QzScene& scene, const std::string& path,
                         const std::vector<std::shared_ptr<QzActivity>>& activities);
    // The layer's objects, and what is needed to bring them back (SavedLayer.h). With the filter, only those
    // that can be seen.
    static bool writeXml(int scene, const QzLayer& layer, const std::vector<QzLayer*>& companions,
                         const std::string& path, bool filter);

    // How authors see faults of content: a box, if nothing else is put here.
    struct Fault {
        std::string text, file;
        int line;
        bool endsRead;
    };
    static std::function<void(const Fault&)> messageBox;
    // More than that is a macro or an import that multiplies itself.
    static inline int maxElements = 5'000'000;

private:
    // What kind of record is being filled, which decides on the elements that it accepts.
    enum Place : unsigned {
        Book = 1,
        Scene = 2,
        Layer = 4,
        Object = 8,  // on a layer or in another object
        Panel = 16,  // an object of the book itself, like its health meter
        Group = 32,
        Sequence = 64,
        Action = 128,
        Part = 256,
        Anywhere = ~0u & ~(Object | Action),  // those two take nothing but what is theirs
    };
    struct Parent {
        CStrMemberContainer& record;
        Place place;
    };
    struct Element;
    static const Element* find(const std::string& name);
    static Parent parentOf(CStrMemberContainer& record);

    bool read(const TiXmlElement& element, Parent parent);
    bool readChildren(const TiXmlNode& node, Parent parent);
    bool readChild(const TiXmlElement& element, Parent parent);
    bool readPart(const TiXmlElement& element, CStrMemberContainer& record, const PartRow& part);
    bool readMember(const TiXmlElement& element, Parent parent);
    bool import(const std::string& name, Parent parent, const TiXmlElement* element, QzScene* scene);
    const ContentFile& open(const std::string& path);

    // --- One for each kind of element in the table
    bool readMeta(const TiXmlElement& element, Parent parent);
    bool readMacro(const TiXmlElement& element, Parent parent);
    bool readFunction(const TiXmlElement& element, Parent parent);
    bool readMacroInvoke(const TiXmlElement& element, Parent parent);
    bool readImport(const TiXmlElement& element, Parent parent);
    bool readSceneImport(const TiXmlElement& element, Parent parent);
    bool readScenes(const TiXmlElement& element, Parent parent);
    bool readScene(const TiXmlElement& element, Parent parent);
    bool readBookPart(const TiXmlElement& element, Parent parent);
    bool readLayer(const TiXmlElement& element, Parent parent);
    bool readBehavior(const TiXmlElement& element, Parent parent);
    bool readObject(const TiXmlElement& element, Parent parent);
    bool readObjects(const TiXmlElement& element, Parent parent);
    bool readActionsGroup(const TiXmlElement& element, Parent parent);
    bool readTag(const TiXmlElement& element, Parent parent);
    bool readOperator(const TiXmlElement& element, Parent parent);
    bool readAction(const TiXmlElement& element, Parent parent);
    bool readFunctionCall(const TiXmlElement& element, Parent parent);
    std::optional<std::string> typeOf(const TiXmlElement& element);
    // A record is of the class that its type asked for when it was made.
    static bool changesType(const std::string& key, const std::string& text, Parent parent);
    bool readCall(const TiXmlElement& element, QzSequenceGroup& sequence, const std::string& call);

    // The text with its macro parameters filled in. Mostly that is the text itself; `room` holds any other.
    const std::string& value(const std::string& text, bool inside, const TiXmlNode& node, std::string& room);
    // The same for the value of a key; a script's place is noted for its errors.
    const std::string& valueOfKey(const std::string& key, const std::string& text,
                                  const TiXmlElement& element, int line, std::string& room);
    const std::string& textOf(const TiXmlElement& element, std::string& room);

    static void tell(const std::string& text, const TiXmlNode& node);  // and go on
    static bool fail(const std::string& text, const TiXmlNode& node);  // false

    const bool m_importOnce;
    std::set<std::string> m_imported;                                   // names, as content writes them
    std::vector<std::string> m_open;                                    // the paths that are being read
    std::map<std::string, std::shared_ptr<const ContentFile>> m_files;  // by path
    MacrosManager m_macros;
    XmlMetaProperties m_meta;
    QzScene* m_scene = nullptr;               // that the next "qzScene" fills
    FunctionElements* m_functions = nullptr;  // of the scene or book that is being read
    int m_depth = 0, m_elements = 0;
    bool m_asWritten = false;  // parameters are those of a function, which gets them when it runs
};
