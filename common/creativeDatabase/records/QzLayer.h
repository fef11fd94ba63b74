#pragma once

#include <functional>

#include "Fonts.h"
#include "ILayerObserver.h"
#include "QzObject.h"
#include "TextureCacheManager.h"

class PhysicalObject;

inline constexpr MemberClass CSceneUsesWord{
    "Used for flying objects (posible values are \"NO\" and \"YesPhysicsOn\")"};
inline constexpr MemberClass CLanguageName{"language full name"};
inline constexpr MemberClass CFontTypeEnum{"The font type", CFontTypeEnumData};
inline constexpr MemberClass CWorldTopLeftX{"The world top left X of the world area", 0, 100};
inline constexpr MemberClass CWorldTopLeftY{"The world top left Y of the world area", 0, 100};
inline constexpr MemberClass CWorldTopRightX{"The world top right X of the world area", 0, 100};
inline constexpr MemberClass CWorldTopRightY{"The world top right Y of the world area", 0, 100};
inline constexpr MemberClass CWorldBottomLeftX{"The world bottom left X of the world area", 0, 100};
inline constexpr MemberClass CWorldBottomLeftY{"The world bottom left Y of the world area", 0, 100};
inline constexpr MemberClass CWorldBottomRightX{"The world bottom right X of the world area", 0, 100};
inline constexpr MemberClass CWorldBottomRightY{"The world bottom right Y of the world area", 0, 100};
inline constexpr MemberClass CFontSize{"The font size", 0};
inline constexpr MemberClass CRedHighlight{
    "The red color percentage for the readalon highlight (0 is without blue color, 100 is with full blue "
    "color)",
    0, 100};
inline constexpr MemberClass CGreenHighlight{
    "The green color percentage for the readalon highlight (0 is without blue color, 100 is with full blue "
    "color)",
    0, 100};
inline constexpr MemberClass CBlueHighlight{
    "The blue color percentage for the readalon highlight (0 is without blue color, 100 is with full blue "
    "color)",
    0, 100};
inline constexpr MemberClass CLoadAtInit{"define if the object will be loaded automaticly at start"};
inline constexpr MemberClass CSaveLayerState{"define if we save object's scale, position and rotation"};
inline constexpr MemberClass CRespondToZoomActions{
    "define if the layer is affected by the zoom to object action"};
inline constexpr MemberClass CGesturesKillingZoneX{"gesture killing area origin x", 0};
inline constexpr MemberClass CGesturesKillingZoneY{"gesture killing area origin y", 0};
inline constexpr MemberClass CGesturesKillingZoneWidth{"gesture killing area width", 0};
inline constexpr MemberClass CGesturesKillingZoneHeight{"gesture killing area height", 0};
inline constexpr MemberClass CEnableScrollPan{
    "Determine if to scroll the view according to the pan movement and velocity"};
inline constexpr MemberClass CBoundingBox{
    "The bounding box of the pan gesture (basePosX, basePosY, width, height), usually same as the background "
    "defintion"};
inline constexpr MemberClass CGravityX{"The gravity on x exis."};
inline constexpr MemberClass CGravityY{"The gravity on y exis."};
inline constexpr MemberClass CUseGlobalGestureRecodnizer{
    "define whether we should use uniqe gesture recodnizer for each layer or not"};
inline constexpr MemberClass CLayerGravity{"The gravity of the layer's simple physical world"};
inline constexpr MemberClass CScreenWidthMeters{"How many meters wide the screen is in that world"};
inline constexpr MemberClass CFloorPosition{"The height of that world's floor, in percent of the screen"};

enum eLayerType {
    eLayerTypeRegular,
    eLayerTypeDialog,
    eLayerTypeExternal,  // a game that is written in code
};

// Layers stand in several scenes when a book shows them on many pages, like the page control. They live as
// long as one of these scenes.
using Layers = OwnedRecords<QzLayer, std::shared_ptr<QzLayer>>;

