/*
 * Turns XML text into a TinyXML document, but lets the parser see only what passed the checks
 * before it. Unless the file can't be read, both constructors end in parse, which unifies line
 * ends, then refuses UTF-16, broken UTF-8 and too deep nesting, in that order. The outcome lies in
 * m_fault, m_line and m_empty; after a refusal the document holds nothing parsed, so ask for the
 * fault first.
 */
#include "ContentFile.h"

#include <strings.h>
#include <tinyxml.h>

#include <algorithm>
#include <cctype>
#include <sstream>
#include <string_view>

#include "Files.h"
#include "Utf8.h"

namespace {

// Where elements are nested too deeply for the parser, in its own reading of broken text; npos = nowhere.
size_t tooDeep(std::string_view text) {
    int depth = 0;
    size_t at = 0;
    const auto after = [&](std::string_view end) {
        const size_t found = text.find(end, at);
        return found == text.npos ? found : found + end.size();
    };
    while ((at = text.find('<', at)) != text.npos) {
        const std::string_view tag = text.substr(at);
        const unsigned char first = tag.size() > 1 ? tag[1] : ' ';
        if (tag.starts_with("<!--")) {
            at = after("-->");
        } else if (tag.starts_with("<![CDATA[")) {
            at = after("]]>");
        } else if (first == '/') {
            // Stays at 0 for stray end tags: two of them would otherwise let two more levels pass
            // later on.
            depth = std::max(depth - 1, 0);
            at = after(">");
        } else if (std::isalpha(first) || first == '_' || first >= 127) {
            // The 65th open element is reported by the place of its '<'. One that closes itself
            // counts here, too, and is taken back below.
            if (++depth > ContentFile::maxDepth) return at;
            for (char quote = 0; ++at < text.size() && (quote || text[at] != '>');) {
                if (quote ? text[at] == quote : text[at] == '"' || text[at] == '\'')
                    quote = quote ? 0 : text[at];
            }
            if (at < text.size() && text[at - 1] == '/') --depth;
        } else {
            at = after(">");
        }
        if (at == text.npos) break;
    }
    return text.npos;
}

// A comment that has no end; npos = none.
size_t openComment(std::string_view text) {
    size_t at = 0;
    while ((at = text.find("<!--", at)) != text.npos) {
        const size_t end = text.find("-->", at);
        if (end == text.npos) return at;
        at = end;
    }
    return at;
}

std::string lineOf(const std::string& text, int number) {
    std::istringstream lines(text);
    std::string line;
    while (number-- > 0) std::getline(lines, line);
    return line;
}

bool isUtf16(std::string_view text) {
    // The length 2 must be given: read as a plain C string, the last pattern would end at its zero
    // byte, be empty and match every text.
    return text.starts_with("\xFF\xFE") || text.starts_with("\xFE\xFF") ||
           text.starts_with(std::string_view("<\0", 2)) || text.starts_with(std::string_view("\0<", 2));
}

// The first byte that is no UTF-8; npos = none. What stands in comments harms nobody.
size_t notUtf8(std::string_view text) {
    // A broken byte inside a comment moves the start to that comment's end, and the search goes on
    // from there; places found are relative to that start. Without an end it moves to the end of
    // the text, since substr throws beyond it.
    for (size_t from = 0, at; (at = stage::brokenUtf8(text.substr(from))) != text.npos;) {
        const std::string_view before = text.substr(from, at);
        const size_t comment = before.rfind("<!--");
        if (comment == text.npos || before.find("-->", comment) != text.npos) return from + at;
        from = std::min(text.find("-->", from + at), text.size());
    }
    return text.npos;
}

// As the declaration names it.
std::string encodingOf(const std::string& text) {
    const std::string declaration = text.starts_with("<?xml") ? text.substr(0, text.find("?>")) : "";
    TiXmlDeclaration read;
    if (!declaration.empty()) read.Parse((declaration + "?>").c_str(), nullptr, TIXML_ENCODING_LEGACY);
    // A text that declares UTF-8 and yet breaks it gets the general wording, as its own claim
    // would make the message absurd.
    const bool isOther = *read.Encoding() && strcasecmp(read.Encoding(), "utf-8") != 0;
    return isOther ? read.Encoding() : "another encoding";
}

// As the parser's own reading of files does it.
void useUnixLines(std::string& text) {
    // Works in place, as the end never overtakes i: "a\r\nb\rc" becomes "a\nb\nc".
    size_t end = 0;
    for (size_t i = 0; i < text.size(); ++i)
        if (text[i] != '\r')
            text[end++] = text[i];
        else if (i + 1 == text.size() || text[i + 1] != '\n')
            text[end++] = '\n';
    text.resize(end);
}

}  // namespace

ContentFile::ContentFile(const std::string& path) : m_document(std::make_unique<TiXmlDocument>(path)) {
    if (auto text = stage::readFile(path))
        parse(std::move(*text));
    else
        m_fault = "Failed to open file";
}

ContentFile::ContentFile(const std::string& path, std::string text)
    : m_document(std::make_unique<TiXmlDocument>(path)) {
    parse(std::move(text));
}

// Defined here because the header only declares TiXmlDocument, and unique_ptr needs the whole type
// to delete it.
ContentFile::~ContentFile() = default;

void ContentFile::parse(std::string text) {
    // Comes first, so that lines are counted in the same text that is parsed.
    if (text.find('\r') != text.npos) useUnixLines(text);
    const auto lineAt = [&](size_t place) {
        return 1 + int(std::count(text.begin(), text.begin() + ptrdiff_t(place), '\n'));
    };
    const auto refuse = [&](size_t place, const std::string& fault) {
        m_fault = fault;
        m_line = lineAt(place);
    };
    if (isUtf16(text)) {
        refuse(0, "The file is written in UTF-16: save it as UTF-8");
    } else if (const size_t byte = notUtf8(text); byte != text.npos) {
        refuse(byte, "The file is written in " + encodingOf(text) + ": save it as UTF-8");
    } else if (const size_t place = tooDeep(text); place != text.npos) {
        refuse(place, "more than " + std::to_string(maxDepth) + " elements inside each other");
    } else if (m_document->Parse(text.c_str(), nullptr, TIXML_ENCODING_UTF8); m_document->Error()) {
        m_fault = m_document->ErrorDesc();
        const size_t comment = openComment(text);
        // An open comment swallows all that follows, so the line where it begins is named instead
        // of the parser's. Rows below 1 become 1, as lineOf counts from there.
        m_line = comment == text.npos ? std::max(m_document->ErrorRow(), 1) : lineAt(comment);
        m_empty = m_document->ErrorId() == TiXmlBase::TIXML_ERROR_DOCUMENT_EMPTY;
        if (!m_empty) m_fault += "\n" + lineOf(text, m_line);
    }
}
