/*
 * CMService::exitApp has to turn Application::quitting() from false to true.
 */
#include <gtest/gtest.h>

#include "Application.h"
#include "CMService.h"

TEST(App, hearsThatItsBookWantsToEnd) {
    const stage::Application application;
    EXPECT_FALSE(stage::Application::quitting());
    WUX::CMService::exitApp();
    EXPECT_TRUE(stage::Application::quitting());
}
