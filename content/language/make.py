from kit import *

for code, colour, hello, name in ("en", "#7db4c4", "Hello!", "English"), ("de", "#e99a62", "Hallo!", "Deutsch"):
    picture(f"{code}/lang_icon.png", badge(160, colour, lettering(hello, 0, 2, 30, "#fff") + lettering(name, 0, 25, 19, "#fff")))
