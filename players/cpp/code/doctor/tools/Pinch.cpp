#include "DoctorController.h"
#include "GameHelpers.h"
#include "GestureListener.h"
#include "Numbers.h"

namespace DoctorGame {

// "Pinch": two fingers that close near an activated object "visit" it. "enableZoomIn" tells that none is
// left, also after "deactivate" or "deactivateAll". "activate" may bring, for all targets, how near the
// fingers must be, in percent of the window's width, and the largest scale that counts.
class PinchController : public DoctorController, public qzServices::GestureListener {
    using Recognizer = qzServices::GestureRecognizer;

public:
    explicit PinchController(const ControllerContext& context) : DoctorController(context, sentTo("Pinch")) {
        onMessage("activate",
                  [this](const Object& target, const Params& params) { activate(target, params); });
        onMessage("deactivate", [this](const Object& target, const Params&) { deactivate(target); });
        onMessage("deactivateAll", [this](const Params&) {
            m_targets.clear();
            post("enableZoomIn");
        });
        Recognizer::Instance().listen(*this, Recognizer::pinch);
    }
    void clean() override {
        Recognizer::Instance().stop(*this);
        DoctorController::clean();
    }

private:
    void activate(const Object& target, const Params& params) {
        m_targets.addOnce(target);
        if (params.size() > 0) m_pinchRadius = xPercentageToPoint(float(intParam(params, 0)));
        if (params.size() > 1 && !stage::leadingNumber(params[1], m_pinchScaleThreshold))
            m_pinchScaleThreshold = 0;
    }

    void deactivate(const Object& target) {
        m_targets.remove(target);
        if (m_targets.empty()) post("enableZoomIn");
    }

    void pinchGestureStarted() override {}  // no node is scaled
    void onPinch(float scale, stage::Point centre) override {
        if (!(scale <= m_pinchScaleThreshold)) return;
        const Object target = m_targets.first([&](const Object& object) {
            const stage::Node* node = object->getEngineNode();
            if (!node || !node->parent()) return false;
            const stage::Point apart = centre - node->parentToWorld() * node->position();
            return apart.x * apart.x + apart.y * apart.y < m_pinchRadius * m_pinchRadius;
        });
        if (!target) return;
        const std::string id = idOf(target);
        post("visit", target);
        tell(target, "visit");
        post(id + "visit", target);
        deactivate(target);
    }

    ObjectList m_targets;
    float m_pinchRadius = xPercentageToPoint(50), m_pinchScaleThreshold = 0.9f;
};

void registerPinch(ControllersFactory& controllers) { controllers.add<PinchController>("Pinch"); }

}  // namespace DoctorGame
