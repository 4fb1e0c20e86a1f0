#include "framework/core/extensions/DateTimeExtensions.h"
#include "framework/core/storage/ILocalPlayerDataManager.h"
#include "framework/core/time/CallAt.h"
#include "game/data/player/FetchAfter.h"
#include "game/features/clans/ClansManager.h"

// The part of `ClansManager` about the clan's rank and its piggy bank. The backend decides both.
namespace Com::Velquor::Corvane {

namespace {

std::int64_t MillisecondsUntil(std::int64_t unixMs) {
    return DateTimeExtensions::FromUnixMsToUtcMs(unixMs) - DateTimeExtensions::UtcNowMs();
}

std::string CelebratedLevelKey() {
    return "ClansManager.CELEBED_CLAN_LVL" + (ClansManager::IsInClan() ? "." + ClansManager::CurrentClanId() : "");
}

Ptr<ClanPiggyBankConfigVO> BankOfLevel(std::int64_t level) { return RowOfClanLevel(GameEngine::GetVOList<ClanPiggyBankConfigVO>(), level); }

}

Ptr<ClanLevelVO> ClansManager::GetClanLevelVO(std::int64_t level) { return RowOfClanLevel(GameEngine::GetVOList<ClanLevelVO>(), level); }
std::int64_t ClansManager::RankRemainingTimeMs() { return IsInClan() ? MillisecondsUntil(CurrentClanTO()->LevelResetTime) : 0; }
int ClansManager::CelebratedClanLevel() { return GameEngine::LocalPlayerDataManager()->GetInt(CelebratedLevelKey()); }
void ClansManager::SetCelebratedClanLevel(std::int64_t level) {
    GameEngine::LocalPlayerDataManager()->SetInt(CelebratedLevelKey(), int(level));
}

std::optional<LevelStanding> ClansManager::ClanStanding() const {
    const auto levelOf = [](const ClanLevelVO& row) { return LevelStanding::Level{row.ClanLevel, row.XPRequired, row.RankSprite}; };
    const Ptr<ClanLevelVO> current = CurrentClanLevelVo(), next = NextClanLevelVo();
    if (!current) return std::nullopt;
    return LevelStanding{CurrentClanTO()->XP, levelOf(*current), next ? std::optional(levelOf(*next)) : std::nullopt};
}

// Notes in `newClanLevel` that the clan has reached a new level, so that the clans' window celebrates it. Forgets it if the player changes
// his clan, or if the clan falls back to a lower level.
void ClansManager::FollowRank() {
    const std::int64_t level = IsInClan() ? CurrentClanTO()->Level : 0, before = std::exchange(knownLevel, level);
    if (std::exchange(rankedClanId, ClanId()) != ClanId() || level < before) newClanLevel = 0;
    else if (level > before) newClanLevel = level;
    if (IsInClan()) UpdateExpiryTime(*CurrentClanTO());

    cycleEnd.Stop();
    if (RankRemainingTimeMs() <= 0) return;
    const DateTime end = DateTime::FromUnixMilliseconds(CurrentClanTO()->LevelResetTime);
    cycleEnd = CallAt(end, {this, [] {
                                if (IsInClan()) CurrentClanTO()->XP = 0;
                            }});
    FetchAfter(end);
}

// At the start of a cycle, the clan may fall to a lower level. Marks that level as celebrated, so that the next rise is celebrated again.
// Does the same if this device sees the clan for the first time.
void ClansManager::UpdateExpiryTime(const ClanTO& clan) {
    const auto device = GameEngine::LocalPlayerDataManager();
    const std::string key = "ClansManager.CLAN_CYCLE_EXPIRE" + clan.ClanId, cycle = ToText(clan.LevelResetTime);
    if (device->GetString(key) == cycle) return;
    SetCelebratedClanLevel(clan.Level);
    device->SetString(key, cycle);
}

Ptr<ClanPiggyBankConfigVO> ClansManager::PiggyBankConfigVo() { return IsInClan() ? BankOfLevel(CurrentClanTO()->Level) : nullptr; }
std::int64_t ClansManager::FrenzyRemainingTimeMs() { return IsInClan() ? MillisecondsUntil(CurrentClanTO()->PiggyBankResetsAt) : 0; }
DateTime ClansManager::FrenzyEnd() const { return DateTime::FromUnixMilliseconds(IsInClan() ? CurrentClanTO()->PiggyBankResetsAt : 0); }

void ClansManager::FollowFrenzy() {
    frenzyEnd.Stop();
    if (!IsPiggyBankBroken()) return;
    frenzyEnd = CallAt(FrenzyEnd(), {this, [] { GameEngine::DispatchEvent(ClansEvent::OnFrenzyExpired); }});
    FetchAfter(FrenzyEnd()); // if the player has broken the clan's piggy bank, his inbox then has a chest of coins
}

std::int64_t ClansManager::PiggyBankAmount() const {
    const Ptr<ClanTO> clan = CurrentClanTO();
    if (!clan) return 0;
    const bool isFrenzyOver = clan->IsPiggyBankBroken && FrenzyRemainingTimeMs() < 1;
    return isFrenzyOver && PiggyBankConfigVo() ? PiggyBankConfigVo()->SeedAmount : clan->PiggyBankAmount;
}

std::int64_t ClansManager::ExtraAmountPerBreak() const {
    const Ptr<ClanTO> clan = CurrentClanTO();
    const auto bank = clan ? BankOfLevel(clan->IsPiggyBankBroken ? clan->PiggyBankBrokenAtLevel : clan->Level) : nullptr;
    return bank ? bank->ExtraAmountPerBreak : 0;
}

List<IClanPiggyBank::Contributor> ClansManager::FrenzyContributors() const {
    const Ptr<ClanTO> clan = CurrentClanTO();
    if (!clan) return {};
    return clan->PiggyBankFrenzyContributors.Select([&](const std::string& id) { return Contributor{id, clan->GetMemberNameById(id)}; });
}

}
