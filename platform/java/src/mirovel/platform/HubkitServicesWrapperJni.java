package mirovel.platform;

/** How far the services have come. */
final class HubkitServicesWrapperJni {
    static native void onConfigurationReady();
    static native void onSplashScreenAdded();
    static native void onSplashScreenDone();
    static native void onHubkitReady();
}
