/*
 * Draws on a render texture of the open page wherever the finger is: strokes stamp the picture of
 * a node along the way of the finger, and fills flood the area under it. Both go through
 * canvasUnderFinger, which checks the switches in Brush and makes a canvas when the page has none
 * on stage. The area must have been set by createTexture before that. PaintedCanvas holds the
 * canvas, its area and the particles, while FilledBorder remembers the borders of fills, which
 * strokes partly clear again. A separate check measures how much of a texture is transparent and
 * reports it by a notification.
 */
#include "Painting.h"

#include <cmath>
#include <cstring>

#include "Actions.h"
#include "AuthorMessage.h"
#include "BrushSprite.h"
#include "CActionsFactory.h"
#include "CQZActionsInterfaces.h"
#include "ColorStructs.h"
#include "Director.h"
#include "FindObjects.h"
#include "FloodFill.h"
#include "ForEachLayer.h"
#include "GameHelpers.h"
#include "IParticlesSystemProvider.h"
#include "ITouchPointProvider.h"
#include "ImageUtils.h"
#include "KeptPixels.h"
#include "LayerStructs.h"
#include "LogicStructs.h"
#include "ParticleSystem.h"
#include "PostNotification.h"
#include "ScaleStructs.h"
#include "Scene.h"
#include "Units.h"
#include "qzLog.h"

using namespace stage;

RenderTexture* PaintedCanvas::createTexture(const QzLayer* layer) {
    Node* plane = layer ? layer->getEngineNode() : nullptr;
    canvas = plane ? RenderTexture::create(int(area.width), int(area.height)) : nullptr;
    if (!canvas) return nullptr;
    // The position is the middle of the canvas, taken from the truncated size because the texture
    // has whole pixels. With an area 301.7 wide that starts at 10, the texture is 301 wide and its
    // middle lies at 160.5, so its left edge is exactly at 10. Half of 301.7 would move it to
    // 10.35 and blur the picture.
    canvas->setPosition(area.origin() + Point{std::trunc(area.width), std::trunc(area.height)} / 2);
    plane->addChild(canvas.get(), 100);
    return canvas.get();
}

void PaintedCanvas::remove() {
    if (canvas) canvas->removeFromParent();
    canvas = nullptr;
    removeParticles();
}

void PaintedCanvas::removeParticles() {
    if (particles) particles->removeFromParent();
    particles = nullptr;
}

// Keeps the pointer, unlike removeParticles, so followWithParticles makes no second system as long
// as this one exists.
void PaintedCanvas::stopParticles() const {
    if (auto* system = dynamic_cast<ParticleSystem*>(particles.get())) system->stop();
}

