#include "Application.h"

namespace stage {

namespace {
Application* application = nullptr;
}

Application* Application::get() { return application; }

Application::Application() {
    application = this;
    s_quitting = s_failed = false;  // as the one before may have ended
}

Application::~Application() {
    if (application == this) application = nullptr;
}

}  // namespace stage
