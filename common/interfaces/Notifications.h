#pragma once

// The notifications that several files share, by name. Content knows them by number, so a number keeps its
// meaning. What only one file or game uses has its name there. These numbers are taken:
//
//     1 to 900       reach one layer or one object, see INotificationExecutor; the player uses 851 to 856
//     910 to 918     reading aloud, as are 2000 to 2051
//     991 to 1026    finding, stories
//     2043 to 2121   puzzles and dressing up, most of them in GameNotifications.cpp
//     2500 to 2618   decks, finding, counting, memory
//     2623 to 2771   instruments, games menu, recording, colouring, stars, dialogs
//     2800 to 2951   the kitchen, stamps, jigsaw, the other menus
//     from 2950      the items of dressing up, 50 for each category
//     from 99920     the words that are read aloud
//
// Free are 2130 to 2499. A word does as well, as "showDesigner".
namespace Notification {

// --- Reading aloud
inline constexpr const char *readOrStop = "2011", *readAgain = "2014", *readingEnded = "2016";
inline constexpr const char *wordIsOver = "912", *stopReading = "913";
inline constexpr const char *turnPageSoon = "2050", *turnPageLater = "2051";  // in automatic reading
inline constexpr const char* bookEnds = "2035";
inline constexpr int firstWord = 99920;  // calls it; the second has the next number, and so on

// --- Its panel
inline constexpr const char *panelSlidesOut = "918", *panelMakesRoom = "2019";  // for a dialog
inline constexpr const char *panelIsBack = "2015", *panelButtonCloses = "2017";

// --- Recording
inline constexpr const char *recorderStopped = "851", *recordingTimeIsOver = "2742";

// --- Games
inline constexpr const char *findOrStop = "2508", *findingIsChosen = "2513", *startCounting = "2514",
                            *startMemory = "2519", *startColouring = "2745", *startJigsaw = "2916";
inline constexpr const char *hideRecordButtons = "2743", *showRecordButtons = "2744";
inline constexpr const char *gamesMenuClosed = "2726", *gameEnded = "2731";
inline constexpr const char *deckMoved = "2918", *removeStamps = "2850";

// --- Dialogs
inline constexpr const char *closeSelection = "2771", *selectionToggled = "2917";  // opened or closed
inline constexpr const char* moreAppsAvailable = "2951";

}  // namespace Notification
