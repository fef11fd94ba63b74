#pragma once

#include <set>

#include "BehaviorTarget.h"
#include "Enumerations.h"
#include "ObjectMembers.h"
#include "ObjectTypes.h"
#include "QzActionsGroup.h"
#include "QzCategoriesDeck.h"
#include "QzCollision.h"
#include "QzParticles.h"
#include "soundItem.h"

class IFuncCallInterface;
class QzLayer;

namespace stage {
class Action;
}

inline constexpr MemberClass CObjectTypeEnum{"The type of the object", CObjectsTypeEnumData};
inline constexpr MemberClass CThumbnailsList{"a list of object thumbnails."};
inline constexpr MemberClass CBasePositionX{
    "The object X position (in percentage) - deprecate, please use qzBasePosition"};
inline constexpr MemberClass CBasePositionY{
    "The object Y position (in percentage) - deprecate, please use qzBasePosition"};
inline constexpr MemberClass CAnchorPositionX{"The object X anchor point"};
inline constexpr MemberClass CAnchorPositionY{"The object Y anchor point"};
inline constexpr MemberClass CTopLeftX{"The object top left X touch area position", -10, 110, {0, 100}};
inline constexpr MemberClass CTopLeftY{"The object top left Y touch area position", -10, 110, {0, 100}};
inline constexpr MemberClass CTopRightX{"The object top right X touch area position", -10, 110, {0, 100}};
inline constexpr MemberClass CTopRightY{"The object top right Y touch area position", -10, 110, {0, 100}};
inline constexpr MemberClass CBottomLeftX{"The object bottom left X touch area position", -10, 110, {0, 100}};
inline constexpr MemberClass CBottomLeftY{"The object bottom left Y touch area position", -10, 110, {0, 100}};
inline constexpr MemberClass CBottomRightX{
    "The object bottom right X touch area position", -10, 110, {0, 100}};
inline constexpr MemberClass CBottomRightY{
    "The object bottom right Y touch area position", -10, 110, {0, 100}};
inline constexpr MemberClass CCenterTouchPoint{"Define the center touch area position.", 0, 100};
inline constexpr MemberClass CTouchRadius{"the radius of the touch position", 0, {0, 100}};
inline constexpr MemberClass CParallelActionsGroup{"Define if actions groups can run in parallel", 0, 5};
inline constexpr MemberClass CFlipX{"Flip the object on the X axis"};
inline constexpr MemberClass CFlipY{"Flip the object on the Y axis"};
inline constexpr MemberClass CMaxLength{"The object length, used for text filed objects", 0, 256};
inline constexpr MemberClass CIsBackground{"Define if the object is background (used by the composer)"};
inline constexpr MemberClass CEditable{"Define if the text object is editable"};
inline constexpr MemberClass CPreserveAspectRatio{"Use the same scale for both x and y axes"};
inline constexpr MemberClass CPreserveAspectRatioScaleTypeEnum{
    "Preserve the Aspect Ratio - using the max, min, average scale.", CPreserveAspectRatioScaleTypeEnumData};
inline constexpr MemberClass CHealth{"Health parameters"};
inline constexpr MemberClass CListenToPanGesture{"enable / disable to pan gesture"};
inline constexpr MemberClass CListenToRotateGesture{"enable / disable to rotate gesture"};
inline constexpr MemberClass CListenToPinchGesture{"enable / disable to pinch gesture"};
inline constexpr MemberClass CListenToTapGesture{"enable / disable to tap gesture"};
inline constexpr MemberClass CTapGestureNotificationId{
    "notification id that will be sent wel tap gesture recodnize"};
inline constexpr MemberClass CPanMinTouch{"The min number of finger touch for pan gesture", 1, 5};
inline constexpr MemberClass CActiveImage{"Dressup active image index", 0, 1000};

// What an object has only while it is on a page.
struct ObjectOnPage {
    int m_tag = -1;  // of the engine node; −1 while there is none
    stage::Weak<stage::Node> m_pEngineNode;
    stage::Weak<QzLayer> m_pLayer;                   // also between two visits of the page
    stage::Weak<stage::Action> m_pCurrentAnimation;  // drives the images; a newer one takes over
    std::vector<soundItem> m_playingSounds;
    bool m_bColliding = false;      // at the last test
    bool m_bGoesWithLayer = false;  // it is removed when its layer leaves the screen
};

