/*
 * Remembers the application made last and two flags, for quitting and failure, which are raised
 * here and lowered when the next application is made.
 */
#include "Application.h"

namespace stage {

namespace {
Application* application = nullptr;
bool isQuitting = false, hasFailed = false;
}  // namespace

Application* Application::get() { return application; }

Application::Application() {
    application = this;
    isQuitting = hasFailed = false;  // as the one before may have ended
}

Application::~Application() {
    // An older application that ends after a newer one was made leaves that one registered.
    if (application == this) application = nullptr;
}

void Application::quit() { isQuitting = true; }
bool Application::quitting() { return isQuitting; }
void Application::fail() { hasFailed = true; }
bool Application::failed() { return hasFailed; }

}  // namespace stage
