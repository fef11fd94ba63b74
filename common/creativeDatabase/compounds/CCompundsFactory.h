#pragma once

#include <functional>
#include <map>

#include "QzScenes.h"
#include "StructFactories.h"

// Where a compound object stands.
struct CompoundPlace {
    QzScenes& book;
    QzScene& scene;
    QzLayer& layer;
};

// Compound objects: content says what something is, "compoundJiggle", and at load time its expander writes
// the action groups, objects and layers that make it so. The player only ever plays plain content. An
// expander is one function, named in the `register…` function of its folder:
//
//     void CQZCompoundsJiggle(QzObjectStructCompound& picture, const CompoundPlace&) { … }
//     …
//     compounds.add("compoundJiggle", CQZCompoundsJiggle);
//
// Pages share layers, and passes run again for scenes that are read later. The record of an object remembers
// where it was expanded, and so does a copy, which has all that the object was given.
class CCompundsFactory {
public:
    template <class Struct>
    using Expand = void (*)(Struct&, const CompoundPlace&);
    using Types = CCreativeStructObjectsFactory::Types;

    static CCompundsFactory& instance();

    template <class Struct>
    void add(Types types, Expand<Struct> expand) {  // for what the object and its layer get: called once
        add(types, false, expand);
    }
    template <class Struct>
    void addForEachScene(Types types, Expand<Struct> expand) {  // for what its scene gets
        add(types, true, expand);
    }

    void expandAllCompounds(QzScenes& book) const;
    // Those of a scene that was read later; dialogs of the book may have something for it, too.
    void expandCompounds(QzScenes& book, QzScene& scene) const;
    // Those of a layer whose objects come from a file that a child saved; not of the layers on top of it.
    void expandCompoundsInLayer(QzScenes& book, QzScene& scene, QzLayer& layer) const;

private:
    struct Expander {
        bool forEachScene;
        std::function<void(QzObject&, const CompoundPlace&)> expand;
    };
    template <class Struct>
    void add(Types types, bool forEachScene, Expand<Struct> expand) {
        forEachWord(types.names, [&](std::string_view name) {
            m_expanders.emplace(
                CObjectsTypeEnumData.resolve(name),
                Expander{forEachScene, [expand](QzObject& object, const CompoundPlace& place) {
                             if (auto* compound = dynamic_cast<Struct*>(&object)) expand(*compound, place);
                         }});
        });
    }
    void expandObject(QzObject& object, const CompoundPlace& place) const;
    void expandWithLayersOnTop(QzScenes& book, QzScene& scene, QzLayer& layer) const;

    std::multimap<int, Expander> m_expanders;
};
