// The items of the main deck, and what the objects do that they dress.
#include <algorithm>

#include "CDressUpHelper.h"
#include "CMService.h"
#include "DataStructs.h"
#include "DressUpGame.h"
#include "FindObjects.h"
#include "GameHelpers.h"
#include "Garments.h"
#include "IImageReplacer.h"
#include "Numbers.h"
#include "PageResets.h"
#include "PictureItem.h"
#include "PictureStructs.h"
#include "PuzzleActionStructs.h"
#include "SavedDesigns.h"
#include "Units.h"

using namespace CGamesHelper;

namespace {
// What a child has designed for this model and category comes before the images of the objects.
void addDesignerObjects(const std::vector<QzObject*>& objects, int category) {
    // The thumbnail is looked up for the first object, so there has to be one.
    if (objects.empty()) return;
    const std::string model = stage::text(std::trunc(WUX::variables().getFloatVar("dressupModelIndex")));
    const auto saved = [&](const QzObject& object, const char* ending) {
        const std::string id = object.getTargetId();
        if (id.find('/') != id.npos) return std::string();  // it would lead into another folder
        // With "2" for the model, category 5 and the object id 14, the picture is
        // "DesignerItem_2_5_14.png" and the thumbnail "DesignerItem_2_5_14_TN.png".
        const std::string name = "DesignerItem_" + model + "_" + std::to_string(category) + "_" + id + ending;
        // The answer is the bare name, not the path where it was found, and "" if there is no such
        // file.
        return WUX::CMService::getDocumentsFile(name).empty() ? "" : name;
    };
    // The thumbnail of the first object stands for the whole set. Without it no design is added,
    // even if the other objects have pictures.
    const std::string thumbnail = saved(*objects[0], "_TN.png");
    if (thumbnail.empty()) return;
    for (QzObject* object : objects)
        if (const std::string image = saved(*object, ".png"); !image.empty())
            CCreativeStructHelper::saveDesignToObjectsInScenes(*object, image, thumbnail, false);
}

// They bring back the look that the object had when a deck first offered it, so they stay when the deck goes.
void addDressUpResetActions(QzObject& object) {
    // A background gets no reset groups at all.
    if (object.isBackground.getBool()) return;
    const auto [first, isVisible] = CCreativeStructHelper::firstLook(object);
    // A design at entry 0 pushes the object's own images back by one, so a reset must not go below
    // entry 1. A first look of 0 then becomes 1, while a first look of 2 stays 2.
    const bool isDesigned = isDesign(object.image.getStringSafely(0));
    const auto forGood = [](QzActionStructValue& change) { change.intValue.setInt(1); };
    // Both groups bring back the same look. Only the first also runs "dressUpReset", with −1.
    for (const bool withHealth : {true, false}) {
        const char* name = withHealth ? "resetDressUp" : "resetDressUpWithoutHealthValue";
        // The name marks a group that is already there. An object that is offered again, by
        // another deck or category, keeps the group with its first look.
        if (CCreativeStructHelper::isNotificationExist(object, name)) continue;
        GroupBuilder reset = notificationGroup(object, name);
        if (withHealth)
            reset.then(action<QzActionStructIntData>("dressUpReset", [](auto& a) { a.intValue.setInt(-1); }));
        reset.then(action<QzActionStructValue>("healthAction"));
        if (isVisible)
            reset.then(showImage(std::max<int>(first, isDesigned)))
                .then(action<QzActionStructValue>("makeVisible", forGood));
        else
            reset.then(action<QzActionStructValue>("makeInvisible", forGood),
                       showImage(IImageReplacer::hidden));
    }
    // This comes after the loop, when both groups are on the object.
    object.registerNotificationHandlers();
}
}  // namespace

