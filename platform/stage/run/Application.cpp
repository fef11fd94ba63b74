#include "Application.h"

namespace stage {

namespace {
Application* application = nullptr;
}

Application* Application::get() { return application; }

Application::Application() { application = this; }

Application::~Application() {
    if (application == this) application = nullptr;
}

}  // namespace stage
