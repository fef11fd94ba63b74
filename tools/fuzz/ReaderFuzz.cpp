#include <tinyxml.h>

#include <cstdlib>

#include "CMService.h"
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

// How often each place in the reader was passed: this is what the engine learns from. It has a function of
// this name, too, which only says that it wants to be called in another way.
__attribute__((section("__libfuzzer_extra_counters"))) uint8_t passed[1 << 16];
extern "C" void __sanitizer_cov_trace_pc() {
    ++passed[reinterpret_cast<uintptr_t>(__builtin_return_address(0)) % sizeof passed];
}
extern "C" void __sanitizer_cov_trace_cmpf(float, float) {}  // unknown to the engine
extern "C" void __sanitizer_cov_trace_cmpd(double, double) {}

// The reader is there twice (CMakeLists.txt).
extern "C" const char* __asan_default_options() { return "detect_odr_violation=0"; }

extern "C" int LLVMFuzzerInitialize(int*, char***) {
    // Imports find what is in the folder where it runs.
    WUX::CMService::setRoots({".", "", "/tmp/mirovel-fuzz/documents", "/tmp/mirovel-fuzz/state"});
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
