#include <gtest/gtest.h>
#include <stdlib.h>

#include "Registrations.h"
#include "Run.h"
#include "TestFolders.h"

// As for the programs that tests run (RunProgram.h): the leak check may crash at the end otherwise, or finds leaks
// of the graphics driver.
extern "C" const char* __asan_default_options() { return "intercept_tls_get_addr=0"; }
extern "C" const char* __lsan_default_options() { return "print_suppressions=0"; }
extern "C" const char* __lsan_default_suppressions() { return "leak:libgallium"; }

struct Reset : testing::EmptyTestEventListener {
    void OnTestEnd(const testing::TestInfo&) override { resetProcess(); }
};

int main(int argumentCount, char** arguments) {
    testing::InitGoogleTest(&argumentCount, arguments);
    // The tests run side by side and leave no cores to threads of the software driver, which with them would
    // also keep a varying number of deleted pictures.
    setenv("LP_NUM_THREADS", "0", 1);
    // SDL looks for the desktop's message bus. Where none runs, that would start one, or leave memory behind.
    setenv("DBUS_SESSION_BUS_ADDRESS", "disabled:", 1);
    const TestFolders folders;
    registerEverything();
    testing::UnitTest::GetInstance()->listeners().Append(new Reset);
    return RUN_ALL_TESTS();
}
