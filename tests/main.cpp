#include <gtest/gtest.h>

#include "TestFolders.h"

int main(int argumentCount, char** arguments) {
    testing::InitGoogleTest(&argumentCount, arguments);
    const TestFolders folders;
    return RUN_ALL_TESTS();
}
