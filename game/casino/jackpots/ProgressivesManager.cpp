/*
 * Keeps a meter for each jackpot pool and moves it in every frame. Sizes from socket messages pass
 * through OnValuesRecieved and GetPoolSize, those from the player state through
 * UpdateLocalProgressivesValues, and both end in SetCurrentValue. For a known pool, this sets only
 * `latest`; OnUpdate carries it over to `current`, the target, and moves `tweened`, the number on
 * the meter, towards that. Wins of other players are queued by OnWinRecieved and announced by
 * OnUpdate.
 */
#include "game/casino/jackpots/ProgressivesManager.h"

#include "engine/core/values/Saturate.h"
#include "framework/core/config/RowNamed.h"
#include "framework/core/extensions/MiscUtils.h"
#include "framework/core/state/BasePlayerStateEvent.h"
#include "game/CorvaneEngine.h"
#include "game/casino/jackpots/MysteryProgressivesManager.h"
#include "game/casino/jackpots/ProgressivesState.h"
#include "game/casino/modules/StartUpStep.h"
#include "game/casino/registry/CasinoGamesManager.h"
#include "game/casino/socket/CompetitiveSocketManager.h"
#include "game/data/gateway/CorvaneSocketsEventsEnum.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

namespace {

const StartUpStep progressives(StartUp::Progressives, RegisterNew<ProgressivesManager>);

// TickerBufferPercent is used as a plain factor: 0.25 with a size of 1,000,000 gives 250,000.
// Without a tag, or with a factor of 0, the fixed amount from the settings applies.
std::int64_t GetTweenBuffer(const SlotsProgressivesDataVO& row, std::int64_t size) {
    const auto tag = RowNamed<SlotsProgressivesTagVO>(row.PoolTag);
    if (tag && tag->TickerBufferPercent > 0) return Saturate::ToLong(tag->TickerBufferPercent * float(size));
    return GameSettings().ProgressivesTweenBufferAmount();
}

// The number from which a meter climbs: a size of 1,000,000 with a buffer of 250,000 starts at
// 750,000. If the buffer exceeds the size, the climb starts at 1.
std::int64_t TweenStart(const SlotsProgressivesDataVO& row, std::int64_t size) {
    return std::max<std::int64_t>(1, Saturate::Subtract(size, GetTweenBuffer(row, size)));
}

// By how much the number on the meter grows in this frame: the further it is from the real amount, the more. Steps are powers of 11, so
// that every digit of the number keeps changing.
std::int64_t TweenStep(std::int64_t gap) {
    // Below a gap of 10,000 the step is 11, and each further digit multiplies it by 11. A gap of
    // 250,000 becomes 25, then 2, then 0, which makes two rounds and a step of 1,331.
    std::int64_t step = 11;
    for (gap /= 10'000; gap != 0; gap /= 10) step = Saturate::Multiply(step, 11);
    return step;
}

}

Ref<ProgressivesManager> ProgressivesManager::Get() { return GameEngine::GetService<ProgressivesManager>(); }

// `row` must not be null. A seed that isn't dynamic gets no addition here, as GetPoolSize already
// counts it in the pool.
std::int64_t ProgressivesManager::WorthAt(const PoolRow& row, std::int64_t multiplier, double minBetRatio) const {
    const std::int64_t pool = GetProgressiveTweenedValue(row);
    if (!row->IsDynamicSeed) return pool;
    // Rounds up: a seed of 1,001 with multiplier 5 and ratio 0.5 is 2,502.5, which gives 2,503.
    const std::int64_t seed = Saturate::ToLong(std::ceil(minBetRatio * double(Saturate::Multiply(row->PoolSeed, multiplier))));
    return CorvaneEngine::IsInvitational() ? seed : Saturate::Add(pool, seed);
}

Ref<IMessagingManager> ProgressivesManager::TargetMessagingManager() const { return GameEngine::FindService<CompetitiveSocketManager>(); }

void ProgressivesManager::OnCreated() {
    GameEngine::AddEventListener(BasePlayerStateEvent::OnProgressivesValuesUpdate,
                                 {this, &ProgressivesManager::UpdateLocalProgressivesValues});
    // Without a socket manager there is nothing to register with yet, so this waits for its
    // OnConnected event.
    if (TargetMessagingManager()) RegisterNodeListeners();
    else GameEngine::AddEventListener(CompetitiveMessagingManagerEvent::OnConnected, {this, &ProgressivesManager::RegisterNodeListeners});
    // Takes in the values that the player state already had before the listener was added.
    UpdateLocalProgressivesValues();
    GameEngine::AddOnUpdateListener({this, &ProgressivesManager::OnUpdate});
}

void ProgressivesManager::Destroy() {
    NodeMessagesReceiver::Destroy();
    GameEngine::RemoveEventListener(BasePlayerStateEvent::OnProgressivesValuesUpdate,
                                    {this, &ProgressivesManager::UpdateLocalProgressivesValues});
    GameEngine::RemoveEventListener(CompetitiveMessagingManagerEvent::OnConnected, {this, &ProgressivesManager::RegisterNodeListeners});
    GameEngine::RemoveOnUpdateListener({this, &ProgressivesManager::OnUpdate});
}

void ProgressivesManager::RegisterNodeListeners() {
    // Done first, so that a later OnConnected doesn't register the same handlers again.
    GameEngine::RemoveEventListener(CompetitiveMessagingManagerEvent::OnConnected, {this, &ProgressivesManager::RegisterNodeListeners});
    GameEngine::DebugMsg("ProgressivesManager requesting register Node listeners");
    ListenToMessage<ProgressivesMessageSTO>(CorvaneSocketsEventsEnum::PROGS_VALUES, {this, &ProgressivesManager::OnValuesRecieved});
    ListenToMessage<ProgressivesMessageSTO>(CorvaneSocketsEventsEnum::PROGS_WIN, {this, &ProgressivesManager::OnWinRecieved});
}

void ProgressivesManager::UpdateLocalProgressivesValues() {
    for (const auto& [id, value] : ProgressivesState::Get()->LocalProgressivesDic())
        if (const PoolRow row = GameEngine::GetVO<SlotsProgressivesDataVO>(id)) SetCurrentValue(row, value);
    GameEngine::DispatchEvent(cachedValuesUpdateEvent);
}

void ProgressivesManager::OnValuesRecieved(Ptr<ProgressivesMessageSTO> message) {
    // GetPoolSize reads the stored message, so this must come before the loop.
    currentMessageSTO = std::move(message);
    // OnUpdate announces the values once in its next call, however many messages have come in by
    // then.
    hasUnannouncedValues = true;
    const auto table = SlotsProgressivesDataConfigController::Get();
    for (const ProgressivesMessagePoolValuesEntry& entry : currentMessageSTO->Values)
        for (const PoolRow& row : table->GetSpinProgressiveVOsFromPoolTag(entry.PoolTag)) SetCurrentValue(row, GetPoolSize(*row));
    GameEngine::DispatchEvent(cachedValuesUpdateEvent);
}

void ProgressivesManager::OnWinRecieved(Ptr<ProgressivesMessageSTO> message) {
    // The player's own win isn't queued, so it reaches neither RemoveMysteryJackpot nor
    // OnJackpotWin from here.
    if (message->Winner && message->Winner->PID != CorvaneEngine::PlayerId()) newJackpotWinNotificationsList.Add(message->Winner);
}

// Needs a stored message. If several entries match, the last one counts; if none does, the seed
// alone remains. An amount of 3,000 with a seed of 1,000 and multiplier 5 gives 8,000.
std::int64_t ProgressivesManager::GetPoolSize(const SlotsProgressivesDataVO& row) const {
    std::int64_t amount = 0;
    for (const ProgressivesMessagePoolValuesEntry& entry : currentMessageSTO->Values) {
        if (entry.PoolTag != row.PoolTag) continue;
        for (const ProgressivesMessageProgressiveDataEntry& value : entry.Values)
            if (MiscUtils::TryParseEnum<JackpotTypeEnum>(value.JackpotType) == row.JackpotTypeEnum()) amount = value.Amount;
    }
    return Saturate::Add(amount, Saturate::Multiply(row.PoolSeed, row.BetLevelMultiplier));
}

void ProgressivesManager::SetCurrentValue(const PoolRow& row, std::int64_t value) {
    // The meter of a known pool goes on from where it is, while a new one starts below its value
    // and climbs.
    if (Pool* known = pools.Find(row)) known->latest = value;
    else pools.Set(row, {value, value, TweenStart(*row, value), row->ProgressiveTypeEnum() == ProgressiveTypeEnum::Player});
}

void ProgressivesManager::OnUpdate() {
    if (std::exchange(hasUnannouncedValues, false)) GameEngine::Dispatch<Event>(Event::OnProgressivesValuesUpdated);
    // The list is emptied before the loop, so a win that is added meanwhile waits for the next
    // frame and doesn't change the list being read.
    for (const Ptr<ProgressivesMessageWinEntry>& winner : std::exchange(newJackpotWinNotificationsList, {})) {
        // Comes before OnJackpotWin, so that its listeners find the jackpot already gone from the
        // current record.
        if (!winner->mysteryProgressiveConfigId.empty())
            MysteryProgressivesManager::Get()->RemoveMysteryJackpot(winner->mysteryProgressiveConfigId);
        GameEngine::Dispatch<Event>(Event::OnJackpotWin, winner);
    }
    for (auto& [row, pool] : pools) {
        // A rise counts at once. A fall, say from 8,000 to 5,000, waits until no spin is on show,
        // and std::min below then brings the meter down in a single frame.
        if (pool.latest >= pool.current || !CasinoGamesManager::IsSpinOnShow()) pool.current = pool.latest;
        // A shared meter that has reached its target goes back to its start and climbs again, so
        // it keeps moving between messages. A local one stays at its target.
        if (!pool.isLocal && pool.tweened == pool.current) pool.tweened = TweenStart(*row, pool.current);
        else pool.tweened = std::min(pool.current, Saturate::Add(pool.tweened, TweenStep(Saturate::Subtract(pool.current, pool.tweened))));
    }
}

}
