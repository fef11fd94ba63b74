/*
 * Feeds generated bytes to the readers of pictures, scene files and books, and aborts where a
 * result contradicts itself. One-time setup runs first, then the engine calls the entry point
 * again and again in the same process, so the director, the registrations and the static pointers
 * carry over between inputs. The first bytes or a tag in the text choose the reader. Pictures and
 * scenes go through a file on disk, while books are read from memory.
 */
#include <tinyxml.h>

#include <unistd.h>

#include <cstdlib>
#include <filesystem>
#include <fstream>

#include "CMService.h"
#include "CQZActionsInterfaces.h"
#include "CXmlUpgrader.h"
#include "CxmlTransformator.h"
#include "Director.h"
#include "Files.h"
#include "Image.h"
#include "Journal.h"
#include "Post.h"
#include "QzFunctionsManager.h"
#include "QzScenes.h"
#include "Registrations.h"
#include "Scene.h"
#include "View.h"
#include "ZvbSimpleReader.h"

namespace {
// Counts element levels below the node, not the node itself: a document holding <a><b/></a> gives
// 2, an empty one 0.
int depthOf(const TiXmlNode& node) {
    int deepest = 0;
    for (const TiXmlNode* child = node.FirstChildElement(); child; child = child->NextSiblingElement())
        deepest = std::max(deepest, 1 + depthOf(*child));
    return deepest;
}

std::string asFile(const std::string& bytes) {
    const std::string path = WUX::CMService::getDocumentsDir() + "/" + std::to_string(getpid());
    // The stream is a temporary, so it is flushed and closed at the end of this statement, before
    // the change is announced. The process id keeps parallel runs apart, but within one run every
    // input overwrites the last.
    std::ofstream(path, std::ios::binary) << bytes;
    stage::fileChanged(path);
    return path;
}

void tryPicture(const std::string& path) {
    const stage::Image image = stage::Image::fromFile(path);
    // Undecodable input is a normal outcome; only a picture that decodes must agree with the width
    // read separately.
    if (!image.empty() && stage::Image::size(path).width != float(image.width())) std::abort();
}

// Each of its timelines plays for some frames.
void trySceneFile(const std::string& path) {
    stage::Director& director = stage::Director::get();
    WUX::ZvbSimpleReader reader;
    if (stage::Node* root = reader.readNode(path)) {
        stage::Scene* scene = stage::Scene::create();
        scene->addChild(root);
        director.runScene(scene);
        for (const auto& timeline : reader.getAnimationManager()->sequences()) {
            reader.getAnimationManager()->runAnimations(timeline.name);
            for (int i = 0; i < 3; ++i) director.step(), director.endFrame();
        }
    }
    director.endFrame();
}

void tryBook(const std::string& text) {
    QzFunctionsManager functions;
    // The static pointer refers to a local, so it has to be set anew for every book.
    CQZActionsInterfaces::ms_pFunctionsManager = &functions;
    auto file = std::make_unique<ContentFile>("/book.xml", text);
    // Must come before the move below, which leaves file null.
    if (file->fault().empty() && depthOf(file->document()) > ContentFile::maxDepth) std::abort();

    QzScenes book;
    CxmlTransformator reader;
    reader.add(std::move(file));
    reader.readXml("/book.xml", book);
    CXmlUpgrader::upgrade(book);
    TiXmlElement written("qzScenes");
    book.AddMembersToXml(written);
    for (const auto& scene : book.m_scenes) scene->addTo(written, "qzScene");
}
}  // namespace

// How often each place in the reader was passed: this is what the engine learns from. It has a function of
// this name, too, which only says that it wants to be called in another way.
__attribute__((section("__libfuzzer_extra_counters"))) uint8_t passed[1 << 16];
extern "C" void __sanitizer_cov_trace_pc() {
    // Places whose addresses differ by a multiple of 65536 share a counter: 0x412345 and 0x422345
    // both land on 0x2345. A counter wraps from 255 to 0.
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
    stage::markEngineThread();
    stage::Director::get().setView(std::make_unique<stage::View>());
    stage::Image::setLargestSide(1024);
    registerEverything();
    CxmlTransformator::messageBox = [](const CxmlTransformator::Fault&) {};
    CxmlTransformator::maxElements = 5000;
    return 0;
}

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* bytes, size_t size) {
    const std::string text(bytes, bytes + size);
    // Picture signatures win even if the tag occurs later; empty input ends up as a book.
    if (text.starts_with("\x89P") || text.starts_with("\xFF\xD8"))
        tryPicture(asFile(text));
    else if (text.find("<zvbi") != text.npos)
        trySceneFile(asFile(text));
    else
        tryBook(text);
    return 0;
}
