from kit import *

picture("activityindicator.png", svg(64, 64, "".join(
    f'<circle cx="32" cy="8" r="6" fill="#e99a62" opacity="{(i + 1) / 8}" transform="rotate({i * 45} 32 32)"/>'
    for i in range(8))))

# For closing a page of information.
round_button("wu_close_info.png", "#d9705a", '<path d="M-18-18 18 18M18-18-18 18" stroke-width="11"/>')
save("x_info.mp3", blob(620, 300, .09))
