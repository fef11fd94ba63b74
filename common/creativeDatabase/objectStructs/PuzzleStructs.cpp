/*
 * Finds the pieces of a category, gathers files that the members alone don't name, and fills the
 * jigsaw's mask list. That list is built with the player's masks in front and notes how many they
 * are. Writing later starts behind them, so only the masks from content reach the XML.
 */
#include "PuzzleStructs.h"

#include "Numbers.h"
#include "Ranges.h"
#include "XmlText.h"

namespace {
// An item without attributes belongs to no category; one that has others but no category belongs to 0.
bool isOfCategory(const CBaseStringList& list, size_t item, int category) {
    // Zero stays when the attribute gives no number, hence category 0 for such items.
    int own = 0;
    stage::leadingNumber(list.getAttribute(item, "category"), own);
    return own == category && !list.getParamAttribute(item).empty();
}
}  // namespace

std::vector<std::string> QzObjectStructPlacementPuzzle::getObjectIdsByCategoryIndex(int category) const {
    // Objects come before groups and the first match ends the search, so later items of the same
    // category add nothing.
    for (const CBaseStringList* list : {&objectsIdList, &groupOfObjectsIdList})
        for (size_t item = 0; item < list->getStringListSize(); ++item)
            if (isOfCategory(*list, item, category))
                return qzUtils::getVectorFromRange(list->getStringSafely(item));
    return {};
}

void QzObjectStructPlacementPuzzle::AddResourcesToList(FileList& files) const {
    Declared::AddResourcesToList(files);
    // This list isn't flagged File, so its sounds are added by hand.
    for (size_t item = 0; item < groupOfObjectsIdList.getStringListSize(); ++item)
        files.addAgain(groupOfObjectsIdList.getAttribute(item, "touchSound"));
    if (m_pCategoriesDeck) m_pCategoriesDeck->AddResourcesToList(files);
}

std::string QzObjectStructVocabulary::closeButtonImage() const {
    return closeButton.getStringListSize() ? closeButton.getStringSafely(0)
                                           : "platform/games/puzzle/puzzleClose.png";
}

void QzObjectStructVocabulary::AddResourcesToList(FileList& files) const {
    Declared::AddResourcesToList(files);
    // The built-in picture stands in no member, so the call above can't find it.
    files.add(closeButtonImage());
}

CMaskList::CMaskList(CStrMemberContainer& record, const char* key, const MemberClass& type, MemberFlags flags)
    : CBaseStringList(record, key, type, flags, valueType<CMaskList>) {
    constexpr struct {
        const char* name;
        int pieces;
    } grids[] = {{"2_2", 4}, {"3_2", 6}, {"3_3", 9}, {"4_3", 12}};
    const auto add = [this](const char* grid, const std::string& mask) {
        setStringList(std::string("platform/games/jigsaw/masks/Puzzle_") + grid + "/" + mask + ".png");
    };
    for (const char* whole : {"full", "full_TN"})
        for (const auto& grid : grids) add(grid.name, whole);
    // Piece 5 exists in 3_2, 3_3 and 4_3, but not in 2_2, which ends at 4.
    for (int piece = 1; piece <= 12; ++piece)
        for (const auto& grid : grids)
            if (piece <= grid.pieces) add(grid.name, std::to_string(piece));
    // Taken before content adds its own: 8 whole masks and 4 + 6 + 9 + 12 pieces make 39.
    m_builtIn = getStringListSize();
}

void CMaskList::AddMembersToXml(const MemberRow& row, TiXmlElement& parent) const {
    for (size_t i = m_builtIn; i < getStringListSize(); ++i)
        addElement(parent, row.key, asWritten(i), getParamAttribute(i));
}
