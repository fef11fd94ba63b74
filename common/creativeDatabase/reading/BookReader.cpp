#include "BookReader.h"

#include "CMService.h"

BookPaths BookPaths::find() {
    const auto path = WUX::CMService::lookForFile;
    return {path("Mirovel.xml"), path("MirovelPageControl.xml"), path("MirovelMenu.xml"),
            path("MirovelDebugMenu.xml"), path("MirovelGames.xml")};
}

bool readBook(const BookPaths&, BookRoots&) { return false; }

bool readDynamicScene(QzScene&) { return false; }
