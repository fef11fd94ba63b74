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
    write("de.lproj/sky.png", 1);
    write("language/de/lang_icon.png", 1);
    write("platform/misc/black.png", 1);
    write("platform/games/puzzle/letters/letter_a.mp3", 1);
    folders.write("content/packages/p/p.lua",
                  "show('door' .. 3 .. '.png') play('" + std::string("frog.zvbi')"));
    write("doors/door3.png", 1);
    folders.write("content/frog.zvbi", "<sprite image='frogs/hop.png'/>");
    write("frogs/hop.png", 1);
    group(picture(*book.m_scenes[0]->m_layers[0], "sky.png", 0), "onTap")
        .saved()
        .when("return paint('pictures/stamp.png') or paint('hats/' .. (colour or 'red') .. '.png')");
    write("pictures/stamp.png", 1);
    write("hats/red.png", 1);
    folders.write("content/de.lproj/pond.xml",
                  "<qzScene qzMailBodyHTML='mail.html'><qzImage>ente.png</qzImage></qzScene>");
    write("ente.png", 1);
    write("mail_de.html", 1);

    write("stamp.png", 1);  // its copy in another folder
    write("he.lproj/old.png", 1);
    folders.write("content/orphan.zvbi", "<sprite image='orphan.png'/>");
    write("orphan.png", 1);
    const std::string report = rows(qzServices::Analyzer(book).report());
    EXPECT_EQ(report.substr(report.find("Unused")),
              "Unused Resources\nName|Size (KB)|\nold.png|0.50|\nquack.ogg|0.25|\nhe.lproj/old.png|0.00|\n"
              "orphan.png|0.00|\nstamp.png|0.00|\nTotal unused file size (KB)|0.75|\n");
}

}  // namespace
