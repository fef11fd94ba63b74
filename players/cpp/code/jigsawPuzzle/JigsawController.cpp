/*
 * The constructor does the whole setup: it checks the settings against the page, renders the
 * target into an image, cuts that along numbered masks and notes for each piece where it belongs.
 * After that only touches matter. They come in through handleMessage, and snapPieceIfInPlace
 * compares the touched piece with its solved position. A piece leaves m_loosePieces when it snaps,
 * so it is counted once. If the setup fails, that list stays empty and later touches find nothing
 * to snap.
 */
#include "JigsawController.h"

#include <algorithm>
#include <ctime>

#include "Alerts.h"
#include "CMService.h"
#include "ControllerStructs.h"
#include "ControllersContainer.h"
#include "CreativeStructInterface.h"
#include "Director.h"
#include "FrameCache.h"
#include "ImageUtils.h"
#include "Numbers.h"
#include "QZDictionary.h"
#include "QZMoves.h"
#include "QzObject.h"
#include "Random.h"
#include "RenderTexture.h"
#include "WhenGraphicsLost.h"
#include "qzLog.h"

using namespace stage;
using WUX::CMService;

namespace JigsawTool {
namespace {

using Settings = QzInitJigsawPuzzleController;
constexpr double snapSeconds = 0.05;

void alert(const std::string& text) { WUX::qz_alert_user("JigsawPuzzleController error", text + "\n"); }

// The first thing that is wrong; "" when all is well.
std::string validateInput(const Settings& settings, const QzObject* target, size_t pieces, size_t positions) {
    // Gives "" when the lookup finds a path, so its result can stand in the list of faults as it
    // is.
    const auto missing = [](const char* what, const std::string& file) {
        return CMService::lookForFile(file).empty() ? what + (" " + file) + " is missing" : "";
    };
    const int expected = settings.piecesCount.getInt();
    // The setting holds a path without an extension: "masks" stands for "masks.plist" and
    // "masks.png".
    const std::string atlas = settings.puzzleMasksAtlasFilePath.getString();
    // All the checks run before the first fault is picked, so each must cope with the input that
    // another one refuses, such as a null target. The order decides which fault is reported: a
    // lost positions file is named before the wrong count that it causes. The test for 0 pieces is
    // needed because a piecesCount of 0 would pass the comparison.
    const std::string faults[]{
        target ? "" : "Target object id is missing from scene",
        pieces > 0 ? "" : "Number of jigsaw puzzle pieces in scene not equal to number of pieces",
        settings.shouldStampTargetImage.getBool()
            ? missing("Overlay image", settings.targetOverlayImagePath.getString())
            : "",
        int(pieces) == expected ? ""
                                : "Number of jigsaw puzzle pieces in scene: " + std::to_string(pieces) +
                                      " not equal to defined number of pieces: " + std::to_string(expected),
        missing("Puzzle positions plist file", settings.piecesPositionsFilePath.getString()),
        int(positions) == expected
            ? ""
            : "Number of puzzle pieces positions in plist file is not equal to number of pieces",
        missing("Source image", settings.sourceImagePath.getString()),
        missing("Plist file for atlas", atlas + ".plist"),
        missing("Texture file for atlas", atlas + ".png"),
    };
    for (const std::string& fault : faults)
        if (!fault.empty()) return fault;
    return "";
}

// By the number at the end of their keys: the masks' top left corners, from the picture's and with y down.
std::map<int, Point> getMaskPiecesLocations(const Dictionary& piecesData) {
    std::map<int, Point> locations;
    for (const auto& [key, value] : piecesData) {
        const auto* entry = dynamic_cast<const Dictionary*>(value.get());
        // For "piece12" the last character that is no digit is at index 4, so the number is read
        // from "12". A key of digits alone is read whole, because npos + 1 is 0. If two keys end
        // in the same number, emplace keeps the first.
        if (int number = 0; entry && readNumber(key.substr(key.find_last_not_of("0123456789") + 1), number))
            locations.emplace(number, Point(float(entry->intForKey("x")), float(entry->intForKey("y"))));
    }
    return locations;
}

// The target in its own size and upright, also when it is hidden, with the overlay stamped on it.
Image pictureToCut(Sprite& target, const Settings& settings) {
    const Size size = target.contentSize();
    RenderTexture* canvas = RenderTexture::create(int(size.width), int(size.height));
    // Without a canvas the picture is an empty image.
    if (!canvas) return {};
    Sprite* overlay =
        settings.shouldStampTargetImage.getBool()
            ? Sprite::create(CMService::lookForFile(settings.targetOverlayImagePath.getString()))
            : nullptr;
    // The live node on the page is drawn, not a copy, so what is changed for the drawing is noted
    // here and must be put back afterwards.
    const bool visible = target.visible();
    const float rotation = target.rotation();
    target.setVisible(true);
    target.setRotation(0);
    canvas->begin();
    ImageUtils::drawScene(target, {}, {}, {1, 1});
    // Drawn after the target and before the canvas ends, so that it lands in the same picture and
    // on top.
    if (overlay) {
        overlay->setPosition(size.width / 2, size.height / 2);
        overlay->visit();
    }
    canvas->end();
    target.setRotation(rotation);
    target.setVisible(visible);
    return canvas->newImage();
}

// Null when the object has no engine node or one that is not a Sprite. Callers then go without it.
Sprite* spriteOf(const QzObject& object) {
    auto* sprite = dynamic_cast<Sprite*>(object.getEngineNode());
    if (!sprite) qzLog(6, "QZ", "the jigsaw's object %s shows no picture", object.id.getString().c_str());
    return sprite;
}

class JigsawController : public Controller {
public:
    explicit JigsawController(const ControllerContext& context);

