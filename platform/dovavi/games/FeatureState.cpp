#include "FeatureState.h"

namespace WUX {

// Neither is destroyed: the services that states use may be gone by then.
FeatureStates& FeatureStates::ofPage() {
    static auto* const states = new FeatureStates;
    return *states;
}

FeatureStates& FeatureStates::ofBook() {
    static auto* const states = new FeatureStates;
    return *states;
}

void FeatureStates::endAll() {
    while (!m_states.empty()) {  // one that ends may still use an older one
        const stage::Ptr<FeatureState> state = std::move(m_states.back());
        m_states.pop_back();
        state->onEnd();
        state->scope.end();
        stage::releaseLater(state);
    }
}

}  // namespace WUX
