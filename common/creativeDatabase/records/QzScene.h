#pragma once

#include "ControllersContainer.h"
#include "QzBackBehaviour.h"
#include "QzLayer.h"

inline constexpr MemberClass CTransactionPrevTime{
    "The transition duration when moving to the previous scene, in case defind in scene it overide the "
    "scenes "
    "definition",
    0};
inline constexpr MemberClass CAutoPageTurnTime{
    "The transition duration in autoPlay mode (fadeout transition), in case defind in scene it overide the "
    "scenes "
    "definition",
    0};
inline constexpr MemberClass CThumbnail{"The image full path for the pages menu thumbnails"};
inline constexpr MemberClass CMailBodyHTML{
    "The mail body in HTML format, in case this is define in scene it overide the scenes definition"};
inline constexpr MemberClass CMenuPagesList{
    "The list of pages that will be presented in the pages menu (0-4,10,11-13 format)"};
inline constexpr MemberClass CInitScript{
    "A script that runs on scene startup and for purposes of initialization mostly"};
inline constexpr MemberClass CReadAlongClosePosEnum{
    "The read along glose direction in case of \"auto\" the direction define according to the read along "
    "position on "
    "the screen, if the its in the upper portion of the screen the readAlon will go up otherwise, goes down",
    CReadAlongClosePosEnumData};
inline constexpr MemberClass CReadAlongButtonsXOffset{
    "The read along buttons X offset from the start of the readalong layer.", 0, 100};
inline constexpr MemberClass CBackgroundMusicOffsetTime{
    "time offset from the begining of the sound (in secounds)", 0, 144000};
inline constexpr MemberClass CShowHealth{"Whether the health panel is on this scene"};
inline constexpr MemberClass CShowAdsInScene{"show Ads when scene start"};
inline constexpr MemberClass CBlockPopupsOnSceneStart{
    "Determine if we block popups when moving to the current scene"};
inline constexpr MemberClass CNextSceneName{
    "The name of the scene that we will move to when nextScene action is activated"};
inline constexpr MemberClass CSwipeVelocityFactor{"How far a swipe flings what it moves"};
inline constexpr MemberClass CSwipeDuration{"How long a fling takes, in seconds"};
inline constexpr MemberClass CTransformablesActiveArea{
    "The area in which transformable objects may be dropped, in percent of the screen"};
inline constexpr MemberClass CTransformablesKillingZone{
    "The area in which dropped transformable objects are removed, in percent of the screen"};

// An object that shows its handles while it is the selected one.
class SelectableObject : public stage::Watched {
public:
    virtual ~SelectableObject() = default;
    virtual void unselect() = 0;
};

// What a scene has only while its page is open.
struct SceneOnPage {
    struct MovedObject {
        stage::Weak<QzObject> object;
        stage::Weak<QzLayer> home;
        int zOrder;  // of its node, at home
    };
    std::vector<MovedObject> m_movedObjects;  // to other layers, in the order in which they left home
    stage::Weak<SelectableObject> m_selectedObject;
    ControllersContainer m_controllers;
};

// "qzFunction" elements as they were read: the functions manager runs them, records only write them back.
using FunctionElements = std::vector<std::shared_ptr<const TiXmlElement>>;
void addTo(TiXmlElement& element, const FunctionElements& functions);

