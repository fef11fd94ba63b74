#include "SelectionDialog.h"

#include <algorithm>

#include "Actions.h"
#include "CMService.h"
#include "CQZActionsInterfaces.h"
#include "CannedGroups.h"
#include "DialogStructs.h"
#include "Director.h"
#include "FindLayers.h"
#include "GameHelpers.h"
#include "IContentController.h"
#include "Image.h"
#include "LogicStructs.h"
#include "NewActions.h"
#include "Units.h"

using Interfaces = CQZActionsInterfaces;
using WUX::CMService;

namespace {

using stage::Point;
using stage::Size;

constexpr const char* closeDialog = "2771";
constexpr const char* isIdle = "return ((isMoving == 0) and (isWobble == 0))";
constexpr int backOut = valueOf(CEaseModeEnumData, "easeBackOut"),
              backIn = valueOf(CEaseModeEnumData, "easeBackIn");

auto sound(const CBaseString& file) {
    return file.getString().empty() ? nullptr : playSound(file.getString());
}

auto call(const std::function<void()>& function) {
    auto made = std::make_unique<QzActionStructFunctionCall>();
    made->handler = [function](ActionInfo&) { function(); };
    return made;
}

Size sizeOf(const std::string& image) {
    const std::string file = CMService::lookForFile(image);
    return file.empty() ? Size{} : stage::Image::size(file);
}

// The scales at which a picture has this size, in percent of the window.
Point scalesFor(const std::string& image, Point percent) {
    const Size size = sizeOf(image);
    if (size.width <= 0 || size.height <= 0) return {1, 1};
    const Point wanted = percentageToLocation(percent);
    return {wanted.x / size.width / Qz2Engine::scaleX(1), wanted.y / size.height / Qz2Engine::scaleY(1)};
}

QzObject& addPicture(QzLayer& layer, const std::string& image, Point place) {
    QzObject& object = *layer.add(std::make_unique<QzObject>());
    object.image.setStringList(image);
    object.basePosition.setPos({place.x, place.y});
    return object;
}

void fadeIn(QzObject& object) {
    object.opacity.setInt(0);
    group(object, "automatic").then(delay(0.3f)).then(fadeTo(255, 0.5f));
}

auto vanish() { return eased(scaleTo(0, 0.5f), backIn, 2); }

// In the place of that of an earlier dialog.
QzLayer& newLayer(QzScene& page, const std::string& name) {
    const auto layer = std::make_shared<QzLayer>();
    layer->name.setString(name);
    layer->loadAtInit.setBool(false);
    layer->setGenerated(true);
    page.reinsertLayer(layer);
    return *layer;
}

// Four in a row; further rows are reached by scrolling. What lies behind a deleted one moves up.
class Thumbnails : public std::enable_shared_from_this<Thumbnails> {
public:
    Thumbnails(QzLayer& layer, const SelectionDialogParameters& look,
               std::shared_ptr<CSelectionDialogTouchInterface> handler)
        : m_layer(&layer),
          m_look(look),
          m_handler(std::move(handler)),
          m_size{float(look.selectionDialogWidth.getInt()), float(look.selectionDialogHeight.getInt())} {
        const auto [x, y] = look.imagesSelectionDialogPosition.getPos();
        m_corner = {x - m_size.x / 2, y - m_size.y / 2};
        const Point from = percentageToLocation(m_corner), size = percentageToLocation(m_size);
        constexpr float edge = 8;
        layer.m_drawingBoundaries.push_back(
            {from.x + edge, from.y + edge, size.x - 2 * edge, size.y - 2 * edge});

        // Between the pictures, too, a finger scrolls.
        const std::string background = look.imagesSelectionDialogImage.getStringSafely(0);
        QzObject& surface = addPicture(layer, background, {x, y});
        const Point scales = scalesFor(background, m_size);
        surface.scaleX.setFloat(scales.x);
        surface.scaleY.setFloat(scales.y);
        surface.opacity.setInt(0);
        scrolls(surface);
        notificationGroup(surface, closeDialog).onLayer().then(vanish());
    }

