#pragma once

#include <map>

#include "DressUpCategories.h"

// The categories that content has added. They and their choices outlast pages, and a reload of the book.
class DressUpModel {
public:
    static DressUpModel& sharedModel();

    void addCategory(stage::Ptr<DressUpCategory> category);  // in the place of one with its name
    void clear() { m_categories.clear(); }

    // Null for an unknown name, which `expectCategory` also logs.
    stage::Ptr<DressUpCategory> getCategoryByName(const std::string& name) const;
    stage::Ptr<DressUpCategory> expectCategory(const std::string& name) const;
    std::vector<stage::Ptr<DressUpCategory>> getAllCategories() const;  // by name

private:
    std::map<std::string, stage::Ptr<DressUpCategory>> m_categories;
};

// The controller "DressUp", and the actions that fill the model.
void registerDressUpControllers();
