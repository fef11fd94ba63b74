#include <gtest/gtest.h>

#include "Registrations.h"
#include "TestFolders.h"

int main(int argumentCount, char** arguments) {
    testing::InitGoogleTest(&argumentCount, arguments);
    const TestFolders folders;
    registerEverything();
    return RUN_ALL_TESTS();
}
