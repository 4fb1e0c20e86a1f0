#include "framework/core/events/IGameEventsManager.h"
#include "framework/core/extensions/DateTimeExtensions.h"
#include "framework/core/extensions/TimeSpanExtensions.h"
#include "framework/core/storage/ILocalPlayerDataManager.h"
#include "game/data/player/FetchAfter.h"
#include "game/features/clans/ClansManager.h"

// What the clans manager knows of the clan's rank and of its bank. The backend decides both.
namespace Com::Velquor::Corvane {

namespace {

std::int64_t MillisecondsUntil(std::int64_t unixMs) {
    return DateTimeExtensions::FromUnixMsToUtcMs(unixMs) - DateTimeExtensions::UtcNowMs();
}
std::string RoughTime(std::int64_t ms) { return FormatTime(TimeSpan::FromMilliseconds(double(ms)), TimeForm::Rough); }

std::string CelebratedLevelKey() {
    return "ClansManager.CELEBED_CLAN_LVL" + (ClansManager::IsInClan() ? "." + ClansManager::CurrentClanId() : "");
}

int FrenzyListeners() { return GameEngine::GetService<IGameEventsManager>()->NumberOfListeners(ClansEvent::OnFrenzyExpired); }
Ptr<ClanPiggyBankConfigVO> BankOfLevel(std::int64_t level) { return RowOfClanLevel(GameEngine::GetVOList<ClanPiggyBankConfigVO>(), level); }

}

// The rank

Ptr<ClanLevelVO> ClansManager::GetClanLevelVO(std::int64_t level) { return RowOfClanLevel(GameEngine::GetVOList<ClanLevelVO>(), level); }
std::int64_t ClansManager::RankRemainingTimeMs() { return IsInClan() ? MillisecondsUntil(CurrentClanTO()->LevelResetTime) : 0; }
std::string ClansManager::RankRemainingTimeString() { return RoughTime(RankRemainingTimeMs()); }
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

// A rise is forgotten with its clan, and when the clan falls back: it would else be celebrated again and again.
void ClansManager::FollowRank() {
    const std::int64_t level = IsInClan() ? CurrentClanTO()->Level : 0, before = std::exchange(knownLevel, level);
    if (std::exchange(rankedClanId, ClanId()) != ClanId() || level < before) newClanLevel = 0;
    else if (level > before) newClanLevel = level;
    if (IsInClan()) UpdateExpiryTime(*CurrentClanTO());

    GameEngine::RemoveOnUpdateListener({this, &ClansManager::RankOnUpdate});
    if (RankRemainingTimeMs() > 0) GameEngine::AddOnUpdateListener({this, &ClansManager::RankOnUpdate});
}

// The level that a clan has when it or its cycle is first seen counts as celebrated.
void ClansManager::UpdateExpiryTime(const ClanTO& clan) {
    const auto device = GameEngine::LocalPlayerDataManager();
    const std::string key = "ClansManager.CLAN_CYCLE_EXPIRE" + clan.ClanId, cycle = ToText(clan.LevelResetTime);
    if (device->GetString(key) == cycle) return;
    SetCelebratedClanLevel(clan.Level);
    device->SetString(key, cycle);
}

void ClansManager::RankOnUpdate(float) {
    if (RankRemainingTimeMs() >= 1) return;
    GameEngine::RemoveOnUpdateListener({this, &ClansManager::RankOnUpdate});
    if (!IsInClan()) return;
    CurrentClanTO()->XP = 0;
    FetchAfter(DateTime::FromUnixMilliseconds(CurrentClanTO()->LevelResetTime));
}

// The bank

Ptr<ClanPiggyBankConfigVO> ClansManager::PiggyBankConfigVo() { return IsInClan() ? BankOfLevel(CurrentClanTO()->Level) : nullptr; }
std::int64_t ClansManager::FrenzyRemainingTimeMs() { return IsInClan() ? MillisecondsUntil(CurrentClanTO()->PiggyBankResetsAt) : 0; }
std::string ClansManager::FrenzyRemainingTimeString() { return RoughTime(FrenzyRemainingTimeMs()); }
DateTime ClansManager::FrenzyEnd() const { return DateTime::FromUnixMilliseconds(IsInClan() ? CurrentClanTO()->PiggyBankResetsAt : 0); }

void ClansManager::AddOnFrenzyExpiredListener(const GameEventListener& listener) {
    GameEngine::AddEventListener(ClansEvent::OnFrenzyExpired, listener);
    GameEngine::LogEntry("AddOnFrenzyExpiredListener, Count: {0}", FrenzyListeners());
    GameEngine::AddOnUpdateListener({this, &ClansManager::FrenzyOnUpdate});
}

void ClansManager::RemoveOnFrenzyExpiredListener(const GameEventListener& listener) {
    GameEngine::RemoveEventListener(ClansEvent::OnFrenzyExpired, listener);
    GameEngine::LogEntry("RemoveOnFrenzyExpiredListener, Count: {0}", FrenzyListeners());
    if (FrenzyListeners() > 0) return;
    lastFrenzyRemainingTimeMs = 0;
    GameEngine::RemoveOnUpdateListener({this, &ClansManager::FrenzyOnUpdate});
}

void ClansManager::FrenzyOnUpdate(float) {
    const std::int64_t remaining = FrenzyRemainingTimeMs();
    if (std::exchange(lastFrenzyRemainingTimeMs, remaining) > 0 && remaining <= 0) GameEngine::DispatchEvent(ClansEvent::OnFrenzyExpired);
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
