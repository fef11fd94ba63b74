from kit import *

picture("progressbarBG.png", svg(420, 44, '<rect x="2" y="2" width="416" height="40" rx="20" fill="#fdfaf2" '
                                          'stroke="#e99a62" stroke-width="4"/>'))
picture("progressbar.png", svg(404, 28, '<rect width="404" height="28" rx="14" fill="#6fae7c"/>'))