    void handleTouchBegan(QzObject*) override {}
    // Only one of the two touch handlers snaps, as m_snapOnTouchEnded chooses: while the finger
    // still moves, or when it lifts. Both do nothing before "activate".
    void handleTouchMoved(QzObject* object) override {
        qzPrint("handle touch moved");
        if (m_active && !m_snapOnTouchEnded) snapPieceIfInPlace(object);
    }
    void handleTouchEnded(QzObject* object) override {
        qzPrint("handle touch ended");
        if (m_active && m_snapOnTouchEnded) snapPieceIfInPlace(object);
    }
    void handleMessage(QzObject* object, const std::string& message,
                       const std::vector<std::string>&) override {
        // Nothing in this class sets m_active back to false. "touchesBegan" is a known message
        // that needs no action, so it is only kept from the alert.
        if (message == "activate")
            m_active = true;
        else if (message == "touchesMoved")
            handleTouchMoved(object);
        else if (message == "touchesEnded")
            handleTouchEnded(object);
        else if (message != "touchesBegan")
            WUX::qz_alert_user("XML Error", "Unknown message sent to Jigsaw controller (" + message + ")\n");
    }
    void clean() override {}

private:
    struct Piece {
        Weak<QzObject> object;
        // In the coordinates of the target's parent, and compared with the position of the piece's
        // node.
        Point solvedPosition;
    };
    // The objects come by value because the shuffle reorders them.
    void createPuzzlePieces(const Settings& settings, Sprite& target, std::vector<QzObject*> objects,
                            const std::map<int, Point>& locations);
    void cutPiece(QzObject& object, Frame& mask, Point location, const Image& picture, const Sprite& target);
    Texture* keep(Image image);
    void snapPieceIfInPlace(QzObject* object);

    CreativeStructInterface& m_creative;
    std::vector<Piece> m_loosePieces;
    // Counts down from the piecesCount setting, which the validation has matched with the number
    // of objects found.
    int m_missingPieces = 0;
    float m_snapRadius = 0;
    bool m_snapOnTouchEnded = true, m_active = false;