// One page of the book: its layers, and what it wants differently from the book's own settings.
class QzScene : public Declared<QzScene>,
                public BehaviorTarget,
                public WUX::ICacheable,
                private NotCopied<SceneOnPage> {
public:
    CBaseEnum transactionPrev{*this, "qzTransactionPrev", CPageTransitionEnum};
    CBaseEnum transactionNext{*this, "qzTransactionNext", CPageTransitionEnum};
    CBaseString name{*this, "qzName", CName, "Name not defined"};
    CBaseString thumbnail{*this, "qzThumbnail", CThumbnail, "", File};
    CBaseString backgroundMusicFile{*this, "qzBackgroundMusicFile", CBackgroundMusicFile, "", File};
    CBaseString mailBodyHTML{*this, "qzMailBodyHTML", CMailBodyHTML, "", File};
    CBaseString menuPagesList{*this, "qzMenuPagesList", CMenuPagesList};
    CBaseStringList initScript{*this, "qzInitScript", CInitScript};
    CBaseEnum readAlongClosePosition{*this, "qzReadAlongClosePosition", CReadAlongClosePosEnum};
    CBaseFloat transactionPrevTime{*this, "qzTransactionPrevTime", CTransactionPrevTime};
    CBaseFloat transactionNextTime{*this, "qzTransactionNextTime", CTransactionNextTime};
    CBaseFloat autoPageTurnTime{*this, "qzAutoPageTurnTime", CAutoPageTurnTime};
    CBaseFloat backgroundMusicVolume{*this, "qzBackgroundMusicVolume", CBackgroundMusicVolume, 1};
    CBaseFloat backgroundMusicOffsetTime{*this, "qzBackgroundMusicOffsetTime", CBackgroundMusicOffsetTime,
                                         -1};
    CBaseBool showAdsInScene{*this, "qzShowAdsInScene", CShowAdsInScene, true};
    CBaseBool blockPopupAdsOnSceneStart{*this, "qzBlockPopupAdsOnSceneStart", CBlockPopupsOnSceneStart};
    CBaseFloat swipeVelocityFactor{*this, "qzSwipeVelocityFactor", CSwipeVelocityFactor, 1};
    CBaseFloat swipeDuration{*this, "qzSwipeDuration", CSwipeDuration, 0.25};
    CBaseString nextSceneName{*this, "qzNextSceneName", CNextSceneName};
    CBaseFloat readAlongButtonsXOffset{*this, "qzReadAlongButtonsXOffset", CReadAlongButtonsXOffset};
    CBaseFloat transformablesActiveAreaX{*this, "qzTransformablesActiveAreaX", CTransformablesActiveArea};
    CBaseFloat transformablesActiveAreaY{*this, "qzTransformablesActiveAreaY", CTransformablesActiveArea};
    CBaseFloat transformablesActiveAreaWidth{*this, "qzTransformablesActiveAreaWidth",
                                             CTransformablesActiveArea, 100};
    CBaseFloat transformablesActiveAreaHeight{*this, "qzTransformablesActiveAreaHeight",
                                              CTransformablesActiveArea, 100};
    CBaseFloat transformablesKillingZoneX{*this, "qzTransformablesKillingZoneX", CTransformablesKillingZone};
    CBaseFloat transformablesKillingZoneY{*this, "qzTransformablesKillingZoneY", CTransformablesKillingZone};
    CBaseFloat transformablesKillingZoneWidth{*this, "qzTransformablesKillingZoneWidth",
                                              CTransformablesKillingZone};
    CBaseFloat transformablesKillingZoneHeight{*this, "qzTransformablesKillingZoneHeight",
                                               CTransformablesKillingZone};
    // Of the page's main layer
    CBaseXYPos basePosition{*this, "qzBasePosition", CBasePosition};
    CBaseFloat scaleX{*this, "qzScaleX", CScaleX, 1};
    CBaseFloat scaleY{*this, "qzScaleY", CScaleY, 1};
    CBaseBool showHealth{*this, "qzShowHealth", CShowHealth};

    static constexpr const char* rowOrder =
        "qzTransactionNext qzTransactionPrev qzTransactionPrevTime qzAutoPageTurnTime qzName qzThumbnail "
        "qzMailBodyHTML qzMenuPagesList qzReadAlongClosePosition qzReadAlongButtonsXOffset "
        "qzBackgroundMusicFile qzBackgroundMusicVolume qzBackgroundMusicOffsetTime qzShowHealth "
        "qzShowAdsInScene qzBlockPopupAdsOnSceneStart";

    QzScene();
    QzScene(const QzScene&);
    QzScene& operator=(const QzScene&);
    ~QzScene() override;

    std::string getChildren() const override;
    void AddMembersToXml(TiXmlElement& element) const override;
    void getTextures(std::set<std::string>& files) override;  // of the layers that its page begins with

    // --- Layers
    // Puts a new layer in the place of the one with its name, which leaves the screen first.
    void reinsertLayer(std::shared_ptr<QzLayer> layer);
    // Only while both are on screen. The object stands in front of what is there, and in its old depth once
    // it comes back.
    void moveObjectToLayer(QzObject* object, QzLayer* destination);
    void returnMovedObjects();  // all of them; their page is being left

    // --- Controllers. Authors are told when there is none.
    void registerController(const std::string& type, const std::string& controllerName,
                            const QzInitController* init);
    Controller* getController(const std::string& controllerName) const;
    void cleanControllers() { m_controllers.clean(); }

    // --- Selection: one object at a time, or null
    void claimSelection(SelectableObject* object);
    bool isSelected(const SelectableObject* object) const { return m_selectedObject == object; }

    // --- Scripts
    std::string getTargetId() const override { return name.getString(); }
    void setTargetId(const std::string& newId) override { name.setString(newId); }
    bool hasDefaultId() const override { return name.atDefault(); }
    stage::Node* getEngineNode() const override { return nullptr; }

    // --- Its parts
    Layers m_layers;
    OwnedRecord<QzBackBehaviour> m_pBackBehaviour{*this, "qzBackBehaviour"};
    FunctionElements m_functions;

    // --- Never in content
    int m_sceneIndex = -1;     // its place in the book when it was added; names of generated parts contain it
    std::string m_importFile;  // of a dynamic scene: it is read when the page is opened
    bool m_bImported = false;  // it was read
    std::string m_previousSceneAnalyticsName;
    int m_currentCategory = 1;  // of its dress-up deck
    std::string m_photo;        // that of the creation that came back into it; "" = the child's latest one
    bool m_isPhotoInMenus = false;  // that creation stands in one
};
