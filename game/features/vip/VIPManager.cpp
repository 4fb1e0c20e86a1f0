/*
 * Keeps the player's VIP status current and answers questions about it. At start-up and after each
 * update of the VIP stats, one timer is set for the end of the present period. When it fires, the
 * points drop to 0 and new data is requested. The manager keeps no copy of the status as a field:
 * each query reads it from the player's stats.
 */
#include "game/features/vip/VIPManager.h"

#include "engine/core/text/Parse.h"
#include "framework/core/state/BasePlayerStateEvent.h"
#include "framework/core/time/CallAt.h"
#include "framework/core/time/TimeWindow.h"
#include "framework/services/assets/IAssetsManager.h"
#include "framework/services/assets/views/AssetsUtils.h"
#include "framework/ui/screens/IUIManager.h"
#include "framework/ui/timers/CountdownTimers.h"
#include "game/CorvaneEngine.h"
#include "game/casino/modules/StartUpStep.h"
#include "game/data/player/FetchAfter.h"
#include "game/data/player/PlayerStatsStateController.h"
#include "game/features/vip/VIPProfileView.h"

namespace Com::Velquor::Corvane {

namespace {

constexpr const char* ProfileAssetId = "VIPProfileView_v2";

const StartUpStep startUp(StartUp::VIP, RegisterNew<VIPManager, IVIP, IVipStandingSource>);

// Only the end of the period is known, so the window begins at 0. Use just its end and the time
// left.
TimeWindow PeriodOf(const VIPStatusTO& status) { return TimeWindow::FromUnixMilliseconds(0, status.EndTime); }

// Without stats or without a status, the countdown gets a default DateTime.
const TimerTargetEnd periodEnd(TimerTarget::VIPLevelExpire, [] {
    const auto stats = CorvaneEngine::PlayerStats();
    return stats && stats->VIPStatusTO() ? PeriodOf(*stats->VIPStatusTO()).end : DateTime();
});

}

// Relies on tier ids being consecutive numbers: from the id "3" it looks up "4". If the id isn't a
// number, the level is used in its place.
Ptr<VIPTierVO> VIPManager::TierAbove(const VIPTierVO& tier) {
    return GameEngine::GetVO<VIPTierVO>(ToText(Parse::Long(tier.Id).value_or(tier.Level) + 1));
}

void VIPManager::OnCreated() {
    GameEngine::AddEventListener(BasePlayerStateEvent::OnVipStatsToUpdate, {this, &VIPManager::OnVipStatsToUpdate});
    OnVipStatsToUpdate();
}

Ptr<VIPStatusTO> VIPManager::CurrentVIPStatusTO() { return CorvaneEngine::PlayerStats()->VIPStatusTO(); }

std::int64_t VIPManager::RemainingTime() {
    const Ptr<VIPStatusTO> status = CurrentVIPStatusTO();
    return status ? PeriodOf(*status).TimeLeft().WholeMilliseconds() : 0;
}

void VIPManager::OnVipStatsToUpdate() {
    // The old timer is stopped even if no new one follows, so it can't fire for a status that has
    // since been replaced.
    periodEnding.Stop();
    const Ptr<VIPStatusTO> status = CurrentVIPStatusTO();
    // Also covers a missing status, for which RemainingTime returns 0, so `status` isn't null
    // below.
    if (RemainingTime() <= 0) return;
    // The callback holds on to the status for which it was set. Its points go to 0 at once,
    // without waiting for the fetched data.
    periodEnding = CallAt(PeriodOf(*status).end, {this, [status] {
                                                      status->CurrentVIPPoint = 0;
                                                      FetchAfter(PeriodOf(*status).end);
                                                  }});
}

// Without a status or a tier, the standing is empty. At the highest tier, `next` keeps its
// default.
LevelStanding VIPManager::VipStanding() const {
    const Ptr<VIPStatusTO> status = CurrentVIPStatusTO();
    if (!status || !status->VIPTierVO) return {};
    LevelStanding standing{status->CurrentVIPPoint, {status->VIPTierVO->Level, status->VIPTierVO->PointRequired}};
    if (const auto next = TierAbove(*status->VIPTierVO)) standing.next = {next->Level, next->PointRequired};
    return standing;
}

void VIPManager::OpenVIPProfile() {
    const auto show = [] {
        GameEngine::AssetsManager()->InstantiateComponentFromAvailableSources<VIPProfileView>(ProfileAssetId)->Populate();
    };
    AssetsUtils::LoadAsset(ProfileAssetId, true, {this, show}, {this, [] { GameEngine::UIManager()->HideBlockerSpinner(); }});
}

}
