from arcade_art import *

SKY = '<linearGradient id="sky" x2="0" y2="1"><stop stop-color="#9fd4e6"/><stop offset="1" stop-color="#f3f0d6"/></linearGradient>'


def clouds(*places):
    return "".join(borrowed("cloud.svg", x, y, 230 * size, 110 * size) for x, y, size in places)


backdrop("balloonsbackground.jpg", SKY + box(-384, 0, 1792, 768, "url(#sky)", 0) + borrowed("sun.svg", 820, 10, 190, 190) +
         clouds((90, 150, 1), (420, 50, .7), (690, 300, 1.2), (250, 420, .6), (-260, 330, 1.1), (1110, 170, .9)) +
         shape("M-384 600C-220 540-110 680 0 640C200 570 380 660 560 620S880 580 1024 640S1250 700 1408 610V768H-384Z", "#c4dfc0") +
         shape("M-384 670C-240 740-130 738 0 700C240 640 420 720 640 680S920 670 1024 700S1270 740 1408 690V768H-384Z", "#a3cf9d"))

# Longer pages see more of the sky, and of the meadow.
flowers = "".join(at(x, y, star(9 + i % 3 * 2, (CREAM, YELLOW, "#f4a88c")[i % 3])) for i, (x, y) in enumerate(
    ((90, 1000), (330, 985), (610, 1004), (60, 1110), (250, 1080), (430, 1130), (560, 1076), (700, 1120), (140, 1215), (340, 1240), (520, 1200), (660, 1250),
     (70, 1330), (240, 1350), (450, 1320), (600, 1360))))
backdrop("balloonsbackground_portrait.jpg", SKY + box(0, -384, 768, 1408, "url(#sky)", 0) + borrowed("sun.svg", 560, 20, 190, 190) +
         clouds((60, 190, 1), (330, 70, .7), (460, 390, 1.2), (110, 560, .7), (420, 680, .6), (420, -130, 1), (60, -260, .8)) +
         shape("M0 850C150 780 280 880 430 840S660 800 768 850V1408H0Z", "#c4dfc0") +
         shape("M0 930C180 870 320 950 480 910S690 900 768 930V1408H0Z", "#a3cf9d") +
         shape("M0 1060C200 1110 380 1010 560 1050S700 1070 768 1050V1408H0Z", "#94c690") + flowers)
