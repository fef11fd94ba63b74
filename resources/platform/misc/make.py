from kit import *

picture("activityindicator.png", svg(64, 64, "".join(
    f'<circle cx="32" cy="8" r="6" fill="#e99a62" opacity="{(i + 1) / 8}" transform="rotate({i * 45} 32 32)"/>'
    for i in range(8))))
