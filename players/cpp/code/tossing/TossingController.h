#pragma once

// The controller "Tossing", which a page must also name so. Its "qzParams" is a property list of items. The
// page has a hidden "tossableObject" with the id of each, and each of these sends "activate". From then on
// the controller shows one copy at a time; "nextItem" and "prevItem" choose of which. Hits count into the
// scores "gameScore" and "hungerLevel". An item lasts for three tosses and is shown faded afterwards.
void registerTossingControllers();

// What runs on from page to page, as long as the program does.
struct TossingHistory {
    bool nextItemSpent = true;    // every second item that is read has no tosses
    int tossedObjectCounter = 1;  // numbers the copies

    static TossingHistory& instance();
};
