#pragma once
#include "framework/core/config/BaseGameConfigController.h"
#include "game/lobby/tiles/ITileInfo.h"

namespace Com::Velquor::Corvane {

struct SlotsConfigVO;

ENUM(SlotTileTickerTypeEnum, None, NoTicker, Standard, Mystery)

// A game that the lobby can show: its tiles, its launcher and the bet levels that the launcher offers.
struct GameLauncherVO : BaseValueObject, ITileInfo {
    Ptr<SlotsConfigVO> BaseGameConfigVo() const;
    SlotTileTickerTypeEnum TickerTypeEnum() const;
    List<int> LobbyLauncherBetLevelsList() const;
    List<int> HighRollerLauncherBetLevelsList() const;
    // Whether the game's page in the lobby offers this bet level, counted from 1. The high-roller room also offers the levels of the usual
    // lobby.
    bool ShouldLauncherShowBetLevel(int level, bool isHighRoller, bool isInvitational) const;

    CasinoGamesEnum CasinoGameEnum() const override;
    const std::string& TileId() const override { return Id; }
    const std::string& TileAssetId(bool isHalf) const override { return isHalf ? HalfTileAssetId : FullTileAssetId; }
    const std::string& TileAnimationV2AssetId() const override { return TileAnimationV2AssetId_; }
    const std::string& ContextId() const override { return CasinoGame; }
    const std::string& FavoriteId() const override { return CasinoGame; }
    std::string TickerAssetId(bool isHalf) const override;
    bool Popular() const override { return Popular_; }
    std::string Category() const override { return Category_; }
    bool IsHighRoller() const override;
    bool IsHighRollerOnly() const override;

    std::string Title;
    int DisplayOrder = 0;
    bool ComingSoon = false, Featured = false, New = false;
    std::string CasinoGame, BaseGameConfigId;
    std::string TileAssetId_, TileAnimationAssetId; // both only for GamesListView, the lobby's simpler row of tiles for weak devices
    std::string LauncherAssetId;
    std::string TileTickerText, TileJackpotText, TileGlowColor; // two text styles and a colour, only for GamesListView
    std::string TickerType, OverrideJpTitle;
    bool MysteryJPOnly = false;
    std::string LobbyLauncherBetLevels, HighRollerLauncherBetLevels;
    int StackedTickers = 0;
    std::string FullTileAssetId, FullTickerAssetId, HalfTileAssetId, HalfTickerAssetId, TileAnimationV2AssetId_;
    bool HalfSized = false, Popular_ = true;
    std::string Category_, Label;
    int UnlockLevel = 0; // the backend excludes the game below that player level

    FIELDS(GameLauncherVO, BaseValueObject, Title, DisplayOrder, ComingSoon, Featured, New, CasinoGame, BaseGameConfigId, TileAssetId_,
           TileAnimationAssetId, LauncherAssetId, TileTickerText, TileJackpotText, TileGlowColor, TickerType, OverrideJpTitle,
           MysteryJPOnly, LobbyLauncherBetLevels, HighRollerLauncherBetLevels, StackedTickers, FullTileAssetId, FullTickerAssetId,
           HalfTileAssetId, HalfTickerAssetId, TileAnimationV2AssetId_, HalfSized, Popular_, Category_, Label, UnlockLevel)
};

class GamesLauncherConfigController : public BaseGameConfigController<GameLauncherVO> {
public:
    // Returns null if no row is for this game.
    Ptr<GameLauncherVO> GetByCasinoGame(CasinoGamesEnum game) const;

    using BaseGameConfigController::UpdateData;
    void UpdateData(RowsById rows) override;

private:
    mutable Dictionary<CasinoGamesEnum, Ptr<GameLauncherVO>> byGame;
};

}
