#pragma once

#include <string>

#include "ContentFile.h"
#include "QzScenes.h"

// From files to records. What code adds and changes before the book is played comes after (LoadPasses.h).

// Where the files of a book are: full paths, "" for what there isn't.
struct BookPaths {
    std::string book, pageControl, menu, debugMenu, games;
    static BookPaths find();  // by the names that every book uses
};

// What they say. Where there is no file, or a faulty one, the root has no scenes.
struct BookRoots {
    QzScenes book;  // with its continuation files
    QzScenes pageControl, menu, debugMenu, games;
};

// Loads the packages, then the files. False when the book can't be played: a fault in its own files, which
// authors were told, or no book at all. The others are read only if the book wants the load-time passes.
bool readBook(const BookPaths& paths, BookRoots& roots);

// Whichever file has an activity or a platform dialog, it is one of the book. Activities that the book has
// already are dropped; a dialog replaces the one of its type that was taken before.
void takeActivitiesAndDialogs(QzScenes& book, QzScenes& from);

// Reads a scene that has a file of its own (`importFile`) into the empty record that stands for it in the
// book. The packages are read again for it, and of the functions only theirs and the scene's remain.
// A worker may have parsed its file.
bool readDynamicScene(QzScenes& book, QzScene& scene, std::shared_ptr<const ContentFile> parsed = nullptr);
