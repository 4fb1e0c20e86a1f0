#pragma once
#include "game/CasinoGamesEnum.h"
#include "game/casino/config/SlotPayRecords.h"
#include "game/casino/config/SlotReelRecords.h"
#include "game/casino/config/SlotWinRecords.h"

namespace Com::Velquor::Corvane {

// One game mode of one machine. Fields for several values, such as `Rows`, join them by "&". The functions look up other tables in the
// running game, so the backend can't call them.
struct SlotsConfigVO : BaseValueObject {
    Corvane::CasinoGamesEnum CasinoGamesEnum() const;
    Corvane::SlotsGameModeEnum GameModeEnum() const;
    Corvane::LineDisplayModeEnum LineDisplayModeEnum() const;
    Corvane::ReelsSpinModeEnum ReelsSpinModeEnum() const;
    ScattersConfigTypeEnum ScatterConfigTypeEnum() const;
    Ptr<SlotAudioConfigVO> AudioConfigVO() const;
    Ptr<SlotsPayTableVO> PayTableVO() const;

    const List<Ptr<SlotReelVO>>& ReelsVOs() const { return Resolved().reels; }
    int NumberOfReels() const { return ReelsVOs().Count(); }
    const List<Ptr<SlotReelSetVO>>& ReelSetsVOs() const { return Resolved().reelSets; }
    const List<Ptr<SlotSymbolVO>>& WildSymbolsVOs() const { return Resolved().wilds; }
    const List<Ptr<SlotSymbolVO>>& ScatterSymbolsVOs() const { return Resolved().scatters; }
    // Every symbol on the mode's reels once, in the order in which the reels list them.
    const List<Ptr<SlotSymbolVO>>& UniqueSymbolsVOs() const { return Resolved().uniqueSymbols; }
    const List<int>& RowsList() const { return Resolved().rows; }
    int ReelRows(int reelIndex) const { return RowsList()[reelIndex]; }

    const List<std::int64_t>& MultipliersList() const { return Resolved().multipliers; }
    const List<std::int64_t>& HighRollerMultipliersList() const { return Resolved().highRollerMultipliers; }
    // Returns the bet multiplier of a bet level. The levels 1 to 5 are the regular multipliers, and those from 6 on are for high rollers.
    std::int64_t GetMultiplierFromBetLevel(int betLevel) const;
    // Returns the bet level of a multiplier that the current game mode offers: from 1 for the regular ones, and from 6 for those of high
    // rollers.
    int GetSpinMultiplierBetLevel(std::int64_t bet) const;

    std::string GameEnum, SlotGameMode;
    bool IsVertical = false;
    std::string AssetId, CompetitiveGameInfoId, AudioConfigId;
    bool HasProgressives = false;
    std::string PayTableId, LineDisplayMode, WildSymbols, ScatterSymbols, GlobalAssetsIDsPrefix, LineSetId;
    bool DynamicReels = false;
    std::string ReelSets;
    std::int64_t MinBet = 0;
    std::string Reels, Rows, Multipliers, HighRollerMultipliers;
    bool IsHighRoller = false, IsHighRollerOnly = false;
    std::string ReelsSpinMode, WinMessagesSetName;
    int ReelsStopIntervalMS = 0;
    std::string ScatterConfigType, AnticipationVFXDimmerColor;
    bool ShouldDisableHyperBonus = false;

private:
    struct Lists {
        List<Ptr<SlotReelVO>> reels;
        List<Ptr<SlotReelSetVO>> reelSets;
        List<Ptr<SlotSymbolVO>> wilds, scatters, uniqueSymbols;
        List<int> rows;
        List<std::int64_t> multipliers, highRollerMultipliers;
    };
    const Lists& Resolved() const;
    mutable std::optional<Lists> lists;

    FIELDS(SlotsConfigVO, BaseValueObject, GameEnum, SlotGameMode, IsVertical, AssetId, CompetitiveGameInfoId, AudioConfigId,
           HasProgressives, PayTableId, LineDisplayMode, WildSymbols, ScatterSymbols, GlobalAssetsIDsPrefix, LineSetId, DynamicReels,
           ReelSets, MinBet, Reels, Rows, Multipliers, HighRollerMultipliers, IsHighRoller, IsHighRollerOnly, ReelsSpinMode,
           WinMessagesSetName, ReelsStopIntervalMS, ScatterConfigType, AnticipationVFXDimmerColor, ShouldDisableHyperBonus)
};

}