namespace {

// --- The canvas and the brush

stage::Action* CQZCreateTexture(const QzActionStructBase&, const ActionInfo& info) {
    // All the work is done while the group is being set up. Null is returned because nothing is
    // left to play.
    const QzObject* object = info.pQzObject.get();
    if (!object) return nullptr;
    PaintedCanvas& painted = PaintedCanvas::get();
    // The corners are in percent and y grows upwards. From 10 to 60 across and from 20 to 80
    // upwards gives an area half as wide as the page and 60 percent of its height.
    const Point corner =
        percentageToLocation({object->bottomLeftX.getFloat(), object->bottomLeftY.getFloat()});
    // Whole points, so that a pixel of the canvas is a pixel of the page.
    painted.area = {std::round(corner.x), std::round(corner.y),
                    xPercentageToPoint(object->topRightX.getFloat() - object->topLeftX.getFloat()),
                    yPercentageToPoint(object->topLeftY.getFloat() - object->bottomLeftY.getFloat())};
    // An object that is a render texture itself becomes the canvas. For any other object this is
    // null, and the first touch makes a canvas on the area.
    painted.canvas = dynamic_cast<RenderTexture*>(object->getEngineNode());
    if (!painted.canvas) painted.particles = nullptr;
    return nullptr;
}

void CQZSetBrushThickness(const QzActionStructScale& data, const ActionInfo&) {
    // paintWith reads the scale and the colour afresh on each call, so a change counts from the
    // next piece of a stroke on.
    Brush::get().scale = data.scaleTo.getFloat();
}

void CQZSetBrushColor(const QzActionStructDurationRgb& data, const ActionInfo&) {
    Brush::get().color = CCreativeStructHelper::getColor(data);
}

// One function for each switch, with the member chosen at compile time. Just the number 1 turns it
// on; any other value turns it off.
template <bool Brush::*which>
void setBrushSwitch(const QzActionStructValue& data, const ActionInfo&) {
    Brush::get().*which = data.intValue.getInt() == 1;
}

// What a finger paints on now, and where it is in the space of that canvas's parent; null when there is none.
RenderTexture* canvasUnderFinger(const ActionInfo& info, Point& finger) {
    const ITouchPointProvider* touches = CQZActionsInterfaces::ms_pTouchPointProvider;
    // The switches come before getTouchPoint, which writes the position to `finger`.
    if (!Brush::get().enabled || Brush::get().rests || !touches || !touches->getTouchPoint(finger))
        return nullptr;
    PaintedCanvas& painted = PaintedCanvas::get();
    // A canvas that has left the stage can't be seen any more, so it is replaced like a missing
    // one.
    if ((!painted.canvas || !painted.canvas->onStage()) && !painted.createTexture(info.pQzLayer.get()))
        return nullptr;
    // The area is in the space of the parent, too, so callers get a position on the canvas by
    // subtracting the origin of the area.
    finger = painted.canvas->parent()->toNode(finger);
    return painted.canvas.get();
}

void followWithParticles(const std::string& file, Point finger, const ActionInfo& info) {
    PaintedCanvas& painted = PaintedCanvas::get();
    IParticlesSystemProvider* provider = CQZActionsInterfaces::ms_pParticlesSystemProvider;
    // A system that exists is only moved, even if `file` names another one. That is why a new
    // touch and each fill call removeParticles first.
    if (!painted.particles && !file.empty() && provider)
        if (auto* made = dynamic_cast<ParticleSystem*>(
                provider->produceParticleSystem(info.pQzObject.get(), file, false))) {
            made->removeWhenFinished = true;
            made->reset();
            // The canvas must exist here; callers have it from canvasUnderFinger. 201 puts the
            // particles in front of a canvas that createTexture added at 100.
            painted.canvas->parent()->addChild(made, 201);
            painted.particles = made;
        }
    if (painted.particles) painted.particles->setPosition(finger);
}

// --- What fills leave for the next ones

// The colours that the border has from earlier fills. It stays one as long as nothing else is painted there:
// otherwise each fill would take another pixel of a line.
class FilledBorder : public WUX::FeatureState {
public:
    // `seen` tells whether the child sees the colour of the area at a pixel.
    template <class Seen>
    void fill(Image& canvas, PixelArea area, int x, int y, Color4 paint, Seen seen) {
        m_width = canvas.width();
        // One entry for each pixel of four bytes. The entries of earlier fills stay, and new ones
        // are empty, which means no border.
        m_colors.resize(canvas.bytes().size() / 4);
        // These copy what they use: a byte that is written could change anything that they only refer to.
        const auto at = [width = size_t(m_width)](int column, int row) { return row * width + column; };
        auto* const colors = m_colors.data();
        auto* const pixels = reinterpret_cast<Color4*>(canvas.bytes().data());
        // A mark counts only while the canvas still has that colour there. Once something else is
        // painted over it, the pixel is an ordinary one again.
        const auto isBorder = [=](int column, int row) {
            const Color4 color = colors[at(column, row)];
            return color.a && color == pixels[at(column, row)];
        };
        // The area is asked first, because the other two tests would read outside their arrays for
        // a pixel beyond it.
        const auto isInside = [=](int column, int row) {
            return area.contains(column, row) && seen(column, row) && !isBorder(column, row);
        };
        // Tries the 3 by 3 pixels around the finger: i = 0 is one column and one row back, i = 5
        // is the next column in the same row. The loop ends as soon as the start is no longer on a
        // border. If no neighbour is inside, the start stays where it is.
        for (int i = 0; i < 9 && isBorder(x, y); ++i)  // the finger means the area beside it
            if (isInside(x + i % 3 - 1, y + i / 3 - 1)) x += i % 3 - 1, y += i / 3 - 1;
        floodFill(area, x, y, Neighbours::sidesAndCorners, [=](int column, int row) {
            // Must be asked before the two writes below, since isBorder compares just those
            // values.
            const bool flowsOn = isInside(column, row);
            pixels[at(column, row)] = paint;
            // Where the flood stops, the pixel is painted as well and marked. If a red area is
            // filled blue later, its red border pixel looks like the area, but the mark stops the
            // flood there instead of letting it run on into the line.
            colors[at(column, row)] = flowsOn ? Color4{} : paint;
            return flowsOn;
        });
    }

