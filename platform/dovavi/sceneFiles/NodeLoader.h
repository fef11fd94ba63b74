#pragma once

#include <map>
#include <string>

#include "Node.h"

namespace WUX {

class ZvbSimpleReader;

// Makes the nodes of a class that scene files name, and gives them what only that class knows. Properties
// come when all that every node has is set, in the order of the file; a name that begins with "$" goes to the
// node's own store.
class NodeLoader : public virtual stage::Counted {
public:
    virtual stage::Node* createNode() = 0;                        // pooled; null when it can't be made
    virtual void onAttributes(stage::Node&, bool /*enabled*/) {}  // they are set, apart from this one
    virtual void onFloat(stage::Node&, stage::Node* /*parent*/, const std::string& /*property*/, float,
                         ZvbSimpleReader&) {}
    virtual void onInteger(stage::Node&, stage::Node* /*parent*/, const std::string& /*property*/, int,
                           ZvbSimpleReader&) {}
    virtual void onCheck(stage::Node&, stage::Node* /*parent*/, const std::string& /*property*/, bool,
                         ZvbSimpleReader&) {}
    virtual void onString(stage::Node&, stage::Node* /*parent*/, const std::string& /*property*/,
                          const std::string&, ZvbSimpleReader&) {}
};

// For a class with a `create` of its own.
template <class T>
class LoaderOf : public NodeLoader {
public:
    stage::Node* createNode() override { return T::create(); }
};

// The classes that one scene file may name. Two games may mean different classes by one name, so each has a
// library of its own.
class NodeLoaderLibrary : public virtual stage::Counted {
public:
    void registerLoader(const std::string& className, NodeLoader* loader) { m_loaders[className] = loader; }
    template <class T>
    void registerClass(const std::string& className) {
        m_loaders[className] = stage::make<LoaderOf<T>>();
    }
    NodeLoader* loader(const std::string& className) const {
        const auto found = m_loaders.find(className);
        return found == m_loaders.end() ? nullptr : found->second.get();
    }

private:
    std::map<std::string, stage::Ptr<NodeLoader>> m_loaders;
};

}  // namespace WUX
