/*
 * Base for tests that read XML: it catches the reader's faults as text and provides temporary
 * folders, a functions manager and a book. Both hooks are static, so the constructor sets them and
 * the destructor puts them back.
 */
#pragma once

#include <filesystem>

#include "CQZActionsInterfaces.h"
#include "CxmlTransformator.h"
#include "QzFunctionsManager.h"
#include "QzScenes.h"
#include "Run.h"
#include "TestFolders.h"

// Reads small books, and notes each fault as "file:line: text".
struct Reading : Run {
    Reading() {
        CQZActionsInterfaces::ms_pFunctionsManager = &functions;
        // The handler captures this, so it must not outlive the fixture.
        CxmlTransformator::messageBox = [this](const CxmlTransformator::Fault& fault) {
            faults += std::filesystem::path(fault.file).filename().string() + ":" +
                      std::to_string(fault.line) + ": " + fault.text + "\n";
        };
    }
    ~Reading() override {
        CxmlTransformator::messageBox = box;
        CQZActionsInterfaces::ms_pFunctionsManager = nullptr;
    }

    // Into the book; answers the faults.
    std::string read(const std::string& xml) {
        // Only the faults start afresh. The book keeps the scenes of earlier reads, and macros are
        // gone with the temporary reader.
        faults.clear();
        CxmlTransformator().readXml(folders.write("content/book.xml", xml), book);
        return faults;
    }
    // Onto a layer of its own.
    std::string readObjects(const std::string& xml) {
        return read("<qzScene><qzLayer>" + xml + "</qzLayer></qzScene>");
    }
    // The scene read last; there must be one, as back() on an empty list is undefined.
    QzLayer& layer() { return *book.m_scenes.back()->m_layers.at(0); }
    QzObject& object() { return *layer().m_childObjects.at(0); }

    TestFolders folders;
    QzFunctionsManager functions;
    std::string faults;
    QzScenes book;

private:
    // Initialised before the constructor body replaces the handler, so it holds the previous one.
    const decltype(CxmlTransformator::messageBox) box = CxmlTransformator::messageBox;
};
