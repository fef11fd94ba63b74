#include "MenuItem.h"

namespace stage {

bool MenuItem::init(Callback callback) {
    m_callback = std::move(callback);
    return init();
}

void MenuItem::activate() {
    if (!m_enabled || !m_callback) return;
    const Callback callback = m_callback;  // it may replace itself
    callback(this);
}

}  // namespace stage
