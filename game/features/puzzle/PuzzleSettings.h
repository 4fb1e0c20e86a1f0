#pragma once
#include "game/settings/OwnSettings.h"

namespace Com::Velquor::Corvane {

struct PuzzleSettings : SettingsReader {
    SETTING(Text, PuzzleAssetId)
    SETTING(Text, PuzzleFallbackTileAssetId)
    SETTING(Text, PuzzleNotificationAssetId)
    SETTING_AT(Text, PuzzlePointsId, PuzzlePointId, "PuzzlePoint")
    SETTING(Text, PuzzlePieceId, "PuzzlePiece")
    SETTING(Text, PuzzleFUEKey, "PuzzleIntro")
    SETTING(Text, PuzzleFUEAssetId)
};

}