// Single objects share the particles and the type of their last entry, and so do groups. A slider knows one
// set of objects: all single ones, or the last group.
void CDressUpHelper::createDressUpObjects(QzLayer& layer, int category) {
    CDressUpSlideMenu* slide = DressUpGame::instance().slide.get();
    // The same slider serves one category after another, so it loses its old items and stops
    // before new ones come in. Without a slider the items become pieces on the layer.
    if (slide) {
        slide->removeAllChildren();
        slide->setSpeed(0);
        slide->setShift(0);
        slide->categoryIndex = category;
    }
    std::vector<QzObjectStructPuzzle*> pieces;
    // The source is a copy, because it takes over the particles and the type of the last entry.
    // This must happen before itemsOf(), which looks at the type to tell colours from images.
    const auto offer = [&](CGroupOfObjectsIdList source, const CGroupOfObjectsIdList& last) {
        source.particles = last.particles;
        source.type = last.type;
        for (const Item& item : itemsOf(source)) {
            if (slide)
                addSliderItem(*slide, item);
            else
                pieces.push_back(&addClassicItem(layer, source, item, category));
        }
        // The objects get their resets even if the source has no item to show.
        for (QzObject* object : source.objects) addDressUpResetActions(*object);
    };
    // Each call replaces what the slider knew before, which is why the last group wins over the
    // single objects.
    const auto setParameters = [&](const std::vector<QzObject*>& objects, const CGroupOfObjectsIdList& last) {
        if (!slide) return;
        slide->dressUpObjects.assign(objects.begin(), objects.end());
        slide->categoryParticles = last.particles;
        slide->categoryType = last.type;
    };

    m_game.m_numberOfPuzzles = 0;  // single items don't share the height of the deck
    Sources singles, groups;
    // A failure here leaves the category empty, groups included. A failure with the groups further
    // down still keeps the single items.
    if (!getObjectsByRange(singles, category)) return;
    std::vector<QzObject*> objects;
    for (const auto& single : singles) objects.push_back(single.objects[0]);
    // Designs have to be in the image lists before offer() turns these lists into items.
    addDesignerObjects(objects, category);
    for (const auto& single : singles) offer(single, singles.back());
    if (!singles.empty()) setParameters(objects, singles.back());

    if (!getGroupedObjectsByRange(groups, category)) groups.clear();
    // Groups are made with the full count: three single objects and two groups give 5.
    m_game.m_numberOfPuzzles = int(singles.size() + groups.size());
    for (const auto& each : groups) {
        addDesignerObjects(each.objects, category);
        offer(each, groups.back());
        setParameters(each.objects, groups.back());
    }

    // Classic pieces are placed together at the end, when the pieces of all sources are known.
    if (slide)
        slide->arrangeItems();
    else
        positionObjectsOnDeck(3, pieces, insideStart(), insideEnd());
}

// The first object alone decides how many items there are and what they show. The others of a
// group follow it by the same index.
std::vector<CDressUpHelper::Item> CDressUpHelper::itemsOf(const CGroupOfObjectsIdList& source) const {
    const QzObject& first = *source.objects[0];
    std::vector<Item> items;
    // Both the type and the class must fit. Otherwise the object is treated like any other, by its
    // images.
    const auto* colors = source.type == "color" ? dynamic_cast<const QzColorObject*>(&first) : nullptr;
    if (colors && !colors->thumbnailImage.getString().empty() &&
        !colors->thumbnailOverlay.getString().empty()) {
        // All colours share one overlay picture and differ in their index, by which the colour is
        // looked up later.
        for (size_t i = 0; i < colors->color.getStringListSize(); ++i)
            items.push_back({i, colors->thumbnailOverlay.getString(), {}, true, colors});
        return items;
    }
    const size_t images = first.image.getStringListSize(), thumbnails = first.thumbnails.getStringListSize();
    // With five images and four thumbnails a slider gets no items at all, rather than four.
    if (isSlider() && thumbnails < images) return {};  // a slider doesn't scale its items
    // With three images and two thumbnails, items 0 and 1 show their thumbnails and item 2 its
    // full image. Thumbnails beyond the last image are ignored.
    for (size_t i = 0; i < images; ++i) {
        const CBaseStringList& list = i < thumbnails ? first.thumbnails : first.image;
        items.push_back({i, list.getStringSafely(i), list.getParamAttribute(i), i < thumbnails});
    }
    return items;
}

void CDressUpHelper::addSliderItem(CDressUpSlideMenu& slide, const Item& item) {
    // An entry without a picture is skipped, but the items after it keep their own indices.
    if (item.image.empty()) return;
    auto* button = pictureItem("item" + std::to_string(item.index), item.image, "",
                               [&slide](stage::MenuItem* chosen) { slide.dressUpObjectSelected(*chosen); });
    if (item.colors) {
        // The menu tints the children of an item under a finger, but not theirs.
        stage::Node* holder = stage::Node::create();
        stage::Sprite* swatch = pictureSprite(item.colors->thumbnailImage.getString());
        swatch->setColor(Qz2Engine::color3B(Garments::colorOf(*item.colors, item.index)));
        // The holder sits at the middle of the button and, at −1, behind it, so that the coloured
        // swatch shows through the overlay.
        holder->setPosition(button->contentSize().width / 2, button->contentSize().height / 2);
        holder->addChild(swatch);
        button->addChild(holder, -1);
    }
    slide.addChild(button, 0, int(item.index));
}

