/*
 * Maps the elements of a book to the members of the root that hold their records. Each table row
 * combines an element name, the handling of a list or a pointer, and a function that finds the
 * member in a given book, so that the reader can add records without knowing their classes.
 */
#include "BookParts.h"

#include "BoardStructs.h"
#include "DialogStructs.h"
#include "PanelStructs.h"
#include "QzPlatformDialog.h"
#include "ReminderStructs.h"
#include "SliderStructs.h"

namespace {
template <auto part>
constexpr BookPart bookPart(const char* element) {
    using Part = std::remove_cvref_t<decltype(std::declval<QzScenes&>().*part)>;
    // A member type with a value_type is handled as a list, any other as a single pointer.
    constexpr const PartType* type = [] {
        if constexpr (requires { typename Part::value_type; })
            return &listPart<Part>;
        else
            return &pointerPart<Part>;
    }();
    return {element, type, [](const QzScenes& book) -> const void* { return &(book.*part); }};
}

constexpr BookPart parts[]{
    bookPart<&QzScenes::m_activities>("qzActivity"),
    bookPart<&QzScenes::m_platformDialogs>("qzPlatformDialog"),
    bookPart<&QzScenes::m_wakeUpNotifications>("qzWakeUpNotification"),
    bookPart<&QzScenes::m_achievementsDialogs>("qzAchievementsDialog"),
    bookPart<&QzScenes::m_pStarsDialog>("qzStarsDialog"),
    bookPart<&QzScenes::m_pHealthCompound>("qzHealthCompound"),
    bookPart<&QzScenes::m_pMuteHelpPage>("qzMuteHelpPage"),
};
}  // namespace

std::span<const BookPart> BookPart::all() { return parts; }

// The element must be one of the table, because the search result is dereferenced directly.
const BookPart& BookPart::find(const std::string& element) {
    return *std::find_if(std::begin(parts), std::end(parts),
                         [&](const BookPart& part) { return part.element == element; });
}
