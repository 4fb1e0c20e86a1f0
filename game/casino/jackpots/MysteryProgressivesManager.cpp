/*
 * Keeps, for each room, the mystery jackpots that have started, and answers from these lists which
 * ones a machine offers. OnMysteryProgressivesUpdated merges the current and the announced
 * jackpots of the player state, drops those whose start is still ahead and stores the rest in
 * `started`. It runs on creation, at each state event and from a timer that AwaitNextStart sets.
 * Queries go through GetDataSource, which pairs a room's started list with the jackpot that all
 * machines share. RemoveMysteryJackpot edits the current record and raises the same event, so that
 * `started` follows.
 */
#include "game/casino/jackpots/MysteryProgressivesManager.h"

#include "framework/core/extensions/TimeSpanExtensions.h"
#include "framework/core/state/BasePlayerStateEvent.h"
#include "framework/core/time/CallAt.h"
#include "framework/core/time/ServerTime.h"
#include "game/CorvaneEngine.h"
#include "game/casino/jackpots/ProgressivesManager.h"
#include "game/casino/jackpots/ProgressivesState.h"
#include "game/casino/modules/StartUpStep.h"
#include "game/data/player/FetchAfter.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

namespace {

using Mysteries = MysteryProgressivesManager;

const StartUpStep mysteryProgressives(StartUp::MysteryProgressives, RegisterNew<Mysteries>);

// Mystery jackpots can be won in three parts of the game: the main lobby, the high-roller lobby and battles. These are the record's members
// with the jackpots of each, in the order of MysteryProgressiveDataSource.
constexpr std::array Rooms{&CurrentMysteryProgressiveTO::Lobby, &CurrentMysteryProgressiveTO::HighRoller,
                           &CurrentMysteryProgressiveTO::Battle};

// A text that can't be parsed gives the earliest possible time. As a start, it makes the jackpot
// count as running; as an end, it makes the text say "Now".
DateTime ReadInstant(const MysteryProgressiveConfigTO& config, const char* field, const std::string& text) {
    const std::optional<DateTime> time = DateTime::TryParse(text);
    if (!time) GameEngine::LogWarning("Unable to Parse {0} [{1}] for MJP:{2}", field, text, config.Id);
    return time ? time->ToUniversalTime() : DateTime::MinValue();
}

}

PoolRow MysteryProgressiveConfigTO::ProgressiveVO() const { return GameEngine::GetVO<SlotsProgressivesDataVO>(ProgressiveId); }
bool MysteryProgressiveConfigTO::HasStarted() const { return StartDateTime() < ServerTime::UtcNow(); }

// The result is kept in `start`, so the text is parsed, and a bad one logged, only at the first
// call.
DateTime MysteryProgressiveConfigTO::StartDateTime() const {
    if (!start) start = ReadInstant(*this, "StartTimestampStr", StartTimestampStr);
    return *start;
}

// Negative once the end has passed. With an empty text, the earliest possible time stands in for
// the end, so the result is far below zero.
TimeSpan MysteryProgressiveConfigTO::EndIn() const {
    if (!end && !MustHitByTimeTimestampStr.empty()) end = ReadInstant(*this, "MustHitByTimeTimestampStr", MustHitByTimeTimestampStr);
    return end.value_or(DateTime::MinValue()) - ServerTime::UtcNow();
}

std::optional<std::string> MysteryProgressiveConfigTO::ConditionText() const {
    std::string text;
    return WriteConditionText(*this, text) ? std::optional(std::move(text)) : std::nullopt;
}

bool WriteConditionText(const MysteryProgressiveConfigTO& config, std::string& text) {
    text.clear();
    const PoolRow row = config.ProgressiveVO();
    // `promise` only points into the row's string, so `row` must stay in scope while it is used. A
    // missing row gives an empty promise.
    const std::string_view promise = row ? row->MysteryProgressiveType : std::string_view();
    if (promise == MysteryPromise::ByAmount) {
        AppendFormat(text, GameEngine::GetLocalizedString("MysteryProgressiveMustHitByAmount"), FormatCount(config.MustHitByAmount));
    } else if (promise == MysteryPromise::ByTime) {
        const TimeSpan left = config.EndIn();
        AppendFormat(text, GameEngine::GetLocalizedString("MysteryProgressiveMustHitByTime"),
                     left > TimeSpan() ? FormatTime(left, TimeForm::Clock) : GameEngine::GetLocalizedString("Now"));
    } else {
        // For a jackpot without a promise, the text stays empty but the result is true, so
        // ConditionText returns an empty string and not nullopt.
        return promise == MysteryPromise::None;
    }
    return true;
}

Ref<Mysteries> Mysteries::Get() { return GameEngine::GetService<Mysteries>(); }
Ptr<CurrentMysteryProgressiveTO> Mysteries::Current() { return ProgressivesState::Get()->CurrentMysteryProgressiveTO(); }
Ptr<CurrentMysteryProgressiveTO> Mysteries::Next() { return ProgressivesState::Get()->NextMysteryProgressiveTO(); }

Mysteries::Source Mysteries::CurrentSource() {
    return MysteryProgressiveDataSourceExtensions::ToMysteryProgressiveDataSource(CorvaneEngine::GameMode());
}

bool Mysteries::ValidBetLevelForMysteryProgressive(std::int64_t betLevel, bool isHighRoller) {
    return (isHighRoller ? GameSettings().HighRollerBetLevelsToUnlockMysteryProgressives()
                         : GameSettings().BetLevelsToUnlockMysteryProgressives())
        .Contains(betLevel);
}

// Listens with high priority, as views that listen to the same event need the new state.
void Mysteries::OnCreated() {
    GameEngine::AddEventListener(BasePlayerStateEvent::OnMysteryProgressivesValuesUpdate, {this, &Mysteries::OnMysteryProgressivesUpdated},
                                 Priority::High);
    OnMysteryProgressivesUpdated();
}