    void add(const std::string& image, unsigned index) {
        QzObject& picture =
            addItem(image, [handler = m_handler, index] { handler->handleItemSelection(index); });
        if (m_look.createThumbnails.getBool()) return;
        addFrame(picture);
        addDeleteButton(picture, index);
    }

    // Another picture, behind all others, turns to a page.
    void addMoveToScene() {
        const std::string image = m_look.moveToSceneImage.getString();
        if (m_look.createThumbnails.getBool() || CMService::lookForFile(image).empty()) return;
        addItem(image, [page = m_look.moveToSceneImage.getAttributes().moveToScene] {
            if (Interfaces::ms_pContentController)
                Interfaces::ms_pContentController->goTo(
                    page, valueOf(CPageTransitionEnumData, "pageTurnBack"), 1, true);
        });
    }

private:
    struct Item {
        stage::Weak<QzObject> picture, button;
        Point buttonPlace;  // seen from the picture
    };

    Point place(size_t item) const {
        const auto column = float(item % 4), row = float(item / 4);
        return m_corner +
               Point{m_size.x * (14.375f + 23.75f * column), m_size.y * (81.667f - 31.667f * row)} / 100;
    }

    void scrolls(QzObject& object) const {
        CCreativeStructHelper::createSmoothToYObjectActions(object, {yPercentageToPoint(m_corner.y), {}});
    }

    QzObject& addItem(const std::string& image, const std::function<void()>& chosen) {
        QzObject& picture = addPicture(*m_layer.get(), image, place(m_items.size()));
        const Point scales = scalesFor(image, {m_size.x * 0.2f, m_size.y * 0.28333f});
        picture.scale.setFloat(std::min(scales.x, scales.y));
        fadeIn(picture);
        scrolls(picture);
        GroupBuilder tap = group(picture, "onTouchesEnded").when(isIdle).then(setVariable("isWobble", "1"));
        CCreativeStructHelper::addButtonAnimation(tap, m_look.buttonTapSound.getString(), false,
                                                  picture.scale.getFloat());
        tap.then(call(chosen)).then(delay(1)).then(setVariable("isWobble", "0"));
        m_items.push_back({&picture, {}, {}});
        return picture;
    }

    void addFrame(QzObject& picture) const {
        const std::string image = m_look.frameImage.getString();
        const Size size = sizeOf(picture.image.getStringSafely(0)), own = sizeOf(image);
        if (own.width <= 0 || own.height <= 0) return;
        QzObject& frame = *picture.m_children.emplace_back(std::make_unique<QzObject>());
        const Point whole = Qz2Engine::pointOfPart({100, 100});
        const auto scales = m_look.frameImage.getAttributes();
        frame.image.setStringList(image);
        frame.basePosition.setPos({50 * size.width / whole.x, 50 * size.height / whole.y});
        frame.scaleX.setFloat(scales.scaleX * size.width / own.width);
        frame.scaleY.setFloat(scales.scaleY * size.height / own.height);
        frame.zOrder.setInt(1);
    }

    void addDeleteButton(QzObject& picture, unsigned index) {
        const std::string image = m_look.imagesSelectionDeleteButtonImage.getStringSafely(0);
        if (CMService::lookForFile(image).empty()) return;
        const auto [x, y] = m_look.imagesSelectionDeleteButtonPosition.getPos();
        const Size size = sizeOf(picture.image.getStringSafely(0));
        const float scale = picture.scale.getFloat();
        Item& item = m_items.back();
        item.buttonPlace = locationToPercentage({Qz2Engine::scaleX(scale) * size.width * (x / 100 - 0.5f),
                                                 Qz2Engine::scaleY(scale) * size.height * (y / 100 - 0.5f)});
        QzObject& button = addPicture(*m_layer.get(), image, place(m_items.size() - 1) + item.buttonPlace);
        item.button = &button;
        fadeIn(button);
        scrolls(button);
        const auto remove = [self = shared_from_this(), index] {
            self->m_handler->handleItemDeletion(index);
        };
        const auto turnAway = [shown = stage::Weak<QzObject>(&picture)] {
            stage::Node* node = shown ? shown->getEngineNode() : nullptr;
            if (!node) return;
            node->run(stage::Ease::create(stage::ScaleTo::create(0.5, 0, 0), backIn));
            node->run(stage::RotateBy::create(0.6, 360));
        };
        const auto closeGap = [self = shared_from_this(), shown = stage::Weak<QzObject>(&picture)] {
            self->take(shown.get());
        };
        group(button, "onTouchesEnded")
            .when(isIdle)
            .then(setVariable("isWobble", "1"), sound(m_look.deleteButtonSound), call(remove), call(turnAway))
            .then(delay(0.6f))
            .then(setVariable("isWobble", "0"), call(closeGap));
    }

