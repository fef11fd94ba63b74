/*
 * Keeps one shared table of categories by name, in which a failed lookup gives null, so callers
 * must test what they get.
 */
#include "DressUpModel.h"

#include "qzLog.h"

DressUpModel& DressUpModel::sharedModel() {
    // Never destroyed: its categories would call on scripts that are gone.
    static auto* model = new DressUpModel;
    return *model;
}

void DressUpModel::addCategory(stage::Ptr<DressUpCategory> category) {
    // The category must not be null, since its name is read here. It stays filed under that name,
    // even if its own name should change later.
    const std::string name = category->getName();
    m_categories[name] = std::move(category);
}

stage::Ptr<DressUpCategory> DressUpModel::getCategoryByName(const std::string& name) const {
    const auto found = m_categories.find(name);
    return found == m_categories.end() ? nullptr : found->second;
}

stage::Ptr<DressUpCategory> DressUpModel::expectCategory(const std::string& name) const {
    auto category = getCategoryByName(name);
    if (!category) qzLog(6, "QZ", "Dress up category %s doesn't exist", name.c_str());
    return category;
}

std::vector<stage::Ptr<DressUpCategory>> DressUpModel::getAllCategories() const {
    std::vector<stage::Ptr<DressUpCategory>> all;
    for (const auto& [name, category] : m_categories) all.push_back(category);
    return all;
}
