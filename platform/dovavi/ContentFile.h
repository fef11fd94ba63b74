#pragma once

#include <memory>
#include <string>

class TiXmlDocument;

// One XML file of content, which is UTF-8, parsed. Any thread may make one.
class ContentFile {
public:
    static constexpr int maxDepth = 64;  // of elements in elements: the parser calls itself for each

    explicit ContentFile(const std::string& path);
    ContentFile(const std::string& path, std::string text);  // as if that stood in the file
    ~ContentFile();

    const TiXmlDocument& document() const { return *m_document; }  // knows its path
    // What is wrong with the file, and in which line; "" for nothing.
    const std::string& fault() const { return m_fault; }
    int line() const { return m_line; }
    bool empty() const { return m_empty; }  // which is a fault, too

private:
    void parse(std::string text);

    std::unique_ptr<TiXmlDocument> m_document;
    std::string m_fault;
    int m_line = 1;
    bool m_empty = false;
};
