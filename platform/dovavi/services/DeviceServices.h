#pragma once

#include <cstdint>
#include <memory>
#include <string>

class ImagePickerController;

namespace WUX {

// Small things that a phone offers around the app. What a desktop lacks is journaled, and its answer can be
// set by a switch.

// Other apps, and the app's own page in the store.
class AppLauncher {
public:
    static void OpenApp(const std::string& bundleId, const std::string& link, const std::string& storeId);
    static void openStoreApp();
    static bool isLocalApp(const std::string& bundleId);  // installed; switch "app BUNDLE-ID installed"
    static std::string getAppVersion();
};

// A film that earns the child something. Ends in the notifications "rewardedAd…"; switch "reward success",
// "reward fail", else there is none to show.
class RewardedAdsService {
public:
    void show();
};
class RewardedAdsServiceFactory {
public:
    static RewardedAdsService* getRewardedAdsService();
};

// "Please wait", until hidden.
class ProgressDialogService {
public:
    static void show();
    static void hide();
};

class LanguageService {
public:
    // Two letters: what was chosen, else the computer's language, else "en". Engine thread only.
    static std::string getPreferredLanguage(bool = false);
    // Kept over restarts; files are looked for in that language from now on. "" takes the choice back.
    static void setPreferredLanguage(const std::string& code);
};

class MemoryUsageService {
public:
    static uint64_t getUsedMemory();  // bytes
};

class CDeviceOrientation {
public:
    static int ms_val;
};

// Makes the object through which pages ask for photos. Filled by the player.
class ImagePickerControllerFactoryService {
public:
    virtual ~ImagePickerControllerFactoryService() = default;
    virtual ImagePickerController* getNewImagePickerController() = 0;  // belongs to the caller

    static void setInstance(std::unique_ptr<ImagePickerControllerFactoryService> factory) {
        s_instance = std::move(factory);
    }
    static ImagePickerControllerFactoryService* instance() { return s_instance.get(); }

private:
    static std::unique_ptr<ImagePickerControllerFactoryService> s_instance;
};

}  // namespace WUX

using WUX::AppLauncher;
using WUX::CDeviceOrientation;
using WUX::ImagePickerControllerFactoryService;
using WUX::ProgressDialogService;
using WUX::RewardedAdsServiceFactory;
