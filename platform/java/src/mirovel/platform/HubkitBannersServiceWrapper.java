package mirovel.platform;

/**
 * The advertising strip: as high as the setting "banner" says, none without it. It lies at the bottom, or at the top with
 * "bannerAtTop on".
 */
public final class HubkitBannersServiceWrapper {
    private static final HubkitBannersServiceWrapper instance = new HubkitBannersServiceWrapper();

    public static HubkitBannersServiceWrapper instance() {
        return instance;
    }

    public boolean show() {
        if (!isActive()) return false;
        Desktop.showBanner(getAdHeight() * getDensity(), isAlignedToTop());
        HubkitBannersServiceDelegateJni.onBannerShown();
        return true;
    }

    public void hide() {
        Desktop.showBanner(0, false);
        HubkitBannersServiceDelegateJni.onBannerHidden();
    }

    public boolean isActive() {
        return getAdHeight() > 0;
    }

    public boolean shouldScaleScene() {
        return isActive();
    }

    public boolean isBlockingViewNeeded() {
        return false;
    }

    public boolean isAlignedToTop() {
        return Desktop.setting("bannerAtTop").equals("on");
    }

    public float getAdHeight() {
        String height = Desktop.setting("banner");
        return height.isEmpty() ? 0 : Float.parseFloat(height);
    }

    /** Frame pixels for one unit of the height. */
    public float getDensity() {
        return 1;
    }
}