// What a layer has only while it is on screen, and who watches it.
struct LayerOnPage {
    int m_tag = -1;  // of its engine node; −1 while there is none
    stage::Weak<stage::Node> m_pEngineNode;
    std::vector<stage::Weak<ILayerObserver>> m_observers;
    std::vector<soundItem> m_soundsOfRemoved;  // their objects are gone; they end with the layer
};

// One plane of a page: objects in the order in which they are drawn, and layers on top of it. What it says
// about fonts and colours counts for objects that say nothing themselves.
class QzLayer : public Declared<QzLayer>,
                public BehaviorTarget,
                public WUX::ICacheable,
                public NotCopied<LayerOnPage> {
public:
    CBaseString name{*this, "qzName", CLayerName, "Name not defined"};
    CBaseString sceneUsesWord{*this, "qzSceneUsesWord", CSceneUsesWord, "NO"};
    CBaseString layerLanguage{*this, "qzLayerLanguage", CLanguageName, "none"};
    CBaseEnum fontType{*this, "qzFontType", CFontTypeEnum, valueOf(CFontTypeEnumData, "TimesNewRomanPSMT")};
    CBaseFloat worldTopLeftX{*this, "qzWorldTopLeftX", CWorldTopLeftX};
    CBaseFloat worldTopLeftY{*this, "qzWorldTopLeftY", CWorldTopLeftY, 100};
    CBaseFloat worldTopRightX{*this, "qzWorldTopRightX", CWorldTopRightX, 100};
    CBaseFloat worldTopRightY{*this, "qzWorldTopRightY", CWorldTopRightY, 100};
    CBaseFloat worldBottomLeftX{*this, "qzWorldBottomLeftX", CWorldBottomLeftX};
    CBaseFloat worldBottomLeftY{*this, "qzWorldBottomLeftY", CWorldBottomLeftY};
    CBaseFloat worldBottomRightX{*this, "qzWorldBottomRightX", CWorldBottomRightX, 100};
    CBaseFloat worldBottomRightY{*this, "qzWorldBottomRightY", CWorldBottomRightY};
    CBaseFloat fontSize{*this, "qzFontSize", CFontSize, 40};
    CBaseFloat scale{*this, "qzScale", CScale, 1};
    CBaseInt redPercentage{*this, "qzRedPercentage", CRedPercentage};
    CBaseInt greenPercentage{*this, "qzGreenPercentage", CGreenPercentage};
    CBaseInt bluePercentage{*this, "qzBluePercentage", CBluePercentage};
    CBaseInt redHighlight{*this, "qzRedHighlight", CRedHighlight};
    CBaseInt greenHighlight{*this, "qzGreenHighlight", CGreenHighlight};
    CBaseInt blueHighlight{*this, "qzBlueHighlight", CBlueHighlight};
    CBaseBool loadAtInit{*this, "qzLoadAtInit", CLoadAtInit, true};
    CBaseBool saveLayerDisplaySettings{*this, "qzSaveLayerDisplaySettings", CSaveLayerState};
    CBaseBool respondToZoomActions{*this, "qzRespondToZoomActions", CRespondToZoomActions};
    CBaseXYPos basePosition{*this, "qzBasePosition", CBasePosition};
    CBaseBool listenToPanGesture{*this, "qzListenToPanGesture", CListenToPanGesture};
    CBaseBool listenToTapGesture{*this, "qzListenToTapGesture", CListenToTapGesture};
    CBaseBool listenToRotateGesture{*this, "qzListenToRotateGesture", CListenToRotateGesture};
    CBaseBool listenToPinchGesture{*this, "qzListenToPinchGesture", CListenToPinchGesture};
    CBaseString tapGestureNotificationId{*this, "qzTapGestureNotificationId", CTapGestureNotificationId};
    CBaseFloat gesturesActiveAreaX{*this, "qzGesturesActiveAreaX", CGesturesActiveAreaX};
    CBaseFloat gesturesActiveAreaY{*this, "qzGesturesActiveAreaY", CGesturesActiveAreaY};
    CBaseFloat gesturesActiveAreaWidth{*this, "qzGesturesActiveAreaWidth", CGesturesActiveAreaWidth, 100};
    CBaseFloat gesturesActiveAreaHeight{*this, "qzGesturesActiveAreaHeight", CGesturesActiveAreaHeight, 100};
    CBaseFloat gesturesKillingZoneX{*this, "qzGesturesKillingZoneX", CGesturesKillingZoneX};
    CBaseFloat gesturesKillingZoneY{*this, "qzGesturesKillingZoneY", CGesturesKillingZoneY};
    CBaseFloat gesturesKillingZoneWidth{*this, "qzGesturesKillingZoneWidth", CGesturesKillingZoneWidth};
    CBaseFloat gesturesKillingZoneHeight{*this, "qzGesturesKillingZoneHeight", CGesturesKillingZoneHeight};
    CBaseInt panMinTouch{*this, "qzPanMinTouch", CPanMinTouch, 1};
    CBaseBool enableScrollPan{*this, "qzEnableScrollPan", CEnableScrollPan};
    CBaseRect panBoundingBox{*this, "qzPanBoundingBox", CBoundingBox};
    CBaseFloat gravityX{*this, "qzGravityX", CGravityX, -5};
    CBaseFloat gravityY{*this, "qzGravityY", CGravityY, -10};
    CBaseBool useGlobalGestureRecodnizer{*this, "qzUseGlobalGestureRecodnizer", CUseGlobalGestureRecodnizer,
                                         true};
    CBaseFloat anchorPositionX{*this, "qzAnchorPositionX", CAnchorPositionX, 0.5};
    CBaseFloat anchorPositionY{*this, "qzAnchorPositionY", CAnchorPositionY, 0.5};
    CBaseFloat rotate{*this, "qzRotate", CRotate};
    CBaseBool visible{*this, "qzVisible", CVisible, true};
    CBaseString loadAtInitScript{*this, "qzLoadAtInitScript", CScript};
    CBaseFloat gravity{*this, "qzGravity", CLayerGravity, 9.8f};
    CBaseFloat screenWidthMeters{*this, "qzScreenWidthMeters", CScreenWidthMeters, 1};
    CBaseFloat floorPosition{*this, "qzFloorPosition", CFloorPosition};

    static constexpr const char* writeOrder =
        "qzWorldTopLeftX qzWorldTopLeftY qzWorldTopRightX qzWorldTopRightY qzWorldBottomLeftX "
        "qzWorldBottomLeftY qzWorldBottomRightX qzWorldBottomRightY qzFontSize qzScale qzGesturesActiveAreaX "
        "qzGesturesActiveAreaY qzGesturesActiveAreaWidth qzGesturesActiveAreaHeight qzGesturesKillingZoneX "
        "qzGesturesKillingZoneY qzGesturesKillingZoneWidth qzGesturesKillingZoneHeight "
        "qzUseGlobalGestureRecodnizer qzGravityX qzGravityY qzRotate qzRedPercentage qzGreenPercentage "
        "qzBluePercentage qzRedHighlight qzGreenHighlight qzBlueHighlight qzName qzSceneUsesWord "
        "qzLayerLanguage qzFontType qzTapGestureNotificationId qzBasePosition qzLoadAtInitScript "
        "qzLoadAtInit "
        "qzSaveLayerDisplaySettings qzRespondToZoomActions qzListenToPanGesture qzListenToTapGesture "
        "qzListenToRotateGesture qzListenToPinchGesture qzAnchorPositionX qzAnchorPositionY qzVisible "
        "qzEnableScrollPan qzPanBoundingBox";

    QzLayer();
    QzLayer(const QzLayer&);
    QzLayer& operator=(const QzLayer&);
    ~QzLayer() override;

    virtual eLayerType layerType() const { return eLayerTypeRegular; }
    std::string getChildren() const override;
    void AddMembersToXml(TiXmlElement& element) const override;
    void DebugPrint() const;

    // As the last one, or before another one of this layer.
    QzObject* add(std::unique_ptr<QzObject> object, const QzObject* before = nullptr);
    // It leaves the screen, loses its id, tags and behaviours at once, and is deleted at the end of the
    // frame: whoever is working on it may finish.
    void remove(QzObject& object);
    // The walk for whoever may run a script, which may add and remove objects: those that are here now, but
    // not those that are removed before their turn.
    void forEachObject(const std::function<void(QzObject&)>& use) const;
    // Those without a z-order are stacked in list order. The numbers go on until the page has shown the layer.
    void numberObjects();
    // Takes over the objects of a saved layer, except those that are here: known by id, or else quite alike.
    void copyObjectsFrom(QzLayer&& saved);
    // Brings the objects of one type into ascending z-order, −1 all of them. They also sink below neighbours
    // of other types that have a higher one.
    void sortChildrenByZorder(int objectType);

    // --- On the page, called by whoever shows it
    bool getLoadAtInitValue() const;  // it is shown together with its page or the layer around it
    virtual void loadCompleted();
    virtual void reset();  // it is taken off the screen; the objects are reset by the page
    virtual void unloadCompleted() {}
    void addObserver(ILayerObserver* observer);         // once, however often it is added
    void putIntoPhysicalWorld(PhysicalObject& object);  // of the layer; it must be on screen
    void getTextures(std::set<std::string>& files) override { getTextures(files, true); }
    void getTextures(std::set<std::string>& files, bool force);  // else only those that are shown at once

    // --- Scripts
    std::string getTargetId() const override { return name.getString(); }
    void setTargetId(const std::string& newId) override { name.setString(newId); }
    bool hasDefaultId() const override { return name.atDefault(); }
    stage::Node* getEngineNode() const override { return m_pEngineNode.get(); }
    void createObjectAsChild(const WUX::DoubleMapWrapper& properties) override;
    void removeChildObjectWithId(const std::string& id) override;

    // --- Its parts
    OwnedRecords<QzObject> m_childObjects;
    Layers m_subLayers;

    // --- Never in content
    int m_zOrder = -1;                             // among the layers of its scene
    bool m_isMenu = false;                         // from a file of its own, for all pages
    int m_nextZOrder = 0;                          // of its objects, for `numberObjects`
    bool m_bKeepsZOrder = false;                   // also when these are numbered
    std::vector<stage::Rect> m_drawingBoundaries;  // in points; the objects are drawn only in there
    bool m_bSoundSyncAdded = false;                // by the load-time passes that add to a layer once
    bool m_bPageControlDone = false;

private:
    void discard(std::unique_ptr<QzObject> object);
    void tellObservers(void (ILayerObserver::*event)(QzLayer*));
};

// The first layer that matches: each comes before the layers on top of it, and these before the next one.
template <class Matches>
QzLayer* findLayer(const Layers& layers, const Matches& matches) {
    for (const auto& layer : layers) {
        if (matches(*layer)) return layer.get();
        if (QzLayer* found = findLayer(layer->m_subLayers, matches)) return found;
    }
    return nullptr;
}

template <class Matches>
QzObject* findObject(const Layers& layers, const Matches& matches) {  // likewise
    QzObject* found = nullptr;
    findLayer(layers, [&](const QzLayer& layer) {
        for (const auto& object : layer.m_childObjects)
            if (matches(*object)) return found = object.get(), true;
        return false;
    });
    return found;
}

void addLayersTo(TiXmlElement& element, const Layers& layers);

// Takes a layer out of the list or of the layers in it; null when it isn't there.
std::shared_ptr<QzLayer> takeLayer(Layers& layers, const QzLayer& layer);
