#pragma once

void registerStickerBook();  // the paint object, the sticker book and its sliders
