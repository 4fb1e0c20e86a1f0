#include "game/CorvaneEngine.h"
#include "game/data/player/PlayerStatsStateController.h"
#include "game/features/tournaments/TournamentsContract.h"
#include "game/hud/ScreenGuests.h"
#include "game/slots/betting/BaseSlotsBettingView.h"

namespace Com::Velquor::Corvane {

namespace {

const GuestOf<BaseSlotsBettingView> invitationalBets([](BaseSlotsBettingView& betting) {
    const auto* tournaments = CorvaneEngine::IsInvitational() ? GameEngine::FindService<ITournaments>() : nullptr;
    const List<int> levels = tournaments ? tournaments->CIVTBetLevels() : List<int>();
    if (levels.IsEmpty()) return;
    const List<std::int64_t> all = betting.Multipliers();
    betting.OfferBets(
        levels.Where([&](int level) { return level >= 1 && level <= all.Count(); }).Select([&](int level) { return all[level - 1]; }));
});

const GuestOf<BaseSlotsBettingView> teamBets([](BaseSlotsBettingView& betting) {
    const bool isTeamRoom = CorvaneEngine::GameMode() == GameMode::TeamMiniTournaments;
    const auto* teams = isTeamRoom ? GameEngine::FindService<IMiniTournaments>() : nullptr;
    if (!teams) return;
    const Ptr<SlotsConfigVO> machine = betting.SlotConfigVO();
    betting.OfferBets(teams->FindBetMultipliersForGame(*machine),
                      {&betting, [machine](int index) {
                           return GameEngine::GetService<IMiniTournaments>()->IsBetLevelUnlocked(
                               CorvaneEngine::PlayerStats()->PlayerLevel(), index, *machine);
                       }});
});

}

}