void Mysteries::Destroy() {
    GameEngine::RemoveEventListener(BasePlayerStateEvent::OnMysteryProgressivesValuesUpdate,
                                    {this, &Mysteries::OnMysteryProgressivesUpdated});
    // A timer left running could call a method of an object that is gone.
    waiting.Stop();
}

// Without a current record nothing changes, and a room that the record lacks keeps its earlier
// `started` list.
void Mysteries::OnMysteryProgressivesUpdated() {
    const auto current = Current(), next = Next();
    if (!current) return;
    for (const auto room : Rooms) {
        std::optional<MysteryConfigs> configs = (*current).*room;
        if (!configs) continue;
        // With this, an announced jackpot can be won from its start on, even if the server hasn't
        // yet moved it to the current record.
        if (next && (*next).*room) configs->AddRange(*((*next).*room));
        started.*room = configs->Where([](const Config& config) { return config->HasStarted(); });
    }
    // AwaitNextStart dereferences both lists, so both must be there.
    if (next && next->Lobby && next->HighRoller) AwaitNextStart(*next);
}

void Mysteries::AwaitNextStart(const CurrentMysteryProgressiveTO& next) {
    MysteryConfigs announced = *next.Lobby;
    announced.AddRange(*next.HighRoller);
    waiting.Stop();
    // std::ranges::min needs at least one element.
    if (announced.IsEmpty()) return;
    const DateTime start = std::ranges::min(announced.Select([](const Config& one) { return one->StartDateTime(); }));
    // HasStarted is true only after the start, not at it, so the call comes a second later: with
    // starts at 12:00:00 and 12:05:00, at 12:00:01. By then the earliest start has passed, so that
    // call doesn't set the timer for it again.
    if (start > ServerTime::UtcNow()) waiting = CallAt(start.AddSeconds(1), {this, &Mysteries::OnMysteryProgressivesUpdated});
}

void Mysteries::RemoveMysteryJackpot(const std::string& configId) {
    const auto current = Current();
    if (!current) return;
    for (const auto room : Rooms) {
        // This must be a reference, as the removal has to change the player state's own record.
        // The event below rebuilds `started` from it.
        auto& configs = (*current).*room;
        const bool isWon = configs && configs->RemoveAll([&](const Config& config) { return config->Id == configId; }) > 0;
        // Lets the lobby ask the server for the next mystery jackpot, which may already be running. At a machine, the next spin's reply
        // contains it.
        if (isWon) FetchAfter(ServerTime::UtcNow());
    }
    // Goes out even if no room listed the jackpot.
    GameEngine::Dispatch<BasePlayerStateEvent>(BasePlayerStateEvent::OnMysteryProgressivesValuesUpdate);
}

Mysteries::DataSource Mysteries::GetDataSource(Source source) const {
    // DataSource holds a reference to a list, so the empty list must outlive this call.
    static const MysteryConfigs none;
    // A negative value becomes a huge one in this cast, so one comparison covers both ends.
    if (std::size_t(source) >= Rooms.size()) {
        GameEngine::LogWarning("Unable to find Data Source for {0}", int(source));
        return {none, nullptr};
    }
    const auto room = Rooms[std::size_t(source)];
    const auto current = Current();
    const bool isListed = current && (*current).*room;
    return {started.*room ? *(started.*room) : none,
            isListed ? ((*current).*room)->Find([](const Config& config) { return config->IsGlobal(); }) : nullptr};
}

Mysteries::Config Mysteries::GlobalMysteryProgressive(Source source) const { return GetDataSource(source).global; }

bool Mysteries::HasMysteryProgressive(const std::string& gameId, Source source) const {
    return bool(GetMysteryProgressiveConfig(gameId, source, true));
}

Mysteries::Config Mysteries::GetMysteryProgressiveConfig(const PoolRow& row, Source source) const {
    return GetDataSource(source).started.Find([&](const Config& config) { return row && config->ProgressiveId == row->Id; });
}

// A machine's own jackpot counts only once it has started, but the shared one comes from the
// current record and may still be ahead. HasMysteryProgressive can therefore be true before a
// jackpot is running.
Mysteries::Config Mysteries::GetMysteryProgressiveConfig(const std::string& gameId, Source source, bool includeGlobal) const {
    const DataSource room = GetDataSource(source);
    const Config own = room.started.Find([&](const Config& config) { return config->GameIds.Contains(gameId); });
    return own || !includeGlobal ? own : room.global;
}

// Here the shared jackpot comes from the started list, so unlike in GetMysteryProgressiveConfig,
// one that starts later is left out. Jackpots whose row can't be found are skipped.
PoolRows Mysteries::GetMysteryProgressivesByGameId(const std::string& gameId, Source source, bool includeGlobal) const {
    PoolRows rows;
    for (const Config& config : GetDataSource(source).started)
        if (config->GameIds.Contains(gameId) || (includeGlobal && config->IsGlobal()))
            if (const PoolRow row = config->ProgressiveVO()) rows.Add(row);
    return rows;
}

PoolRow Mysteries::GetLargestMysteryProgressivesByGameId(const std::string& gameId, Source source, bool includeGlobal) const {
    PoolRow largest;
    std::int64_t most = 0;
    // Only a higher value replaces the row found so far: of 500, 800 and 800, the second is
    // returned.
    for (const PoolRow& row : GetMysteryProgressivesByGameId(gameId, source, includeGlobal))
        if (const std::int64_t value = ProgressivesManager::Get()->GetProgressiveTweenedValue(row); value > most) {
            largest = row;
            most = value;
        }
    return largest;
}

}
