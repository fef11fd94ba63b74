#include "ControllerStructs.h"
#include "DoctorController.h"

namespace DoctorGame {

// "Moods", made by "initMoodController": the face shows the first of the moods that are on. The last mood is
// always on, and content shows it at the start. "setFaceSadOn" and "setFaceSadOff" switch the mood "Sad";
// "face.sad.show" and "face.sad.hide" tell what to draw.
class MoodController : public DoctorController {
public:
    explicit MoodController(const ControllerContext& context)
        : DoctorController(context, {"invalid message sent to FaceExpressions(", ")"}) {
        if (const auto* init = dynamic_cast<const QzInitMoodController*>(context.init))
            for (const std::string& mood : init->mood.getStringList()) m_moods.push_back({mood});
        if (m_moods.empty()) {
            xmlError("Controller " + name() + " has no moods: it needs initMoodController with a qzMood");
            return;
        }
        m_current = m_moods.size() - 1;
        m_moods.back().active = true;
        for (size_t i = 0; i < m_current; ++i)
            for (const bool on : {true, false})
                onMessage("setFace" + m_moods[i].name + (on ? "On" : "Off"), [=, this](const Params&) {
                    m_moods[i].active = on;
                    refreshFaceState();
                });
    }

private:
    struct MoodDescriptor {
        std::string name;
        bool active = false;
    };

    void refreshFaceState() {
        const auto first =
            size_t(std::ranges::find(m_moods, true, &MoodDescriptor::active) - m_moods.begin());
        if (first == m_current) return;
        postFace(".hide");
        m_current = first;
        postFace(".show");
    }

    void postFace(const char* word) const {
        std::string mood = m_moods[m_current].name;
        for (char& letter : mood)
            if (letter >= 'A' && letter <= 'Z') letter = char(letter - 'A' + 'a');
        postAsIs("face." + mood + word, {});
    }

    std::vector<MoodDescriptor> m_moods;
    size_t m_current = 0;
};

void registerMoods(ControllersFactory& controllers) { controllers.add<MoodController>("Moods"); }

}  // namespace DoctorGame