    std::vector<std::pair<Ptr<Texture>, Image>> m_pictures;  // no file could bring them back
    // Declared after m_pictures and so destroyed before it: the callback can't run on a list that
    // is gone. It refills the same textures, so the sprites that show them need no new ones.
    WhenGraphicsLost m_lost{[this] {
        for (const auto& [texture, image] : m_pictures) texture->update(image.bytes().data());
    }};
};

JigsawController::JigsawController(const ControllerContext& context)
    : Controller(context.name), m_creative(context.creative) {
    // A null action and one of another type both end here. The controller then exists, but has no
    // pieces.
    const auto* settings = dynamic_cast<const Settings*>(context.init);
    if (!settings) {
        alert("Jigsaw puzzle controller was initialized with wrong action, use initJigsawPuzzleController");
        return;
    }
    m_missingPieces = settings->piecesCount.getInt();
    m_snapOnTouchEnded = settings->shouldSnapOnTouchEnded.getBool();
    // The setting is a fraction of the window's width: 0.05 in a window 1000 wide gives a radius
    // of 50.
    m_snapRadius = settings->proximityRadius.getFloat() * Director::get().winSize().width;

    QzObject* target = m_creative.findObjectInScene(&context.scene, settings->targetObjectId.getString());
    const auto pieces =
        m_creative.findObjectsInScene(&context.scene, settings->piecesObjectsIdsPrefix.getString());
    const std::string file = CMService::lookForFile(settings->piecesPositionsFilePath.getString());
    const Dictionary* list = file.empty() ? nullptr : WUX::createQZDictionaryWithFile(file);
    const Dictionary* piecesData = list ? list->dictionaryForKey("piecesData") : nullptr;
    // A list that can't be read counts as 0 positions. Since the check asks for at least one piece
    // and for as many positions as pieces, both target and piecesData are known to be non-null
    // once it passes.
    const std::string fault =
        validateInput(*settings, target, pieces.size(), piecesData ? piecesData->count() : 0);
    if (!fault.empty()) {
        alert(fault);
        alert("Jigsaw controller validation failed");
        return;
    }

    Sprite* sprite = spriteOf(*target);
    if (!sprite) return;
    createPuzzlePieces(*settings, *sprite, {pieces.begin(), pieces.end()},
                       getMaskPiecesLocations(*piecesData));
    // Empty when the atlas didn't load or no piece could be cut. The page then gets no
    // "puzzleReady".
    if (m_loosePieces.empty()) return;
    // Only after the cutting, which draws the target itself: done earlier, the pieces would be
    // grey too.
    if (settings->shouldGrayScaleTargetImage.getBool())
        sprite->setTexture(keep(ImageUtils::createGrayScaleImage(*sprite)));
    m_creative.executeNotification("puzzleReady", target);
}

void JigsawController::createPuzzlePieces(const Settings& settings, Sprite& target,
                                          std::vector<QzObject*> objects,
                                          const std::map<int, Point>& locations) {
    qzPrint("Start Cutting algorithm....");
    const std::clock_t start = std::clock();
    const Image picture = pictureToCut(target, settings);
    // The objects are shuffled and not the masks, so mask 1 still belongs at location 1 and only
    // the object that shows it varies. Each step swaps object i with one at an index from 0 to i.
    // With three objects, the second trades with one of the first two, then the third with one of
    // all three.
    if (settings.shouldShufflePieces.getBool()) {
        Random::reseed();
        for (size_t i = 1; i < objects.size(); ++i)
            std::swap(objects[i], objects[size_t(Random::below(int(i) + 1))]);
    }
    FrameCache& masks = Director::get().frames();
    const std::string atlas = settings.puzzleMasksAtlasFilePath.getString();
    // The sheet must be in the cache before the loop below asks for its frames by name.
    if (!masks.addSheet(CMService::lookForFile(atlas + ".plist"), CMService::lookForFile(atlas + ".png")))
        return;

    int number = 0;
    for (QzObject* object : objects) {
        // Numbers start at 1 and go up for each object, also for one that is skipped, so a gap in
        // the list doesn't shift the pieces after it.
        const auto location = locations.find(++number);
        if (location == locations.end())
            qzLog(6, "QZ", "%s has no position for mask %d",
                  settings.piecesPositionsFilePath.getString().c_str(), number);
        else if (Frame* mask = masks.frame("jigMask" + std::to_string(number) + ".png"))
            cutPiece(*object, *mask, location->second, picture, target);
    }
    qzPrint("End Jigsaw cutting algorithm, took: %f\n", double(std::clock() - start) / CLOCKS_PER_SEC);
}

void JigsawController::cutPiece(QzObject& object, Frame& mask, Point location, const Image& picture,
                                const Sprite& target) {
    Sprite *sprite = spriteOf(object), *shape = Sprite::create(&mask);
    if (!sprite || !shape) return;
    const Size size = shape->contentSize(), whole = target.contentSize();
    // Locations count y down from the top, while the rectangle counts it up from the bottom. In a
    // picture 600 high, a mask 100 high at y 50 starts at 600 - 100 - 50 = 450 and ends at 550,
    // which is 50 below the top.
    const Rect part{location.x, whole.height - size.height - location.y, size.width, size.height};
    // This only logs: the piece is cut all the same.
    if (part.minX() < 0 || part.minY() < 0 || part.maxX() > whole.width || part.maxY() > whole.height)
        qzLog(6, "QZ", "the jigsaw's mask at %g, %g lies partly outside the picture", location.x, location.y);
    Texture* texture = keep(ImageUtils::createMaskedImageFromSprite(picture, *shape, part.origin()));
    if (!texture) return;
    texture->setSmooth(false);  // no seams between pieces
    sprite->setPicture(texture);
    sprite->setVisible(true);
    // The middle of the part, taken from the target's own space into its parent's. A part at 100,
    // 450 of size 80 by 100 has its middle at 140, 500. The pieces must therefore be placed in
    // that same space, and a target that moves later doesn't take the solved positions along.
    m_loosePieces.push_back({&object, target.nodeToParent() * Point{part.midX(), part.midY()}});
}

// The texture is made before the image is moved into the list. The list owns both, so the plain
// pointer returned is good while the controller lives. It is null when no texture could be made,
// and then nothing is kept.
Texture* JigsawController::keep(Image image) {
    Texture* texture = Texture::create(image);
    if (texture) m_pictures.emplace_back(texture, std::move(image));
    return texture;
}

void JigsawController::snapPieceIfInPlace(QzObject* object) {
    const auto piece =
        std::ranges::find(m_loosePieces, object, [](const Piece& each) { return each.object.get(); });
    // A null object is tested as well, since it could equal an empty weak reference in the list.
    Node* node = object && piece != m_loosePieces.end() ? object->getEngineNode() : nullptr;
    // A piece exactly at the radius doesn't snap yet, so a radius of 0 never snaps.
    if (!node || node->position().distance(piece->solvedPosition) >= m_snapRadius) return;
    qzPrint("Snapped piece!\n");
    node->run(QZMoveTo::create(snapSeconds, piece->solvedPosition));
    // Erased after its position has been read and before the page is told. Further moves of the
    // same finger then no longer find the piece, and can't count it twice.
    m_loosePieces.erase(piece);
    // Settled before the first notification, so nothing that it sets off can change the answer.
    const bool solved = --m_missingPieces == 0;
    m_creative.executeTargetedNotification("pieceSnappedToPlace", object);
    if (solved) m_creative.executeNotification("puzzleSolved", object);
}

}  // namespace
}  // namespace JigsawTool

void registerJigsawPuzzleControllers() {
    ControllersFactory::instance().add<JigsawTool::JigsawController>("JigsawPuzzleController");
}
