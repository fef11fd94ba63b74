package mirovel.platform;

/** What becomes of the advertising strip. */
final class HubkitBannersServiceDelegateJni {
    static native void onBannerShown();
    static native void onBannerHidden();
    static native void onBannerFailed();
    static native void onBannerConfigurationUpdate();
}
