#pragma once

#include <stdlib.h>

#include <filesystem>
#include <fstream>
#include <string>

#include "CMService.h"
#include "Files.h"

// The folders content, packages, documents and state, empty at first and gone with the object. The whole run
// has one, so that no test touches the files of whoever runs it; a test that checks files makes its own.
class TestFolders {
public:
    TestFolders() : m_outer(s_current) {
        char path[] = "/tmp/mirovel-test-XXXXXX";
        m_path = std::filesystem::canonical(mkdtemp(path));
        use();
    }
    ~TestFolders() {
        if (!m_outer.empty()) setRoots(m_outer);
        std::filesystem::remove_all(m_path);
    }
    TestFolders(const TestFolders&) = delete;

    std::string operator/(const std::string& relative) const { return m_path + "/" + relative; }

    // Answers the full path of "content/pictures/cat.png" and the like.
    std::string write(const std::string& relative, const std::string& content = "x") const {
        const std::string path = m_path + "/" + relative;
        std::filesystem::create_directories(std::filesystem::path(path).parent_path());
        std::ofstream(path, std::ios::binary) << content;
        stage::fileChanged(path);
        return path;
    }

    std::string writeSound(const std::string& relative) const {  // half a second of silence
        const std::string head(
            "RIFF\0\0\0\0WAVEfmt \x10\0\0\0\1\0\1\0\x40\x1f\0\0\x80\x3e\0\0\2\0\x10\0data\x40\x1f\0\0", 44);
        return write(relative, head + std::string(8000, '\0'));
    }

    // Again, or with another book in the place of its own content.
    void use(const std::string& book = "") const { setRoots(m_path, book); }

private:
    static void setRoots(const std::string& path, const std::string& book = "") {
        s_current = path;
        std::filesystem::create_directories(path + "/content");
        WUX::CMService::setRoots({book.empty() ? path + "/content" : book, path + "/packages",
                                  path + "/documents", path + "/state"});
    }

    static inline std::string s_current;
    std::string m_outer, m_path;
};
