/*
 * Lets several spins be reported as one record. HasContextOf tells whether two records belong
 * together, and Absorb then folds the earlier into the later one, which keeps its own values for
 * whatever isn't combined.
 */
#include "game/analytics/ResultBatches.h"

#include "engine/core/text/Format.h"
#include "engine/core/values/Saturate.h"

#include <tuple>

namespace Com::Velquor::Corvane {

// Compares the fields that must be equal for a sum to make sense. Two spins of one game with
// multipliers 1 and 5 don't match, while a different bet or win is no obstacle. std::tie only
// refers to the fields, so nothing is copied.
bool SpinResultAnalyticsTO::HasContextOf(const SpinResultAnalyticsTO& other) const {
    const auto context = [](const FinishedSpin& s) {
        return std::tie(s.gameId, s.betMultiplier, s.competitiveGameId, s.featureGameType, s.isHyperBonus, s.miniTournamentPoolTag,
                        s.bingoId, s.questId, s.clanQuestId, s.isCIVT, s.tournamentId, s.isAutoSpin);
    };
    return context(Spins) == context(other.Spins) && LobbyTag == other.LobbyTag;
}

// Call this on the newer record. Fields not touched here, such as coinBalance, stay as they were
// after the latest spin.
void SpinResultAnalyticsTO::Absorb(const SpinResultAnalyticsTO& earlier) {
    using S = FinishedSpin;
    // Bets of 100 and 250 become 350; the list holds member pointers, so a new amount needs only
    // an entry here.
    for (const auto amount : {&S::bet, &S::win, &S::finalBet, &S::finalWin, &S::jackpotWin})
        Spins.*amount = Saturate::Add(Spins.*amount, earlier.Spins.*amount);
    NoOfSpin += earlier.NoOfSpin;
    Spins.gameName = earlier.Spins.gameName;

    auto& extra = Spins.extraParams;
    const auto& earlierExtra = earlier.Spins.extraParams;
    // The earlier part comes first: "a=1" and then "b=2" give "a=1&b=2". An empty side adds no
    // stray "&".
    if (!extra || extra->empty()) extra = earlierExtra;
    else if (earlierExtra && !earlierExtra->empty()) extra = *earlierExtra + "&" + *extra;
}

std::int64_t SpinResultAnalyticsTO::TotalWin() const { return Saturate::Add(Spins.win, Spins.jackpotWin); }

std::string SpinResultAnalyticsTO::ToString() const {
    const FinishedSpin& s = Spins;
    // The numbers in braces are positions in the argument list, not in the text. Add a new value
    // at the end of the list, or all later numbers shift.
    return Format("SpinResultAnalyticsTO[GameId: {0}, GameName: {31}, BetMultiplier: {1}, Bet: {2}, Win: {3}, CoinBalance:{30}, "
                  "TotalWin: {4}, NoOfSpin: {5}, JackpotAmount: {6}, JackpotType: {7}, IsF: {8}, IsTurboMode: {9}, "
                  "CompetitiveGameId: {10}, TournamentId: {11}, MiniTournamentPoolTag: {20}, IsAutoSpin: {12}, IsHighRoller: {13}, "
                  "IsHyperBonus: {19}, FeatureGameType: {14}, BetLevel: {15}, AdditionalBetIndex: {16}, BingoId: {21}, "
                  "BingoDroppedNumbers: {17}, QuestId: {22}, ClanQuestId: {23}, EParam: {18}, ClanTournamentId: {24}, FinalBet: {25}, "
                  "FinalWin:{26}, IsFirstSpin:{27} IsCIVT:{28}, CIVTBalance:{29}, LobbyTag:{32} ]",
                  s.gameId, s.betMultiplier, s.bet, s.win, TotalWin(), NoOfSpin, s.jackpotWin, JackpotType, s.isF, s.isTurboMode,
                  s.competitiveGameId, s.tournamentId, s.isAutoSpin, s.isHighRoller, s.featureGameType, s.betLevel, s.additionalBetIndex,
                  s.bingoDroppedNumbers, s.extraParams, s.isHyperBonus, s.miniTournamentPoolTag, s.bingoId, s.questId, s.clanQuestId,
                  s.clanTournamentId, s.finalBet, s.finalWin, IsFirstSpin, s.isCIVT, s.civtBalance, s.coinBalance, s.gameName, LobbyTag);
}

}
