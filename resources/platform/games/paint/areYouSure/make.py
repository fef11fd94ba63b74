"""The question before a painting is erased."""
from kit import *

picture("../AreYouSureBackground.png", svg(660, 440, '''<rect y="6" width="660" height="434" rx="36" fill="#2d4a5c" opacity=".25"/>
    <rect width="660" height="432" rx="36" fill="#fdfaf2"/>
    <rect x="12" y="12" width="636" height="408" rx="26" fill="none" stroke="#e99a62" stroke-width="3" stroke-dasharray="10 8"/>'''))
picture("../AreYouSureQuestion.png", svg(480, 236, f'''<image href="../../../../../content/pictures/pip.svg" x="160" y="6" width="160" height="150"/>
    {lettering("Wipe it all away?", 240, 216, 56)}'''))
picture("../AreYouSureNo.png", badge(128, "#d9705a", lettering("No", 0, 16, 48, "#fff")))
picture("../AreYouSureYes.png", badge(128, "#6fae7c", lettering("Yes", 0, 16, 48, "#fff")))
picture("../AreYouSureClose.png", badge(84, "#4a6c96", '<path d="M-17-17 17 17M17-17-17 17" stroke-width="12"/>'))
save("../button_tap_new.mp3", mix(.3, (0, blob(380, 820, .09)), (.04, pluck("G5", .4, .25))))
