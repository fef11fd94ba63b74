#include "CQZActionsInterfaces.h"
#include "DoctorController.h"
#include "IImageReplacer.h"
#include "Random.h"

namespace DoctorGame {

// "MixingMiniGame": a recipe. Content activates each "N.ingredient.…" with the number of its image, and each
// "N.instruction.…" with the number of its step, both from 1. "start" draws an ingredient for each step,
// whose object then shows that image. These ingredients and "N.finalizer" are dragged to "N.container", in
// any order: "stagestart.0", "stagestart.1" and so on, at last "finished". "restart" forgets all activations.
class MixingMiniGameController : public DoctorController {
public:
    explicit MixingMiniGameController(const ControllerContext& context)
        : DoctorController(context, sentTo("MixingMiniGame")) {
        onMessage("activate",
                  [this](const Object& object, const Params& params) { activate(object, params); });
        onMessage("start", [this](const Params&) { updateInstructionsIngredients(); });
        onMessage("restart", [this](const Params&) { init(); });
        takeTouchMessages();
        init();
    }

private:
    void init() {
        m_ingredients.clear();
        m_remaining.clear();
        m_imageNumbers.clear();
        m_instructions.clear();
        m_container = findPart("container");
        m_finalizer = findPart("finalizer");
    }
    Object findPart(const std::string& suffix) const {
        const Object part = find(fullName(suffix));
        if (!part) xmlError("MixingMiniGame " + fullName(suffix) + " not found");
        return part;
    }

    void activate(const Object& object, const Params& params) {
        const bool isIngredient = idBegins(object, "ingredient.");
        if (!isIngredient && !idBegins(object, "instruction."))
            return xmlError("MixingMiniGame illegal activation (" + idOf(object) + "). Must start with: " +
                            fullName("ingredient.") + "or with: " + fullName("instruction."));
        if (isIngredient) m_ingredients.add(object);
        if (params.empty())
            xmlError("MixingMiniGame illegal activation - Must specify group index ");
        else if (isIngredient)
            m_imageNumbers[object] = intParam(params, 0);
        else
            m_instructions[intParam(params, 0)] = object;
    }

    void updateInstructionsIngredients() {
        stage::Random::reseed();
        m_remaining.clear();
        m_instructionOf.clear();
        m_accepted = 0;
        std::vector<Object> free = m_ingredients.all();  // one that was activated twice has two chances
        int64_t expected = 1;
        for (const auto& [step, instruction] : m_instructions) {
            if (step > expected) leaveOut(expected, "instruction");
            expected = std::max(expected, int64_t(step) + 1);
            if (!instruction || free.empty()) {
                leaveOut(step, instruction ? "free ingredient" : "instruction");
                continue;
            }
            const Object drawn = free[size_t(stage::Random::below(int(free.size())))];
            std::erase(free, drawn.get());
            m_remaining.add(drawn);
            m_instructionOf[drawn] = instruction;
            if (IImageReplacer* images = CQZActionsInterfaces::ms_pImageReplacer)
                images->replaceSpriteImage(instruction.get(), std::max(m_imageNumbers[drawn], 0) - 1);
        }
        m_remaining.add(m_finalizer);
        post("stagestart.0", m_touchedObject);
    }
    void leaveOut(int64_t step, const std::string& missing) const {
        xmlError("MixingMiniGame " + name() + " has no " + missing + " for step " + std::to_string(step));
    }

    void touchBegan(const Object& object) override { m_touchedObject = object; }
    void touchEnded(const Object&) override { m_touchedObject = {}; }

    // Each movement over the container is judged anew: what was right once is wrong from then on.
    void touchMoved(const Object&) override {
        const Object object = m_touchedObject;
        if (!isOver(object, m_container)) return;
        if (!m_remaining.contains(object)) return tell(object, "wrongingredient");
        const Object instruction = m_instructionOf[object];
        m_remaining.remove(object);
        tell(object, "rightingredient");
        if (m_remaining.empty()) return post("finished", object);
        post("stagestart." + std::to_string(++m_accepted), object);
        tell(instruction, "ingredientused");
    }

    Object m_container, m_finalizer, m_touchedObject;
    ObjectList m_ingredients, m_remaining;
    ObjectMap<int> m_imageNumbers;
    ObjectMap<Object> m_instructionOf;
    std::map<int, Object> m_instructions;
    int m_accepted = 0;
};

void registerMixingMiniGame(ControllersFactory& controllers) {
    controllers.add<MixingMiniGameController>("MixingMiniGame");
}

}  // namespace DoctorGame