    void take(const QzObject* picture) {
        const auto taken = std::find_if(m_items.begin(), m_items.end(),
                                        [&](const Item& item) { return item.picture == picture; });
        if (!m_layer || !picture || taken == m_items.end()) return;
        const Item gone = *taken;
        m_items.erase(taken);
        for (const auto& object : {gone.picture, gone.button})
            if (object) m_layer->remove(*object.get());
        for (size_t i = 0; i < m_items.size(); ++i) {
            move(m_items[i].picture.get(), place(i));
            move(m_items[i].button.get(), place(i) + m_items[i].buttonPlace);
        }
    }

    static void move(QzObject* object, Point to) {
        if (!object) return;
        object->basePosition.setPos({to.x, to.y});
        if (stage::Node* node = object->getEngineNode())
            node->run(stage::MoveTo::create(0.3, percentageToLocation(to)));
    }

    stage::Weak<QzLayer> m_layer;
    const SelectionDialogParameters m_look;
    const std::shared_ptr<CSelectionDialogTouchInterface> m_handler;
    const Point m_size;  // of the panel, in percent
    Point m_corner;      // its lower left one
    std::vector<Item> m_items;
};

void addPanel(QzLayer& layer, const SelectionDialogParameters& look) {
    const std::string image = look.imagesSelectionDialogImage.getStringSafely(0);
    const auto [x, y] = look.imagesSelectionDialogPosition.getPos();
    QzObject& panel = addPicture(layer, image, {x, y});
    const Point scales = scalesFor(
        image, {float(look.selectionDialogWidth.getInt()), float(look.selectionDialogHeight.getInt())});
    panel.scale.setFloat(0);
    group(panel, "automatic")
        .then(eased(scaleXy(scales.x, scales.y, 0.3f), backOut, 2), setVariable("isWobble", "0"),
              setVariable("isMoving", "0"), sound(look.selectionDialogEnterSound));
    group(panel, "onTouchesBegan");  // what lies below isn't touched
    notificationGroup(panel, closeDialog).then(vanish());
}

void addCloseButton(QzLayer& layer, const SelectionDialogParameters& look,
                    const SelectionDialog::LayerNames& names) {
    const auto [x, y] = look.imagesSelectionCloseButtonPosition.getPos();
    QzObject& button = addPicture(layer, look.imagesSelectionCloseButtonImage.getStringSafely(0), {x, y});
    fadeIn(button);
    group(button, "onTouchesBegan").onLayer().then(sound(look.buttonTapSound)).then(notify(closeDialog));
    notificationGroup(button, closeDialog)
        .onLayer()
        .then(vanish())
        .then(unloadLayer(names.dialog), unloadLayer(names.thumbnails), unloadLayer(names.close))
        .then(notify("2917"));
}
}  // namespace

void SelectionDialog::show(QzScene& page, const LayerNames& names, const std::vector<std::string>& pictures,
                           const std::shared_ptr<CSelectionDialogTouchInterface>& handler,
                           const SelectionDialogParameters& look) {
    addPanel(newLayer(page, names.dialog), look);
    addCloseButton(newLayer(page, names.close), look, names);
    const auto thumbnails = std::make_shared<Thumbnails>(newLayer(page, names.thumbnails), look, handler);
    for (unsigned i = 0; i < pictures.size(); ++i) thumbnails->add(pictures[i], i);
    thumbnails->addMoveToScene();
    if (IContentController* book = Interfaces::ms_pContentController)
        for (const std::string& name : {names.close, names.thumbnails, names.dialog}) book->loadLayer(name);
}
