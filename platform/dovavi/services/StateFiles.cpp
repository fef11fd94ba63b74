/*
 * Finds a free numbered path in a folder of the state directory, without creating or reserving the
 * file itself.
 */
#include "StateFiles.h"

#include <filesystem>

#include "CMService.h"

namespace WUX {

std::string newStateFile(const std::string& folder, const std::string& extension) {
    const std::string place = CMService::getStateDir() + "/" + folder + "/";
    std::error_code ignored;
    std::filesystem::create_directories(place, ignored);
    // With 1.png and 3.png present, the answer is 2.png.
    int number = 1;
    while (std::filesystem::exists(place + std::to_string(number) + extension, ignored)) ++number;
    return place + std::to_string(number) + extension;
}

}  // namespace WUX
