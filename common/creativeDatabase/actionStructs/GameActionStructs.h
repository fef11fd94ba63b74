#pragma once

#include "QzActionStructBase.h"

// What the built-in games and menus do. Code makes these actions while it builds a board. One that content
// names knows no board and does the first thing; the two menus do nothing then.

class QzObjectStructActionsMenu;
class QzObjectStructBakingIndicator;
class QzObjectStructCompoundRecordable;
class QzObjectStructCountingGame;
class QzObjectStructFindItemInScene;
class QzObjectStructGamesMenu;
class QzObjectStructJigsawPuzzle;
class QzObjectStructMemoryGame;
class QzObjectStructMilkShake;
class QzObjectStructPaintGame;
class QzObjectStructServeItGame;

inline constexpr MemberClass CServeItTypeEnum{"The type of the serve-it action.", CServeItTypeEnumData};
inline constexpr MemberClass CNumberOfFrames{"The number of animation frames.", 0, 99};

// `Command` lists what the game can be told; `Game` is the record with its settings. Commands that don't need
// it work without.
template <class Command, class Game, Command first = Command{}>
struct GameAction : ActionStruct<GameAction<Command, Game, first>> {
    Command command = first;
    stage::Weak<Game> gameStruct;
};

// --- Menus

enum class GamesMenuCommand { none = -1, open, close, setSelection, clearSelection, startGame, cleanUp };
struct QzActionStructGamesMenu
    : ActionStruct<QzActionStructGamesMenu,
                   GameAction<GamesMenuCommand, QzObjectStructGamesMenu, GamesMenuCommand::none>> {
    std::string gameId;  // to select
};

enum class ActionsMenuCommand { none = -1, open, close, cleanUp };
using QzActionStructActionsMenu =
    GameAction<ActionsMenuCommand, QzObjectStructActionsMenu, ActionsMenuCommand::none>;

enum class LanguagesMenuCommand { open = 0, setLanguage = 3 };
struct QzActionStructLanguagesMenu : ActionStruct<QzActionStructLanguagesMenu> {
    LanguagesMenuCommand command = LanguagesMenuCommand::open;
    std::string language;  // to set
};

// --- Boards

enum class FindItemCommand {
    reset,
    start,
    startTurn,
    closeTurn,
    end,
    showReadAlong,
    success,
    failure,
    particleHint,
    colorHint,
    moveHint
};
using QzActionStructFindTheItem = GameAction<FindItemCommand, QzObjectStructFindItemInScene>;

enum class CountingGameCommand { clean, start, itemTouched, playInstruction, playNumber, end, showReadAlong };
using QzActionStructCountingGame = GameAction<CountingGameCommand, QzObjectStructCountingGame>;

enum class MemoryGameCommand { clean, start, startLevel, itemClicked, end, flipEnded, startAnimationEnded };
using QzActionStructMemoryGame = GameAction<MemoryGameCommand, QzObjectStructMemoryGame>;

enum class JigsawCommand {
    clean,
    start,
    end,
    toIndex,
    toNext,
    toPrev,
    openSelectionDialog,
    closeSelectionDialog,
    showHidePiecesOnDeck,
    toNextOrDialog  // the selection dialog opens after the last puzzle
};
struct QzActionStructJigsawPuzzle
    : ActionStruct<QzActionStructJigsawPuzzle, GameAction<JigsawCommand, QzObjectStructJigsawPuzzle>> {
    unsigned puzzleIndex = 0;  // for toIndex
};

enum class PaintGameCommand {
    clean,
    start,
    end,
    nextColoringPage,
    prevColoringPage,
    setColoringPage,
    setColorMode,
    setStickersMode,
    setBrushMode,
    setSettingsMode,
    addSticker,
    erase,
    openSelectionDialog,
    removeObjectIfNeeded,
    askBeforeErasing,
    replaceBrush,
    createTransformableObject = 17,
    stopTouchParticles,
    fixStructure,
    unloadDesigner = 21,
    eraseDesign,
    saveDesign
};
struct QzActionStructPaintGame
    : ActionStruct<QzActionStructPaintGame, GameAction<PaintGameCommand, QzObjectStructPaintGame>> {
    int argument = 0;  // which page, sticker or brush
};

enum class RecordableCommand { start, init, stop, play };
using QzActionStructRecordableObject = GameAction<RecordableCommand, QzObjectStructCompoundRecordable>;

enum class StarsDialogCommand { show, startTimer, explode, addTail, removeTail, close };
struct QzActionStructStarsDialog : ActionStruct<QzActionStructStarsDialog> {
    StarsDialogCommand command = StarsDialogCommand::show;
};

// The one game that content can command by name.
struct QzActionStructServeItGame : ActionStruct<QzActionStructServeItGame> {
    CBaseEnum serveItTypeEnum{*this, "qzServeItTypeEnum", CServeItTypeEnum};
    stage::Weak<QzObjectStructServeItGame> gameStruct;
};

// --- Cooking

struct QzActionStructMixingAnimation : ActionStruct<QzActionStructMixingAnimation> {
    CBaseFloat actionDuration{*this, "qzActionDuration", CActionDuration, 0, Check};
    CBaseInt numberOfFrames{*this, "qzNumberOfFrames", CNumberOfFrames, 0, Check};
};

struct QzActionStructRollingAnimation : ActionStruct<QzActionStructRollingAnimation> {
    CBaseString upSound{*this, "qzUpSound", CSoundFile, "", File};
    CBaseString downSound{*this, "qzDownSound", CSoundFile, "", File};
    CBaseFloat actionDuration{*this, "qzActionDuration", CActionDuration};
};

// Rewards a bite with a sound and particles.
struct QzActionStructBiting : ActionStruct<QzActionStructBiting> {
    CBaseStringList successSoundList{*this, "qzSuccessSoundList", CGameSuccessSoundList, File};
    CBaseString successParticle{*this, "qzSuccessParticle", CParticlesPlist, "", File};
    CBaseString notificationIdentifyer{*this, "qzNotificationIdentifyer", CNotificationIdentifyer};
};

struct QzActionStructMilkshakeEntrance : ActionStruct<QzActionStructMilkshakeEntrance> {
    stage::Weak<QzObjectStructMilkShake> milkShakeObject;
};

struct QzActionStructBakingIndicator : ActionStruct<QzActionStructBakingIndicator> {
    bool reset = false;
    bool firstObject = false;  // or the second one that is baked
    stage::Weak<QzObjectStructBakingIndicator> gameStruct;
};
