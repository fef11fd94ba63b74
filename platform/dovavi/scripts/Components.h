#pragma once

#include <string>
#include <vector>

#include "ForgetInScripts.h"
#include "ValueBags.h"

namespace WUX {

class IBehaviorTarget;

// The faces that a script can ask a behaviour target for: `target:getComponent("IAdsComponent")`.

class IRateUsComponent {
public:
    virtual ~IRateUsComponent() { forgetInScripts(this); }
    virtual bool showRateUs(const std::string& location) = 0;
    virtual void reset() = 0;
    virtual void pause() = 0;
    virtual void resume() = 0;
    virtual void vote(int value) = 0;
};

class IAdsComponent {
public:
    virtual ~IAdsComponent() { forgetInScripts(this); }
    virtual void showBanners() = 0;
    virtual void hideBanners() = 0;
};

class IPlatformDialogComponent {
public:
    virtual ~IPlatformDialogComponent() { forgetInScripts(this); }
    virtual bool loadDialog(const std::string& name) = 0;
    virtual bool unloadDialog(const std::string& name) = 0;  // false when there is no such type
    virtual bool isDialogLoaded(const std::string& name) = 0;
    virtual void unloadAllDialogs() = 0;
};

class ICrashAnalyticsToolComponent {
public:
    virtual ~ICrashAnalyticsToolComponent() { forgetInScripts(this); }
    virtual void addBreadCrumbLua(const std::string& text) = 0;
    virtual void clearAllBreadCrumbs() = 0;
};

class IApplicationComponent {
public:
    virtual ~IApplicationComponent() { forgetInScripts(this); }
    virtual bool activateBackButton() = 0;
    virtual void disableBackButton() = 0;
    virtual void enableBackButton() = 0;
    virtual void showNoStoreConnectionDialog() = 0;
    virtual float getResolutionRatio() = 0;
};

class IXmlEngineComponent {
public:
    virtual ~IXmlEngineComponent() { forgetInScripts(this); }
    virtual void runqzFunction(const std::string& name, const ParamsContainer& params) = 0;
    virtual bool activateActionsGroup(const std::string& name) = 0;
};

class IAnimationComponent {
public:
    virtual ~IAnimationComponent() { forgetInScripts(this); }
    virtual std::vector<std::string>* getTimelines() const = 0;  // new
    virtual void runAnimation(const std::string& name) = 0;
    virtual void runAnimation(const std::string& name, const std::string& closeNotification,
                              bool resetBaseValues, int interactive, bool repeat) = 0;
    virtual void replaceChildSpriteImage(const std::string& child, const std::string& image) = 0;
};

class ISliderComponent {
public:
    virtual ~ISliderComponent() { forgetInScripts(this); }
    virtual void enableAnimation() = 0;
    virtual void disableAnimation() = 0;
    virtual void setAnimationDuration(float seconds) = 0;
    virtual void addItemAt(const std::string& id, int index) = 0;
    virtual void addItemLast(const std::string& id) = 0;
    virtual void addItemFirst(const std::string& id) = 0;
    virtual void removeItemWithID(const std::string& id) = 0;
    virtual void removeItemAt(int index) = 0;
    virtual void removeItemLast() = 0;
    virtual void removeItemFirst() = 0;
    virtual int numberOfItems() = 0;
};

// Colours, places and sizes are percentages; files are resource names.
class IPaintLayerComponent {
public:
    virtual ~IPaintLayerComponent() { forgetInScripts(this); }
    virtual void setMask(const std::string& file) = 0;
    virtual void setBackgroundColor(int r, int g, int b) = 0;
    virtual void setBackgroundImage(const std::string& file) = 0;
    virtual void setImageRectangle(float x1, float y1, float x2, float y2, bool keepProportions) = 0;
    virtual void setImage(const std::string& file) = 0;
    virtual void setTexture(const std::string& file) = 0;
    virtual void resetPainting() = 0;
    virtual void resetAll() = 0;
    virtual void setCustomColor(int r, int g, int b) = 0;
    virtual void setColorByName(const std::string& name) = 0;
    virtual void changeToBrush() = 0;
    virtual void changeToBucket() = 0;
    virtual void setBrushType(const std::string& file, bool stamp) = 0;
    virtual void setBrushSize(const std::string& name) = 0;  // "small", "medium", "large"
    virtual void setColorByTag(int index) = 0;
    virtual void setColorToCustom() = 0;
    virtual void disableFireWorks() = 0;
    virtual void setModeToFireWorks() = 0;
    virtual void setModeToMagicWand() = 0;
    virtual void setModeToEraser() = 0;
    virtual void openColorSelectionModal() = 0;
    virtual void setTrashShowPercentageLocationAndArea(float x, float y, float width, float height) = 0;
    virtual void setColorSelectionModalScaleAndLocation(float scale, float x, float y) = 0;
    virtual void addSticker(const std::string& file) = 0;
    virtual void addSticker(const std::string& file, const std::string& sound) = 0;
    virtual void setIdleAnimationTime(int seconds) = 0;
    virtual void saveToGallery() = 0;
    virtual void savePaintLayerToPng(const std::string& name) = 0;
    virtual void openGallery() = 0;
    virtual void mute(bool muted) = 0;
};

class IDressUpCategory {
public:
    virtual ~IDressUpCategory() { forgetInScripts(this); }
    virtual std::string getName() const = 0;
    virtual std::vector<std::string>* getDependencies() const = 0;       // new
    virtual std::vector<IBehaviorTarget*>* getPlaceHolders() const = 0;  // new, or null
};

class IDressUpController {
public:
    virtual ~IDressUpController() { forgetInScripts(this); }
    virtual std::vector<IDressUpCategory*>* getCategories() const = 0;  // new, by name
    virtual void setItem(const std::string& category, const std::string& item, bool flag) = 0;
};

// The game that a layer hosts.
class IExternalLayerProxy {
public:
    virtual ~IExternalLayerProxy() { forgetInScripts(this); }
    virtual void start(const MapWrapper& params) = 0;
    virtual void sendNotification(const std::string& name, const MapWrapper& params) = 0;
    virtual void setCallback(bool enable, const std::string& targetId, const std::string& behaviorName) = 0;
    virtual void pause() = 0;
    virtual void resume() = 0;
    virtual void reload() = 0;
};

// "Audience" in scripts.
class IAudience {
public:
    virtual ~IAudience() { forgetInScripts(this); }
    virtual int getAudienceType() const = 0;  // 0 = unknown
};

}  // namespace WUX
