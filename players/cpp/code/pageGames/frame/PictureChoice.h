#pragma once

#include "SelectionDialog.h"

// The dialog in which a child picks a jigsaw or a colouring page; both games have the same keys for it.
template <class Game>
SelectionDialogParams pictureChoiceOf(const Game& game) {
    SelectionDialogParams look;
    look.backgroundImage = game.imagesSelectionDialogImage.getStringSafely(0);
    look.closeButtonImage = game.imagesSelectionCloseButtonImage.getStringSafely(0);
    look.enterSound = game.selectionDialogEnterSound.getString();
    look.buttonTapSound = game.buttonTapSound.getString();
    look.widthPercent = game.selectionDialogWidth.getInt();
    look.heightPercent = game.selectionDialogHeight.getInt();
    look.position = game.imagesSelectionDialogPosition.getPos();
    look.closeButtonPosition = game.imagesSelectionCloseButtonPosition.getPos();
    look.createThumbnails = true;
    return look;
}
