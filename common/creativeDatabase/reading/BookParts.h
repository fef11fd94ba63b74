#pragma once

#include <string>

#include "QzScenes.h"

// Records that belong to the whole book: element by element, which list or pointer of the root holds them.
// Their classes are unknown where the root is declared.
struct BookPart {
    const char* element;
    const PartType* type;
    const void* (*in)(const QzScenes&);

    CStrMemberContainer& addTo(QzScenes& book) const { return type->add(const_cast<void*>(in(book))); }
    auto recordsIn(const QzScenes& book) const { return type->records(in(book)); }

    static std::span<const BookPart> all();
    static const BookPart& find(const std::string& element);
};
