/*
 * Builds a complete mail from the composer's fields and writes it to the outbox as a file. The
 * HTML body comes first, then either an attached file or a capture of the page, each part in
 * base64 between boundary lines. Helpers encode what headers can't hold as it is. If a wanted
 * capture fails, no mail is written and the journal says "lost".
 */
#include "MailComposerViewController.h"

#include <algorithm>
#include <cctype>
#include <cstdio>
#include <filesystem>

#include "CMService.h"
#include "Files.h"
#include "GalleryService.h"
#include "Journal.h"
#include "StateFiles.h"
#include "Switches.h"
#include "Utf8.h"

namespace WUX {

namespace {
// In lines of 76 characters, the most that mail allows.
std::string base64(const std::string& bytes) {
    static constexpr char digits[] = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";
    std::string text;
    for (size_t i = 0; i < bytes.size(); i += 3) {
        // Bytes past the end count as 0, which fills up the last group of three.
        const auto byte = [&](size_t at) { return at < bytes.size() ? static_cast<uint8_t>(bytes[at]) : 0u; };
        const unsigned three = byte(i) << 16 | byte(i + 1) << 8 | byte(i + 2);
        // 57 bytes make 19 groups of 4 digits, which is 76 characters. The break comes before the
        // next group, so a text never ends in one.
        if (i > 0 && i % 57 == 0) text += "\r\n";
        // A digit with no byte behind it becomes "=": the single byte "A" gives "QQ==", as digits
        // 2 and 3 lie past its end.
        for (size_t digit = 0; digit < 4; ++digit)
            text += i + digit > bytes.size() ? '=' : digits[three >> (18 - 6 * digit) & 63];
    }
    return text;
}

// A line break inside a header would begin another one.
std::string oneLine(std::string text) {
    // Compared unsigned, or the bytes of letters beyond ASCII could count as negative and be
    // blanked.
    std::replace_if(
        text.begin(), text.end(), [](char c) { return static_cast<uint8_t>(c) < ' '; }, ' ');
    return text;
}

bool isAscii(const std::string& text) {
    return std::ranges::none_of(text, [](char c) { return c & 0x80; });
}

// Headers are ASCII. Other text is encoded in pieces of whole letters, with lines of at most 76 characters.
std::string subjectHeader(const std::string& text) {
    if (isAscii(text)) return text;
    std::string header, piece;
    const auto add = [&] {
        header += (header.empty() ? "" : "\r\n ") + ("=?utf-8?B?" + base64(piece) + "?=");
    };
    for (const char32_t letter : stage::fromUtf8(text)) {
        // Up to 35 bytes plus a letter of at most 4 make 39, or 52 digits; with the 12 characters
        // around them that is 64, and 73 after "Subject: ". Below 57 bytes base64 adds no break of
        // its own.
        if (piece.size() > 35) {
            add();
            piece.clear();
        }
        piece += stage::toUtf8({&letter, 1});
    }
    // The last letters are still waiting in the piece; an empty text never gets here, being ASCII.
    add();
    return header;
}

std::string fileNameHeader(const std::string& name) {
    // In quotes, the rest would end the name or the header.
    const auto plain = [](char c) { return c >= ' ' && c <= '~' && c != '"' && c != '\\'; };
    if (std::ranges::all_of(name, plain)) return "filename=\"" + name + "\"";
    std::string header = "filename*=utf-8''";
    for (const char letter : name) {
        const auto byte = static_cast<uint8_t>(letter);
        char code[4];
        std::snprintf(code, sizeof code, "%%%02X", byte);
        // Anything but ASCII letters and digits is written as its bytes: "ü.png" becomes
        // "%C3%BC%2Epng". The code needs 4 characters with its closing zero.
        header += byte < 0x80 && std::isalnum(byte) ? std::string(1, letter) : code;
    }
    return header;
}

std::string part(const std::string& type, const std::string& name, const std::string& content) {
    // The boundary must be the one named in the header of SendMail(). Base64 has no "-", so no
    // content can be taken for it.
    std::string head = "--mirovel\r\nContent-Type: " + type + "\r\nContent-Transfer-Encoding: base64\r\n";
    if (!name.empty()) head += "Content-Disposition: attachment; " + fileNameHeader(name) + "\r\n";
    return head + "\r\n" + base64(content) + "\r\n";
}

std::string capture(const stage::Rect& part) {  // "" when it fails
    // The picture takes a detour through a file, which is removed after reading; failing to remove
    // it doesn't matter.
    const std::string path = newStateFile("outbox", ".png");
    if (!ScreenshotsService::take(part).save(path)) return "";
    const std::string picture = stage::readFile(path).value_or("");
    std::error_code ignored;
    std::filesystem::remove(path, ignored);
    return picture;
}
}  // namespace

bool MailComposerViewController::Init() { return stage::Switches::get("mail") != "off"; }

std::string MailComposerViewController::getHTMLContents(const std::string& path) {
    return CMService::getFileContent(path);
}

void MailComposerViewController::SendMail() {
    if (!Init()) return stage::log(5, "mail", "no mail can be sent");
    // oneLine() has to run before subjectHeader(), whose own line breaks it would otherwise blank
    // out.
    std::string mail = "To: " + oneLine(recipients) + "\r\nSubject: " + subjectHeader(oneLine(subject)) +
                       "\r\nMIME-Version: 1.0\r\nContent-Type: multipart/mixed; boundary=mirovel\r\n\r\n" +
                       part("text/html; charset=utf-8", "", body);
    bool lacksNothing = true;
    // A file that is found goes before the capture, which is then not taken.
    if (const std::string file = CMService::lookForFile(attachment); !file.empty()) {
        mail += part("application/octet-stream", std::filesystem::path(file).filename(),
                     CMService::getFileContent(file));
    } else if (takeCapture) {
        // A rectangle without width or height stands for the whole window, 100 by 100 percent.
        const bool whole = captureRect.width <= 0 || captureRect.height <= 0;
        const std::string picture = capture(whole ? stage::Rect{0, 0, 100, 100} : captureRect);
        lacksNothing = !picture.empty();
        mail += part("image/png", "page.png", picture);
    }
    const std::string path = newStateFile("outbox", ".eml");
    // The two dashes after the boundary end the last part.
    const bool written = lacksNothing && stage::writeFile(path, mail + "--mirovel--\r\n");
    stage::Journal::add("mail", written ? "send" : "lost", {{"to", recipients}, {"subject", subject}});
}

}  // namespace WUX
