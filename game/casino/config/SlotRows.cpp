#include "engine/core/values/Saturate.h"
#include "framework/core/config/RowNamed.h"
#include "framework/core/economy/BaseStorageItem.h"
#include "framework/core/economy/StorageItemSTO.h"
#include "framework/core/extensions/MiscUtils.h"
#include "framework/core/extensions/StringExtensions.h"
#include "framework/services/assets/manifest/IAssetManifestVO.h"
#include "game/CorvaneEngine.h"
#include "game/casino/config/SlotsConfigVO.h"
#include "rules/slots/BetLevels.h"

namespace Com::Velquor::Corvane {

using MiscUtils::TryParseEnum;
using MiscUtils::VOsIDsToVOs;
using StringExtensions::StringToValueList;

CasinoGamesEnum SlotsConfigVO::CasinoGamesEnum() const { return TryParseEnum<Corvane::CasinoGamesEnum>(GameEnum); }
SlotsGameModeEnum SlotsConfigVO::GameModeEnum() const { return TryParseEnum<SlotsGameModeEnum>(SlotGameMode); }
LineDisplayModeEnum SlotsConfigVO::LineDisplayModeEnum() const { return TryParseEnum<Corvane::LineDisplayModeEnum>(LineDisplayMode); }
ReelsSpinModeEnum SlotsConfigVO::ReelsSpinModeEnum() const { return TryParseEnum<Corvane::ReelsSpinModeEnum>(ReelsSpinMode); }
ScattersConfigTypeEnum SlotsConfigVO::ScatterConfigTypeEnum() const { return TryParseEnum<ScattersConfigTypeEnum>(ScatterConfigType); }
Ptr<SlotAudioConfigVO> SlotsConfigVO::AudioConfigVO() const { return GameEngine::GetVO<SlotAudioConfigVO>(AudioConfigId); }
Ptr<SlotsPayTableVO> SlotsConfigVO::PayTableVO() const { return GameEngine::GetVO<SlotsPayTableVO>(PayTableId); }

const SlotsConfigVO::Lists& SlotsConfigVO::Resolved() const {
    if (lists) return *lists;
    Lists found{.reels = VOsIDsToVOs<SlotReelVO>(Reels),
                .reelSets = VOsIDsToVOs<SlotReelSetVO>(ReelSets),
                .wilds = VOsIDsToVOs<SlotSymbolVO>(WildSymbols),
                .scatters = VOsIDsToVOs<SlotSymbolVO>(ScatterSymbols),
                .rows = StringToValueList<int>(Rows),
                .multipliers = StringToValueList<std::int64_t>(Multipliers),
                .highRollerMultipliers = StringToValueList<std::int64_t>(HighRollerMultipliers)};
    for (const Ptr<SlotReelVO>& reel : found.reels)
        for (const Ptr<SlotSymbolVO>& symbol : reel ? reel->SymbolsVOs() : List<Ptr<SlotSymbolVO>>())
            if (!found.uniqueSymbols.Contains(symbol)) found.uniqueSymbols.Add(symbol);
    return lists.emplace(std::move(found));
}

std::int64_t SlotsConfigVO::GetMultiplierFromBetLevel(int betLevel) const {
    List<std::int64_t> all = MultipliersList();
    all.AddRange(HighRollerMultipliersList());
    const std::int64_t index = std::int64_t(betLevel) - Rules::LOBBY_BET_LEVEL_OFFSET;
    if (all.HasIndex(index)) return all[index];
    GameEngine::LogWarning("Unable to find bet level: {0} for Slot Game {1}", betLevel, Id);
    return all.At(0, 1);
}

int SlotsConfigVO::GetSpinMultiplierBetLevel(std::int64_t bet) const {
    using enum Rules::BetLadder;
    const GameMode mode = CorvaneEngine::GameMode();
    const auto ladder = mode == GameMode::TeamMiniTournaments ? Both : mode == GameMode::HighRoller ? HighRoller : Regular;
    return Rules::BetLevelOf(bet, MultipliersList(), HighRollerMultipliersList(), ladder);
}

List<std::string> SlotSymbolVO::TagsList() const { return StringExtensions::TrimSplit(Tags, '&'); }

const List<Ptr<SlotSymbolVO>>& SlotReelVO::SymbolsVOs() const {
    return symbolsVOs ? *symbolsVOs : symbolsVOs.emplace(VOsIDsToVOs<SlotSymbolVO>(Symbols));
}

List<Ptr<SlotSymbolVO>> SlotReelsPositionVO::ReelsSymbolsVOsList() const { return Reels.Select(RowNamed<SlotSymbolVO>); }

SlotGameMusicTypeEnum SlotAudioConfigVO::MusicTypeEnum() const { return TryParseEnum<SlotGameMusicTypeEnum>(MusicType); }
List<Ptr<IAudioManifestVO>> SlotAudioConfigVO::StopSoundsVOs() const { return VOsIDsToVOs<IAudioManifestVO>(StopSounds); }

PayTableTypesEnum SlotsPayTableVO::PayTableTypeEnum() const { return TryParseEnum<PayTableTypesEnum>(PayTableType); }
PayTableRewardTypesEnum SlotsPayTableVO::RewardTypeEnum() const { return TryParseEnum<PayTableRewardTypesEnum>(RewardType); }
PayTableLinePayTypes SlotsPayTableVO::LinesPayTypeEnum() const { return TryParseEnum<PayTableLinePayTypes>(LinesPayType); }

Ptr<SlotSymbolVO> SlotsPayTableEntryVO::MatchSymbolVO() const { return RowNamed<SlotSymbolVO>(MatchSymbol); }

const List<Ptr<IStorageItem>>& SlotsPayTableEntryVO::Rewards() const {
    if (rewards) return *rewards;
    rewards.emplace();
    for (const StorageItemSTO& reward : {StorageItemSTO{RewardId1, RewardAmount1}, {RewardId2, RewardAmount2}, {RewardId3, RewardAmount3}})
        if (!reward.StorageItemId.empty() && reward.AmountToStore > 0) rewards->Add(BaseStorageItem::FromStorageItemSTO(reward));
    return *rewards;
}

JackpotTypeEnum SlotsProgressivesDataVO::JackpotTypeEnum() const { return TryParseEnum<Corvane::JackpotTypeEnum>(JackpotType); }
ProgressiveTypeEnum SlotsProgressivesDataVO::ProgressiveTypeEnum() const {
    return TryParseEnum<Corvane::ProgressiveTypeEnum>(ProgressiveType);
}

}
