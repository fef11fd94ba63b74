#include <tinyxml.h>

#include <cstdlib>

#include "CQZActionsInterfaces.h"
#include "CXmlUpgrader.h"
#include "CxmlTransformator.h"
#include "Journal.h"
#include "QzFunctionsManager.h"
#include "QzScenes.h"
#include "Registrations.h"

namespace {
int depthOf(const TiXmlNode& node) {
    int deepest = 0;
    for (const TiXmlNode* child = node.FirstChildElement(); child; child = child->NextSiblingElement())
        deepest = std::max(deepest, 1 + depthOf(*child));
    return deepest;
}
}  // namespace

extern "C" int LLVMFuzzerInitialize(int*, char***) {
    stage::printLog(false);
    registerEverything();
    CxmlTransformator::messageBox = [](const CxmlTransformator::Fault&) {};
    CxmlTransformator::maxElements = 5000;
    return 0;
}

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* bytes, size_t size) {
    QzFunctionsManager functions;
    CQZActionsInterfaces::ms_pFunctionsManager = &functions;
    auto file = std::make_unique<ContentFile>("/book.xml", std::string(bytes, bytes + size));
    if (file->fault().empty() && depthOf(file->document()) > ContentFile::maxDepth) std::abort();

    QzScenes book;
    CxmlTransformator reader;
    reader.add(std::move(file));
    reader.readXml("/book.xml", book);
    CXmlUpgrader::upgrade(book);
    TiXmlElement written("qzScenes");
    book.AddMembersToXml(written);
    for (const auto& scene : book.m_scenes) scene->addTo(written, "qzScene");
    return 0;
}
