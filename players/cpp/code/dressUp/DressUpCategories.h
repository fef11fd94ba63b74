#pragma once

#include <string>
#include <vector>

#include "Components.h"
#include "ControllerStructs.h"
#include "Counted.h"
#include "QzObject.h"

// What a category asks of the controller of the open page.
class DressUpProvider : public virtual stage::Counted {
public:
    virtual std::vector<QzObject*> getObjectsByCategoryName(const std::string& name) const = 0;
    virtual bool shouldUseSetItemAnimation() const = 0;
    virtual std::string getTailParticle() const = 0;
};

// Items of which a child picks one: hats, colours of a shirt, rooms, whole outfits. They count from 0, and
// `IImageReplacer::hidden` is none. A category outlives pages; it acts on the objects that have registered
// with its provider.
class DressUpCategory : public virtual stage::Counted, public WUX::IDressUpCategory {
public:
    enum class Outcome { selected, unselected, refused };

    // By "qzCategoryType"; null for an unknown one.
    static stage::Ptr<DressUpCategory> create(const QzActionStructAddDressUpCategory& data);
    explicit DressUpCategory(const QzActionStructAddDressUpCategory& data);

    virtual void init() {}
    // The child's choice, which may take off what is worn. A copy may fly from `source`.
    virtual Outcome setItem(const QzObject* source, int item);
    virtual void changeItem(int /*item*/, bool /*withParticles*/) {}
    virtual void setDefaultItem(int item);
    virtual void reset() { changeItem(m_defaultItem, false); }
    virtual void hide() {}
    virtual bool isEqual(int /*item*/) const { return false; }  // to the one that is worn
    // Whether the object may register. Not every refusal has a reason.
    virtual bool prepareObject(QzObject&, std::string& /*error*/) { return false; }
    virtual int getCategoryGroupIndex() const { return -1; }

    void hideDependencies() const;
    void setDressUpProvider(DressUpProvider* provider) { m_provider = provider; }

    std::string getName() const override { return m_name; }
    std::vector<std::string>* getDependencies() const override { return new std::vector(m_dependencies); }
    std::vector<WUX::IBehaviorTarget*>* getPlaceHolders() const override;

protected:
    std::vector<QzObject*> getObjects() const;

    const std::string m_name, m_particlesFile;
    const bool m_canHide;
    const std::vector<std::string> m_dependencies;  // that are hidden when an item of this one is selected
    stage::Weak<DressUpProvider> m_provider;
    int m_defaultItem = 0;
};

// An item sets several other categories at once. Chosen again, it hides them.
class DressUpPresetCategory : public DressUpCategory {
public:
    using DressUpCategory::DressUpCategory;
    void addPresetItem(const CBaseStringList& list);
    Outcome setItem(const QzObject* source, int item) override;

private:
    struct Preset {
        std::string category;
        int item;
    };
    std::vector<std::vector<Preset>> m_presetItems;
};
