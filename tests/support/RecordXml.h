/*
 * Carries records between XML text and memory for tests. fill() wraps loose elements in a root of
 * its own, fillFrom() reads them into the record and calls itself for nested parts, and written()
 * prints a record back without the root.
 */
#pragma once

#include <tinyxml.h>

#include "CStrMemberContainer.h"

// Fills a record as the content reader does: child elements by name; the first error ends it and is answered.
inline std::string fillFrom(CStrMemberContainer& record, const TiXmlElement& element) {
    std::string error;
    for (const TiXmlElement* child = element.FirstChildElement(); child && error.empty();
         child = child->NextSiblingElement()) {
        if (const PartRow* part = record.recordClass().findPart(child->Value())) {
            // An inner part keeps its content one element deeper; if that element is missing, no
            // part is added.
            const TiXmlElement* content = part->inner ? child->FirstChildElement() : child;
            if (content) error = fillFrom(part->addTo(record), *content);
            continue;
        }
        Attributes attributes;
        for (const TiXmlAttribute* a = child->FirstAttribute(); a; a = a->Next())
            attributes.add(a->Name(), a->Value());
        // An element without text answers null here and is stored as an empty string.
        const char* text = child->GetText();
        record.putVal(child->Value(), text ? text : "", element.Value(), error, attributes);
    }
    return error;
}

inline std::string fill(CStrMemberContainer& record, const std::string& xml) {
    TiXmlDocument document;
    document.Parse(("<qzSample>" + xml + "</qzSample>").c_str());
    return fillFrom(record, *document.RootElement());
}

// What the record writes, without the element around it.
inline std::string written(const CStrMemberContainer& record) {
    TiXmlElement element("qzSample");
    record.AddMembersToXml(element);
    TiXmlPrinter printer;
    printer.SetStreamPrinting();
    element.Accept(&printer);
    const std::string text = printer.Str();
    // Cuts off "<qzSample>" with 10 characters in front and "</qzSample>" with 11 behind. A record
    // that writes nothing gives the short form of the tag and has no end to cut.
    return text == "<qzSample />" ? "" : text.substr(10, text.size() - 21);
}
