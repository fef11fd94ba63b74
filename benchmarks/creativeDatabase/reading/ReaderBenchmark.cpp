/*
 * Compares reading a large book into records with merely parsing the same text by TinyXML. The
 * text is made once, and each round then does both jobs one after the other and adds their times
 * to separate sums.
 */
#include <benchmark/benchmark.h>
#include <tinyxml.h>

#include <chrono>

#include "CxmlTransformator.h"
#include "QzScenes.h"
#include "Registrations.h"

namespace {

// 7 MB, 20,000 objects.
std::string largeBook() {
    std::string text = "<qzScenes>\n";
    for (int scene = 0; scene < 100; ++scene) {
        text += "  <qzScene qzName=\"page " + std::to_string(scene) + "\">\n    <qzLayer qzName=\"all\">\n";
        for (int object = 0; object < 200; ++object)
            text += R"(      <qzObject qzType="regularSprite" qzId="o)" +
                    std::to_string(scene * 200 + object) +
                    R"(">
        <qzImage>pictures/balloons/red.png</qzImage>
        <qzBasePosition x="50" y="20.5"/>
        <qzActionsGroup qzTrigger="onTouchesBegan">
          <qzAction qzType="moveToPoint">
            <qzActionDuration>0.5</qzActionDuration>
          </qzAction>
        </qzActionsGroup>
      </qzObject>
)";
        text += "    </qzLayer>\n  </qzScene>\n";
    }
    return text + "</qzScenes>\n";
}

// How long reading takes, beside what the parser alone needs for the same text.
void ReadLargeBook(benchmark::State& state) {
    using Clock = std::chrono::steady_clock;
    registerEverything();
    const std::string text = largeBook();
    Clock::duration parsing{}, loading{};
    for (auto _ : state) {
        const auto start = Clock::now();
        {
            // The inner braces end the document's life before the clock is read, so deleting it
            // counts as parsing. Book and reader are treated the same way below.
            TiXmlDocument document;
            document.Parse(text.c_str());
        }
        const auto parsed = Clock::now();
        {
            QzScenes book;
            CxmlTransformator reader;
            // The file is added under the same path by which readXml asks for it.
            reader.add(std::make_unique<ContentFile>("/book.xml", text));
            if (!reader.readXml("/book.xml", book)) state.SkipWithError("the book is faulty");
        }
        loading += Clock::now() - parsed;
        parsing += parsed - start;
    }
    state.counters["MB"] = double(text.size()) / 1e6;
    // With 100 ms for parsing and 150 ms for loading this shows 1.5. The time that the library
    // itself reports contains both.
    state.counters["loading/parsing"] = double(loading.count()) / double(parsing.count());
}
BENCHMARK(ReadLargeBook)->Unit(benchmark::kMillisecond)->MinTime(3);

}  // namespace