QzObjectStructPuzzle& CDressUpHelper::addClassicItem(QzLayer& layer, const CGroupOfObjectsIdList& source,
                                                     const Item& item, int category) const {
    QzObject& first = *source.objects[0];
    QzObjectStructPuzzle& piece = createPuzzleObject(layer, first, item.image, item.attributes);
    piece.dressUpItemIndex = int(item.index);
    piece.categoryIndex = category;
    // Parts of a piece are placed in percentages, so the size in points is converted before it is
    // halved.
    const stage::Point middle = percentOf({piece.pieceWidth, piece.pieceHeight}) * 0.5f;
    if (item.colors) {
        QzObject& swatch = addPart(piece, std::make_unique<QzObject>(), middle, -1);
        const auto [red, green, blue] = Garments::colorOf(*item.colors, item.index);
        swatch.image.setStringList(item.colors->thumbnailImage.getString());
        swatch.redPercentage.setInt(int(red));
        swatch.greenPercentage.setInt(int(green));
        // A group without a thumbnail of its own is shown as a small copy of all its objects, each
        // wearing this entry.
        swatch.bluePercentage.setInt(int(blue));
    } else if (source.isGroup && !item.isThumbnail) {
        // Measuring builds the objects anew, which would make them forget what they wear.
        std::vector<CActiveImageIndex> worn;
        for (QzObject* object : source.objects) {
            worn.push_back(object->activeImageIndex);
            object->activeImageIndex.setInt(int(item.index));
        }
        addObjectsToPiece(piece, source.objects, false, item.index);
        // Going backwards matters if an object is listed twice. If it wore 4 and the item is 2,
        // the list holds 4 and then 2; the last write has to be the 4.
        for (size_t i = worn.size(); i-- > 0;) source.objects[i]->activeImageIndex = worn[i];
    }

    // A locked piece gets no action for dressing, but it can still be scrolled. The lock is read
    // from the list that the items came from, colours or images.
    if (!addLockImage(piece, item.colors ? item.colors->color : first.image, item.index, middle)) {
        auto dress = action<QzActionStructDressupTouchEnded>("dressUpTouchEnded");
        dress->gameConfig = &m_puzzle;
        dress->targetObject = &first;
        dress->itemObjects.assign(source.objects.begin(), source.objects.end());
        dress->particles = source.particles;
        dress->categoryType = source.type;
        // The touch dresses only while "isMoving" is 0.
        group(piece, "onTouchesEnded").whenIs("isMoving", 0).then(std::move(dress));
    }
    letScroll(piece, mainArrows());
    return piece;
}

// An item above the child's level is locked, one of this level is marked as new. Answers the former.
bool CDressUpHelper::addLockImage(QzObjectStructPuzzle& piece, const CMultipleItem& list, size_t entry,
                                  stage::Point middle) const {
    // An entry needs both attributes to take part. With one of them empty it is open and gets no
    // badge.
    const std::string &lock = list.getAttributeLockImage(entry), &level = list.getAttributeUnlockLevel(entry);
    if (lock.empty() || level.empty()) return false;
    const IContentController& book = MiscCallBacks::book();
    const double toGo =
        std::trunc(std::atof(level.c_str())) - std::trunc(WUX::variables().getFloatVar("currentLevel"));
    // At level 3 an entry for level 5 shows its lock, one for level 3 the picture for new items,
    // and one for level 2 nothing.
    const std::string image = toGo > 0 ? lock : book.getScenes()->newUnlockLevelImage.getString();
    if (toGo < 0 || image.empty()) return false;

    // The order is above all children that the piece has so far, so the badge covers them.
    QzObject& badge =
        addPart(piece, std::make_unique<QzObject>(), middle + locationToPercentage(piece.offsetAt(1)),
                int(piece.m_children.size()) + 1);
    badge.image.setStringList(image);
    // The badge is drawn inside the piece and shrinks with it, so the scale of the piece counts in
    // its width. For a menu width of 10, a badge of 20 in a piece at scale 0.5 already measures 10
    // and keeps scale 1.
    badge.scale.setFloat(scaleToReach(m_puzzle.menuWidth.getFloat(),
                                      percentOf(boxOf(badge).size()).x * piece.scale.getFloat()));
    piece.opacity = m_puzzle.opacity;
    return toGo > 0;
}

void CDressUpHelper::letScroll(QzObject& item, const Arrows& arrows) const {
    // Both parts of the margin are percentages of the height, and are added before they become
    // points.
    const float margin = yPercentageToPoint(arrows.start + m_puzzle.menuBordersSize.getFloat());
    CCreativeStructHelper::createSmoothToYObjectActions(item, {margin, arrows.notifications});
}