    // A stroke in the colour of the border may join what the border parted.
    void paintOver(const std::vector<Point>& stamps, Size brush) {
        // Before the first fill there are no entries, so the height is 0 and nothing is cleared;
        // m_width starts at 1 to keep this division valid.
        const Rect all{0, 0, float(m_width), float(m_colors.size() / m_width)};
        // The square that fits into a circle has about 0.7 of its diameter: for a brush of 40 it
        // is 28 wide, and its corners are 19.8 from the middle. So no mark is cleared that a round
        // brush didn't reach.
        const Size inner{brush.width * 0.7f, brush.height * 0.7f};  // a brush may be round
        for (const Point at : stamps) {
            // Cut to the canvas, or a stamp at the edge would write outside the array.
            const Rect painted =
                all.intersected({at.x - inner.width / 2, at.y - inner.height / 2, inner.width, inner.height});
            for (int i = 0; i < int(painted.height); ++i)
                std::fill_n(m_colors.begin() + size_t(int(painted.y) + i) * m_width + int(painted.x),
                            int(painted.width), Color4{});
        }
    }

private:
    int m_width = 1;
    std::vector<Color4> m_colors;
};

// --- Strokes

// From the end of the stroke along what the finger has reported since, about one for each point of the way.
std::vector<Point> stampsSince(Point& last, const std::vector<Point>& reported) {
    std::vector<Point> stamps;
    for (const Point next : reported) {
        // From 0 to 4.5 along a line the stamps are at 0, 1, 2 and 3. The reported point itself
        // isn't among them: the next piece starts there with i = 0. `last` is the caller's, so it
        // carries the end over to the next call.
        const float distance = std::hypot(next.x - last.x, next.y - last.y);
        if (distance > 1 && Brush::get().fillsGaps)
            for (int i = 0; i < int(distance); ++i)
                stamps.push_back(last + (next - last) * (float(i) / distance));
        else
            stamps.push_back(next);
        last = next;
    }
    return stamps;
}

void paintWith(const Node* picture, const ActionInfo& info) {
    Point finger;
    RenderTexture* canvas = canvasUnderFinger(info, finger);
    if (!canvas) return;
    PaintedCanvas& painted = PaintedCanvas::get();
    ITouchPointProvider& touches = *CQZActionsInterfaces::ms_pTouchPointProvider;
    std::vector<Point> reported;
    for (const Point point : touches.movePoints())
        reported.push_back(canvas->parent()->toNode(point) - painted.area.origin());
    // Each reported point is used once; the next call gets only what came since.
    touches.clearMovePoints();

    // The exchange stores the new session and returns the one before, so this is true once for
    // each touch.
    const bool isNewTouch =
        std::exchange(painted.touchSession, touches.getTouchSessionID()) != touches.getTouchSessionID();
    if (isNewTouch) painted.removeParticles();
    Brush& settings = Brush::get();
    const bool beginsStroke = !settings.lastPoint;
    if (beginsStroke || isNewTouch) settings.lastPoint = finger - painted.area.origin();
    auto* brush = Mirovel::Platform::Paint::BrushSprite::create(dynamic_cast<const Sprite*>(picture));
    // Without a last point the call above has only set one, and the stroke starts with the next
    // call.
    if (beginsStroke || !brush) return;

    brush->setAlphaBlend(770, 1);  // GL_SRC_ALPHA, GL_ONE
    brush->setScale(settings.scale);
    brush->setColor(Qz2Engine::color3B(settings.color));
    // A new touch makes one stamp under the finger. A line from the old last point would join two
    // separate strokes.
    const std::vector<Point> stamps =
        isNewTouch ? std::vector{*settings.lastPoint} : stampsSince(*settings.lastPoint, reported);
    KeptPixels::of(*canvas).paint(
        [&] { return settings.erases ? brush->eraseLine(stamps) : brush->drawLine(stamps); });
    // The state exists once there was a fill on this page. The size comes after setScale, so it is
    // that of the brush as painted.
    if (auto* border = WUX::findState<FilledBorder>()) border->paintOver(stamps, brush->boundingBox().size());
    followWithParticles(settings.touchMoveParticle, finger, info);
}

stage::Action* CQZPaint(const QzActionStructPaint& data, const ActionInfo& info) {
    // Happens when the action is made, not when it plays, so that the first call afterwards sets
    // the point without painting.
    if (data.resetLocation.getBool()) Brush::get().lastPoint.reset();
    if (!data.scale.atDefault())
        const ShowOnce told(
            "Using scale property under paint action is deprecated. Please remove the scale tag.");
    return Call::create([info](Node* node) { paintWith(node, info); });
}

// --- The bucket: it floods what the child sees in one colour, and the first pixel of its border

void CQZFill(const QzActionStructBase&, const ActionInfo& info) {
    Point finger;
    RenderTexture* canvas = canvasUnderFinger(info, finger);
    if (!canvas) return;
    PaintedCanvas& painted = PaintedCanvas::get();
    painted.removeParticles();
    KeptPixels& kept = KeptPixels::of(*canvas);
    const int width = std::min(int(painted.area.width), kept.pixels().width()),
              height = std::min(int(painted.area.height), kept.pixels().height());
    const Point seed = finger - painted.area.origin();
    RenderTexture* screen = RenderTexture::create(width, height);
    if (!screen) return qzLog(6, "QZ", "Could not create texture");
    // The last pixel is at width - 1, so the seed can be used as an index into the pixels below.
    if (!Rect{0, 0, float(width - 1), float(height - 1)}.contains(seed)) return;
    screen->begin();
    // Draws the whole scene, not just the canvas, since lines may belong to other pictures. The
    // shift and the unscaling make pixel (x, y) here the same place as (x, y) on the canvas.
    ImageUtils::drawScene(*Director::get().runningScene(), canvas->parent()->toWorld(painted.area.origin()),
                          {}, ImageUtils::unscaling(*canvas->parent()));
    screen->end();

    // A copy that stays as it was before the fill, so what is painted meanwhile doesn't change
    // where the flood goes.
    const std::vector<uint8_t> seen = screen->readPixels({0, 0, float(width), float(height)});
    const auto seenAt = [first = seen.data(), width](int x, int y) {
        return first + (size_t(y) * width + x) * 4;
    };
    const uint8_t* old = seenAt(int(seed.x), int(seed.y));
    const Color3 color = Qz2Engine::color3B(Brush::get().color);
    const Color4 paint{color.r, color.g, color.b, 255};
    // Where the child already sees the opaque colour nothing is filled, but the particles still
    // come.
    if (std::memcmp(old, &paint, 4) != 0)
        kept.change([&](Image& pixels) {
            // Here three bytes are compared, so a pixel belongs to the area by its colour,
            // whatever its alpha is.
            WUX::pageState<FilledBorder>().fill(
                pixels, {0, 0, width, height}, int(seed.x), int(seed.y), paint,
                [=](int x, int y) { return std::memcmp(seenAt(x, y), old, 3) == 0; });
        });
    followWithParticles(Brush::get().touchParticle, finger, info);
}

// --- How much was rubbed away

struct TransparencyChecks : WUX::FeatureState {};

void checkTextureforTransperancy(RenderTexture& texture, float percent) {
    const Size size = texture.texture()->size();
    const std::vector<uint8_t> bytes = texture.readPixels({0, 0, size.width, size.height});
    size_t transparent = 0;
    // Every fourth byte is an alpha, and below 10 of 255 it counts as transparent.
    for (size_t i = 3; i < bytes.size(); i += 4) transparent += bytes[i] < 10;
    // Multiplied out, so an empty texture needs no division and posts nothing. With 1000 pixels
    // and 50 percent, 501 transparent ones are enough and 500 are not.
    if (double(transparent) * 100 > double(percent) * double(bytes.size() / 4)) postNotification("2858");
}

// As large as the window, so what the pictures leave uncovered counts as transparent, too.
RenderTexture* picturesOf(const QzLayer& layer) {
    const Size window = Director::get().winSize();
    RenderTexture* texture = RenderTexture::create(int(window.width), int(window.height));
    if (!texture) return nullptr;
    texture->begin();
    for (const auto& object : layer.m_childObjects) {
        const int type = object->type.getEnum();
        if (object->getEngineNode() && (type == valueOf(CObjectsTypeEnumData, "regularSprite") ||
                                        type == valueOf(CObjectsTypeEnumData, "transformable")))
            object->getEngineNode()->visit();
    }
    texture->end();
    return texture;
}

void CQZCheckTransparent(const QzActionStructTransparentCheck& data, const ActionInfo& info) {
    auto* own = dynamic_cast<RenderTexture*>(info.pQzObject ? info.pQzObject->getEngineNode() : nullptr);
    if (!own && !WUX::findState<TransparencyChecks>()) return;
    const std::string name = data.data.getString();
    // With a name the first entry is null and skipped below; the layers found follow it. Each
    // texture is checked by itself, so several can post.
    std::vector<RenderTexture*> textures{name.empty() ? own : nullptr};
    forEachLayer(info.pQzScene.get(), [&](const QzLayer& layer) {
        if (!name.empty() && layer.m_tag != -1 && layer.name.getString() == name)
            textures.push_back(picturesOf(layer));
    });
    const float percent = data.percentageCompleted.getFloat();
    for (RenderTexture* texture : textures)
        if (texture) checkTextureforTransperancy(*texture, percent);
}

}  // namespace

// Books the state that CQZCheckTransparent looks for; its mere existence is the permission.
void allowTransparencyChecks() { WUX::bookState<TransparencyChecks>(); }

void registerPaintingActions(CActionsFactory& actions) {
    actions.add("createTexture", CQZCreateTexture);
    actions.add("paint", CQZPaint);
    actions.add("setBrushThickness", CQZSetBrushThickness);
    actions.add("setBrushColor", CQZSetBrushColor);
    actions.add("setEraseMode", setBrushSwitch<&Brush::erases>);
    actions.add("setPaintingEnable", setBrushSwitch<&Brush::enabled>);
    actions.add("setPaintingAlgoEnable", setBrushSwitch<&Brush::fillsGaps>);
    actions.add("fill", CQZFill);
    actions.add("checkTransparent", CQZCheckTransparent);
}
