from arcade_art import *

clouds = "".join(borrowed("cloud.svg", x, y, 230 * size, 110 * size)
                 for x, y, size in ((90, 150, 1), (420, 50, .7), (690, 300, 1.2), (250, 420, .6)))
draw("balloonsbackground.jpg", 1024, 768,
     '<linearGradient id="sky" x2="0" y2="1"><stop stop-color="#9fd4e6"/><stop offset="1" stop-color="#f3f0d6"/></linearGradient>' +
     box(0, 0, 1024, 768, "url(#sky)", 0) + borrowed("sun.svg", 820, 10, 190, 190) + clouds +
     shape("M0 640C200 570 380 660 560 620S880 580 1024 640V768H0Z", "#c4dfc0") +
     shape("M0 700C240 640 420 720 640 680S920 670 1024 700V768H0Z", "#a3cf9d"))