// One thing on a page: a picture, a text, a button, a game piece. Each object type has a record class of its
// own on top of this one. Positions and sizes are percentages of the window.
//
// The record outlives what is shown of it: a page builds an engine node for it, `reset` forgets that node,
// and the next visit builds another. A copy starts off the page, with groups and children of its own.
class QzObject : public Declared<QzObject>,
                 public BehaviorTarget,
                 public WUX::IXmlEngineComponent,
                 public NotCopied<ObjectOnPage> {
public:
    CBaseEnum type{*this, "qzType", CObjectTypeEnum, valueOf(CObjectsTypeEnumData, "regularSprite")};
    CMultipleItem image{*this, "qzImage", CImages};
    CActiveImageIndex activeImageIndex{*this, "qzActiveImageIndex", CActiveImage};
    CBaseString file{*this, "qzFile", CFile};
    CBaseBool visible{*this, "qzVisible", CVisible, true};
    CBaseString visibleScript{*this, "qzVisibleScript", CScript};
    CBaseXYPos basePosition{*this, "qzBasePosition", CBasePosition};
    CBaseFloat basePositionX{*this, "qzBasePositionX", CBasePositionX};
    CBaseFloat basePositionY{*this, "qzBasePositionY", CBasePositionY};
    CBaseFloat anchorPositionX{*this, "qzAnchorPositionX", CAnchorPositionX, 0.5};
    CBaseFloat anchorPositionY{*this, "qzAnchorPositionY", CAnchorPositionY, 0.5};
    CBaseFloat scale{*this, "qzScale", CScale, 1};
    CBaseFloat scaleX{*this, "qzScaleX", CScaleX, -1};
    CBaseFloat scaleY{*this, "qzScaleY", CScaleY, -1};
    CBaseBool preserveAspectRatio{*this, "qzPreserveAspectRatio", CPreserveAspectRatio};
    CBaseEnum preserveAspectRatioScaleType{*this, "qzPreserveAspectRatioScaleType",
                                           CPreserveAspectRatioScaleTypeEnum,
                                           valueOf(CPreserveAspectRatioScaleTypeEnumData, "average")};
    CBaseFloat topLeftX{*this, "qzTopLeftX", CTopLeftX};
    CBaseFloat topLeftY{*this, "qzTopLeftY", CTopLeftY};
    CBaseFloat topRightX{*this, "qzTopRightX", CTopRightX};
    CBaseFloat topRightY{*this, "qzTopRightY", CTopRightY};
    CBaseFloat bottomLeftX{*this, "qzBottomLeftX", CBottomLeftX};
    CBaseFloat bottomLeftY{*this, "qzBottomLeftY", CBottomLeftY};
    CBaseFloat bottomRightX{*this, "qzBottomRightX", CBottomRightX};
    CBaseFloat bottomRightY{*this, "qzBottomRightY", CBottomRightY};
    CBaseFloat rotate{*this, "qzRotate", CRotate};
    CObjId id{*this, "qzId", CId, "-1"};
    CBaseInt opacity{*this, "qzOpacity", COpacity, 255};
    CBaseBool enabled{*this, "qzEnabled", CEnabled, true};
    CBaseInt parallelActionsGroup{*this, "qzParallelActionsGroup", CParallelActionsGroup, 1};
    CBaseBool flipX{*this, "qzFlipX", CFlipX};
    CBaseBool flipY{*this, "qzFlipY", CFlipY};
    CBaseString notificationIdentifyer{*this, "qzNotificationIdentifyer", CNotificationIdentifyer};
    CBaseInt imageGroupIndex{*this, "qzImageGroupIndex", CImageGroupIndex, -1};
    CBaseInt maxLength{*this, "qzMaxLength", CMaxLength};
    CBaseBool isBackground{*this, "qzIsBackground", CIsBackground};
    CBaseBool editable{*this, "qzEditable", CEditable};
    CBaseInt redPercentage{*this, "qzRedPercentage", CRedPercentage};
    CBaseInt greenPercentage{*this, "qzGreenPercentage", CGreenPercentage};
    CBaseInt bluePercentage{*this, "qzBluePercentage", CBluePercentage};
    CBaseInt zOrder{*this, "qzZOrder", CZOrder};
    CBaseStringList thumbnails{*this, "qzThumbnails", CThumbnailsList};
    CBaseXYPos centerTouchPoint{*this, "qzCenterTouchPoint", CCenterTouchPoint};
    CBaseFloat touchRadius{*this, "qzTouchRadius", CTouchRadius};
    CBaseString health{*this, "qzHealth", CHealth};
    CBaseBool listenToRotateGesture{*this, "qzListenToRotateGesture", CListenToRotateGesture};
    CBaseBool listenToPinchGesture{*this, "qzListenToPinchGesture", CListenToPinchGesture};
    CBaseBool listenToPanGesture{*this, "qzListenToPanGesture", CListenToPanGesture};
    CBaseBool listenToTapGesture{*this, "qzListenToTapGesture", CListenToTapGesture};
    CBaseInt panMinTouch{*this, "qzPanMinTouch", CPanMinTouch, 1};
    CBaseString tapGestureNotificationId{*this, "qzTapGestureNotificationId", CTapGestureNotificationId};

    static constexpr const char* writeOrder =
        "qzImage qzThumbnails qzType qzFile qzHealth qzBasePositionX qzBasePositionY qzAnchorPositionX "
        "qzAnchorPositionY qzScale qzScaleX qzScaleY qzTopLeftX qzTopLeftY qzTopRightX qzTopRightY "
        "qzBottomLeftX qzBottomLeftY qzBottomRightX qzBottomRightY qzRotate qzTouchRadius "
        "qzTapGestureNotificationId qzVisibleScript qzOpacity qzId qzParallelActionsGroup "
        "qzNotificationIdentifyer qzImageGroupIndex qzMaxLength qzRedPercentage qzGreenPercentage "
        "qzBluePercentage qzZOrder qzPanMinTouch qzActiveImageIndex qzVisible qzEnabled qzFlipX qzFlipY "
        "qzIsBackground qzEditable qzPreserveAspectRatio qzPreserveAspectRatioScaleType qzListenToPanGesture "
        "qzListenToTapGesture qzListenToPinchGesture qzListenToRotateGesture qzBasePosition "
        "qzCenterTouchPoint";

    QzObject();
    QzObject(const QzObject&);
    QzObject& operator=(const QzObject&);
    ~QzObject() override;
    std::unique_ptr<QzObject> clone() const { return copyOf(*this); }

    std::string getType() const override { return type.getStringValue(); }
    std::string getChildren() const override;
    void AddMembersToXml(TiXmlElement& element) const override;
    void DebugPrint() const;

    // --- On the page
    void setLayer(QzLayer* layer);  // for its children, too
    // Takes the object off: its groups stop listening, its behaviours end, its children follow.
    virtual void reset();
    virtual void unloadPartially();  // the same, but it stays on its layer
    virtual void initOnNewPage();    // forgets what happened on the last visit
    void registerNotificationHandlers();
    void stopHandlingNotifications();

    // --- Removed from its layer, for good. Weak handles forget it at once; the record lasts until the end of
    // the frame, and so does the handle by which its running actions finish.
    void markRemoved();
    bool isRemoved() const { return m_removed; }
    stage::Weak<QzObject> handleForActions() { return {this, &m_record}; }

    // --- Action groups
    QzActionsGroup* getActionGroupByName(const std::string& name) const;  // the first; null for ""
    void clearActionGroupsRunningFlag();  // they count as never run, and so do those of its children
    bool containsActionGroup(int triggerFlags) const;  // with at least one of them

    // --- Images. Which one shows follows from the active image, the image group and the visibility script.
    virtual unsigned getCurrentImageId(bool& isVisible);
    void getTextures(std::set<std::string>& files);  // those that showing the object needs, children included

    // --- Touch and collision; world points, radii in percent of the window's width. False without a node.
    stage::Point getTouchPoint() const;
    static stage::Point getPosition(const QzObject& object);  // the point that collides
    using BehaviorTarget::getPosition;
    bool isUsingCollisionAnchor() const;
    bool isColliding(stage::Point worldPoint, float radius) const;
    bool isObjectTouched() const;
    bool checkCollision(QzObject& other, bool boundingBoxOnly);

    // --- What object types answer in their own way
    // What the player does to show it. The node comes from `createEngineNode`, or else is made of its image.
    struct Appearance {
        bool hasNode = true;         // games put objects of their own on the page instead
        bool needsImage = true;      // no node unless "qzImage" has the entry that is to be shown
        bool placed = true;          // position, anchor, rotation and scale are set from its keys
        bool scaled = true;          // off: all of these but the scale
        bool tinted = false;         // by its three percentages
        bool takesOpacity = true;    // off: the node sees to that itself
        bool takesFlips = true;      // the same
        bool flipsByScale = false;   // for a node that is no sprite
        bool includesParts = false;  // its children are drawn into its picture
    };
    virtual Appearance appearance() const;
    bool isLabel() const;
    virtual void clean() {}
    virtual bool requiresPreciseTouch() const { return false; }
    // Writes what it keeps in files of its own beside that of its layer. False when it couldn't.
    virtual bool saveObject(const std::string& /*layerFile*/) { return true; }
    virtual void cleanUpAfterSave() {}
    virtual bool forwardTouchesToParent() const { return true; }
    virtual stage::Node* createEngineNode(QzLayer*) { return nullptr; }  // a Layer stands on its corner
    virtual IFuncCallInterface* getFuncCallInterface() { return nullptr; }
    virtual bool isHandleTouches() const { return false; }
    virtual int getActiveColorIndex() const { return -1; }

    // --- Scripts
    std::string getTargetId() const override { return id.getString(); }
    void setTargetId(const std::string& newId) override { id.setString(newId); }
    bool hasDefaultId() const override { return id.atDefault(); }
    stage::Node* getEngineNode() const override { return m_pEngineNode.get(); }
    std::string getActiveImageName() const override;
    int getActiveResource() const override;
    void setActiveResource(int index) override;
    std::string getResourceByImageId(const std::string& imageId) override;
    std::vector<std::string>* getResources() const override;
    std::vector<std::string>* getResourcesId() const override;
    bool activateActionsGroup(const std::string& name) override;
    void runqzFunction(const std::string& name, const WUX::ParamsContainer& parameters) override;
    using BehaviorTarget::getComponent;
    WUX::ComponentHandle* getComponent(const std::string& name) override;

    // --- Its parts
    OwnedRecord<QzParticles> m_pParticles{*this, "qzParticles"};
    SharedRecord<QzCategoriesDeck> m_pCategoriesDeck{*this, "qzCategoriesDeck"};
    SharedRecord<QzCollision> m_pCollision{*this, "qzCollision"};
    OwnedRecords<QzActionsGroup> m_actionGroups{*this, "qzActionsGroup"};
    OwnedRecords<QzObject> m_children;

    // --- Never in content
    bool m_isAuthors = false;  // read from a book or made by its script, with a scale that fits its picture
    struct {
        stage::Size size;    // in percent of the page
        float corner = 0;    // in pixels of its picture
    } m_panel;               // stretched to that size but for its corners, if it has any
    int m_triggerCount = 0;  // triggers on which at least one group started; the run limits count from it
    float m_touchScaleX = 1, m_touchScaleY = 1;  // of the touched area, about its pivot
    bool m_bReleaseTouchOnExit = false;          // a finger that leaves the object is lost to it
    bool m_bAcceptsEnteringTouch = false;        // a finger that began elsewhere counts here
    bool m_bTouchMoveEnabled = true;
    std::vector<int> m_expandedInScenes;  // by number: there, load-time passes made of it what its type says
    int m_expandedAs = -1;                // its type at the first of them, which may have changed it

private:
    void leavePage();

    struct : stage::Watched {
    } m_record;
    bool m_removed = false;
};
