#include "Analyzer.h"

#include <regex>

#include "GroupBuilder.h"
#include "OpenBook.h"
#include "TestFolders.h"

namespace {

// A book of two pages, and what its author left lying around.
struct Files : OpenBook {
    Files() {
        book.appName.setString("Pond & Co");
        QzLayer& first = addLayer(addScene("home").m_layers, "layer");
        QzLayer& second = addLayer(addScene("pond").m_layers, "layer");
        picture(first, "sky.png", 2048);
        picture(second, "sky.png", 2048);
        group(picture(second, "pictures/duck.jpg", 1024), "onTap");
        picture(second, "missing.png", 0);
        picture(second, "notes.txt", 100);
        write("old.png", 512);
        write("quack.ogg", 256);
        write("script.lua", 99);
    }
    void write(const std::string& name, size_t bytes) const {
        folders.write("content/" + name, std::string(bytes, 'x'));
    }
    QzObject& picture(QzLayer& layer, const std::string& name, size_t bytes) const {
        if (bytes) write(name, bytes);
        QzObject& object = addObject(layer, name);
        object.image.setStringList(name);
        return object;
    }
    const TestFolders folders;
};

// The cells of the tables, a line for each row.
std::string rows(std::string html) {
    html = std::regex_replace(html, std::regex("</td>"), "|");
    html = std::regex_replace(html, std::regex("</(tr|h1|h2)>"), "\n");
    return std::regex_replace(html, std::regex("<[^>]*>"), "");
}

TEST_F(Files, areWeighedSceneByScene) {
    const std::string report = rows(qzServices::Analyzer(book).report());
    for (const char* part :
         {"\n0/home|2.00|0.00|0.00|2.00|2.00|0.00|0.00|2.00|\n"
          "1/pond|1.00|0.00|0.00|1.00|3.00|0.00|0.00|3.00|\n",
          "\nsky.png|2.00|1,|YES|\nTotal image files size:|2.00|",
          "\nsky.png|2.00|0,|YES|\npictures/duck.jpg|1.00|||\nTotal image files size:|3.00|",
          "\nold.png|0.50|\nquack.ogg|0.25|\nTotal unused file size (KB)|0.75|"})
        EXPECT_NE(report.find(part), report.npos) << part << "\n\n" << report;
}

TEST_F(Files, thatAreNeededOtherwiseCountAsUsed) {
    const std::pair<const char*, const char*> texts[]{
        {"packages/p/p.lua",
         "if s / 2 > 1 then show(folder .. '/door' .. n .. '.png') end\n"
         "show(string.format('hop_%02d.png', n)) play((animal or 'frog') .. '.ogg') open('info/pond.html')\n"
         "for bird in pairs({raven = 1}) do play(bird .. '.ogg') end  -- isn't in the pond's page\n"
         "button.image = button.image:gsub('%.png', '_on.png')"},
        {"packages/p/p.xml", "<qzFunction name='croak'><qzFile>sounds/croak.ogg</qzFile></qzFunction>"},
        {"pond.zvbi", "<sprite image='reeds/reed01.png'/>"},
        {"reeds/sheet.plist", "<plist><dict><key>frames</key><dict/></dict></plist>"},
        {"info/pond.html", "<br/><img src='map.png'>"},
        {"fonts/round.fnt",
         "<plist><dict><key>textureFileName</key><string>big round.png</string></dict></plist>"},
        {"de.lproj/pond.xml", "<qzScene qzMailBodyHTML='mail.html'><qzImage>ente.png</qzImage></qzScene>"},
    };
    for (const auto& [name, text] : texts) folders.write(std::string("content/") + name, text);
    for (const char* needed :
         {"doors/door3.png", "hop_01.png", "frog.ogg", "raven.ogg", "doors/bell_on.png", "sounds/croak.ogg",
          "reeds/reed02.png", "reeds/sheet.png", "info/map.png", "fonts/big round.png", "mail_de.html",
          "de.lproj/ente.png", "de.lproj/sky.png", "language/de/lang_icon.png", "platform/misc/black.png",
          "platform/games/puzzle/letters/letter_a.mp3"})
        write(needed, 1);
    for (const char* leftover :
         {"doors/old.png", "he.lproj/old.png", "reeds/sheet2.png", "sounds/map.png", "title.png"})
        write(leftover, 1);
    const std::string report = rows(qzServices::Analyzer(book).report());
    EXPECT_EQ(report.substr(report.find("Unused")),
              "Unused Resources\nName|Size (KB)|\nold.png|0.50|\nquack.ogg|0.25|\ndoors/old.png|0.00|\n"
              "he.lproj/old.png|0.00|\nreeds/sheet2.png|0.00|\nsounds/map.png|0.00|\ntitle.png|0.00|\n"
              "Total unused file size (KB)|0.75|\n");
}

}  // namespace
