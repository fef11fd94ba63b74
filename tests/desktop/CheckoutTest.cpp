/*
 * Runs the project's own play script in a tiny CMake project whose "program" is a generated shell
 * script that prints its source folder. After the checkout is linked, copied and renamed, the
 * printed folder must be the present one, so a build left over from the old place is noticed.
 */
#include <gmock/gmock.h>

#include <filesystem>

#include "Paths.h"
#include "RunProgram.h"
#include "TestFolders.h"

namespace fs = std::filesystem;

namespace {

// `play` and `tools/build` are those of the project. The program that they build tells where its source is.
TEST(Checkout, isBuiltAnewWhereItIsMovedOrCopiedTo) {
    const TestFolders folders;
    folders.write("here/CMakeLists.txt", R"(cmake_minimum_required(VERSION 3.25)
        project(small NONE)
        add_custom_target(mirovel-desktop)
        file(GENERATE OUTPUT bin/mirovel CONTENT "#!/bin/sh\necho \"from ${CMAKE_SOURCE_DIR}\"\n"
             FILE_PERMISSIONS OWNER_READ OWNER_EXECUTE))");
    fs::permissions(folders.write("here/tools/packages", "#!/bin/sh\n"), fs::perms::owner_all);
    for (const char* file : {"play", "tools/build", "CMakePresets.json"})
        fs::copy_file(fs::path(paths::sampleBook).parent_path() / file,
                      folders / ("here/" + std::string(file)));
    const auto expectSource = [&](const char* play, const char* from) {
        EXPECT_THAT(runProgram(quoted(folders / play)),
                    testing::EndsWith("from " + (folders / from) + "\nexit 0"));
    };

    expectSource("here/play", "here");
    fs::create_symlink(folders / "here/play", folders / "play");
    expectSource("play", "here");
    fs::copy(folders / "here", folders / "copy", fs::copy_options::recursive);
    expectSource("copy/play", "copy");
    // The space and the apostrophe also test the quoting in the scripts.
    fs::rename(folders / "here", folders / "Emma's games");
    expectSource("Emma's games/play", "Emma's games");
}

}  // namespace
