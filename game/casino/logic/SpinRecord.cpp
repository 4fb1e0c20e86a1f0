#include "game/casino/logic/SpinRecord.h"

#include "game/CorvaneEngine.h"
#include "game/analytics/CorvaneAnalyticsManager.h"
#include "game/casino/logic/BaseSlotsLogicController.h"
#include "game/data/player/PlayerStatsStateController.h"
#include "game/features/bingo/BingoContract.h"
#include "game/features/clantournaments/ClanTournamentsContract.h"
#include "game/features/quests/QuestsContract.h"

namespace Com::Velquor::Corvane::SpinRecord {

namespace {

std::optional<std::string> IfAny(std::string text) { return text.empty() ? std::nullopt : std::optional(std::move(text)); }

FinishedSpin Of(const BaseSlotsLogicController& logic) {
    const auto* bingo = GameEngine::FindService<IBingo>();
    const auto* clanTournaments = GameEngine::FindService<IClanTournaments>();
    const auto* quests = GameEngine::FindService<IQuests>();
    return {.gameId = logic.SlotsConfigVO()->Id,
            .gameName = logic.SlotsConfigVO()->CasinoGamesEnum(),
            .coinBalance = CorvaneEngine::PlayerStats()->RegularCurrency(),
            .bet = logic.PlayerBet(),
            .betMultiplier = logic.CurrentSpinBetMultiplier(),
            .win = logic.CurrentSpinMatchesAndAdditionalWinnings(),
            .jackpotWin = logic.CurrentSpinJackpotWinnings(),
            .progressiveVOId = logic.CurrentSpinData()->ProgressiveVoId,
            .isF = logic.IsF(),
            .competitiveGameId = logic.CompetitiveGameId(),
            .tournamentId = IfAny(logic.TournamentId()),
            .clanTournamentId = clanTournaments ? IfAny(clanTournaments->CurrentTournamentUniqueId()) : std::nullopt,
            .miniTournamentPoolTag = IfAny(logic.MiniTournamentId()),
            .miniTournamentTeam = logic.MiniTournamentTeam(),
            .isHighRoller = CorvaneEngine::IsHighRoller(),
            .betLevel = logic.CurrentSpinMultiplierBetLevel(),
            .additionalBetIndex = logic.AdditionalBetIndex(),
            .bingoId = bingo ? bingo->AnalyticsId() : std::nullopt,
            .bingoDroppedNumbers = logic.CurrentBingoDroppedNumbers(),
            .questId = quests ? quests->ActiveQuestId() : std::nullopt,
            .clanQuestId = quests ? quests->ActiveClanQuestId() : std::nullopt,
            .extraParams = IfAny(logic.ExtraAnalyticsParam()),
            .finalBet = logic.PlayerBet(),
            .finalWin = logic.AllWinnings(),
            .isCIVT = CorvaneEngine::IsInvitational(),
            .civtBalance = CorvaneEngine::PlayerStats()->InvitationalCurrency()};
}

}

void Send(const BaseSlotsLogicController& logic, const std::function<void(FinishedSpin&)>& change) {
    const auto analytics = CorvaneEngine::CorvaneAnalyticsManager();
    if (!analytics) return;
    Guarded([&] {
        FinishedSpin spin = Of(logic);
        change(spin);
        analytics->RecordSpinResult(spin);
    });
}

}
