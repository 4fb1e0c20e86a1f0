#include "game/features/battles/BattlesRecords.h"

#include "engine/core/text/Parse.h"
#include "engine/core/text/Text.h"
#include "engine/core/values/Saturate.h"
#include "framework/core/config/RowNamed.h"
#include "framework/core/extensions/MiscUtils.h"
#include "game/CorvaneEngine.h"
#include "game/casino/config/SlotsConfigVO.h"
#include "game/casino/registry/CasinoGamesManager.h"
#include "game/data/player/PlayerStatsTO.h"

namespace Com::Velquor::Corvane::Backend {

List<CompetitiveGameCostInfo> CompetitiveGameCostInfo::Tiers(const Settings& settings) {
    const auto numbers = [](const std::string& text) {
        return Text::Split(text, '&', Text::Empties::Drop).Select([](const std::string& each) {
            return Saturate::ToInt(Parse::Long(each).value_or(0));
        });
    };
    const List<int> gemCosts = numbers(settings.gemCosts), lockLevels = numbers(settings.lockLevels);
    const List<List<int>> ranks = Text::Split(settings.ranks, '~').Select(numbers);
    List<CompetitiveGameCostInfo> tiers;
    for (const int multiplier : numbers(settings.multipliers)) {
        const int i = tiers.Count();
        tiers.Add({multiplier, gemCosts.At(i), settings.minBet, ranks.At(i).At(0), ranks.At(i).At(1), lockLevels.At(i)});
    }
    return tiers;
}

std::int64_t CompetitiveGameCostInfo::BetPerSpin() const { return Saturate::Multiply(MinBet, BetMultiplier); }
std::int64_t CompetitiveGameCostInfo::TotalCost(int spins) const { return Saturate::Multiply(BetPerSpin(), spins); }

void CompetitivePlayerInfo::ShowStanding(const PlayerStatsTO& stats) {
    Callsign = stats.CallSign;
    PlayerLevel = stats.Level;
    ProfileImage = stats.ProfileImage;
    FacebookId = stats.FacebookId;
    Shields = stats.Shields;
    HighestShields = stats.HighestShields;
    BattlesPlayed = stats.BattlesPlayed;
    BattlesWon = stats.BattlesWon;
    WinRatio = stats.BattleWinRate();
    BiggestBattleWin = stats.BiggestBattleWin;
}

Ptr<SlotsConfigVO> CompetitivePlayerInfo::SlotConfigVo() const {
    return RowNamed<SlotsConfigVO>(CasinoGamesManager::GameGameConfigId(MiscUtils::TryParseEnum<CasinoGamesEnum>(SlotsGameEnum)));
}

std::string CompetitivePlayerInfo::ProfileImageUrl() const { return ProfileImageUrlOf(FacebookId, ProfileImage); }

Ptr<CompetitivePlayerInfo> CompetitiveGameInfoSTO::InfoOf(std::string_view playerId) const {
    return PlayersInfo.Find([&](const auto& info) { return info && info->PlayerId == playerId; });
}

Ptr<CompetitivePlayerInfo> CompetitiveGameInfoSTO::OpponentOf(std::string_view playerId) const {
    return PlayersInfo.Find([&](const auto& info) { return info && info->PlayerId != playerId; });
}

std::int64_t CompetitiveGameInfoSTO::TotalBalance() const {
    std::int64_t total = 0;
    for (const auto& info : PlayersInfo) total = Saturate::Add(total, info ? info->CurrentBalance : 0);
    return total;
}

std::int64_t CompetitiveGameInfoSTO::PayoutOf(std::string_view playerId) const {
    if (WinnerId == playerId) return TotalBalance();
    const Ptr<CompetitivePlayerInfo> own = InfoOf(playerId);
    return IsTie && own ? own->CurrentBalance : 0;
}

void CompetitiveGameInfoSTO::OnSpinMessage(const Ptr<CompetitivePlayerInfo>& info) {
    const Ptr<CompetitivePlayerInfo> former = info && !info->PlayerId.empty() ? InfoOf(info->PlayerId) : nullptr;
    if (former) PlayersInfo[PlayersInfo.IndexOf(former)] = info;
}

Ptr<CompetitivePlayerInfo> CompetitiveGameInfoSTO::GetCurrentPlayerInfo() const { return InfoOf(CorvaneEngine::PlayerId()); }
Ptr<CompetitivePlayerInfo> CompetitiveGameInfoSTO::GetOpponentInfo() const { return OpponentOf(CorvaneEngine::PlayerId()); }
bool CompetitiveGameInfoSTO::DidCurrentPlayerWin() const { return WinnerId == CorvaneEngine::PlayerId(); }

}
