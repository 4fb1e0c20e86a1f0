#pragma once
#include "game/CasinoGamesEnum.h"

#include <optional>

namespace Com::Velquor::Corvane {

// A text that may be missing. The analytics services then get "N/A". If it is only empty, they get an empty text.
using OptionalText = std::optional<std::string_view>;

// One spin, as the machine reports it when its result has been shown.
struct FinishedSpin {
    std::string gameId;
    CasinoGamesEnum gameName{};
    std::int64_t coinBalance = 0;
    std::int64_t bet = 0;
    std::int64_t betMultiplier = 0;
    std::int64_t win = 0; // without the jackpot
    std::int64_t jackpotWin = 0;
    std::string progressiveVOId;
    bool isF = false; // whether it was a free spin
    bool isTurboMode = false;
    std::string competitiveGameId;
    bool isAutoSpin = false;
    std::optional<std::string> tournamentId, clanTournamentId, miniTournamentPoolTag, miniTournamentTeam;
    bool isHighRoller = false;
    bool isHyperBonus = false;
    std::optional<std::string> featureGameType;
    std::int64_t betLevel = 0;
    int additionalBetIndex = 0;
    std::optional<std::string> bingoId, bingoDroppedNumbers, questId, clanQuestId, extraParams;
    std::int64_t finalBet = 0;
    std::int64_t finalWin = 0;
    bool isCIVT = false;
    std::int64_t civtBalance = 0;
};

struct ClanSummary {
    std::string clanId, clanName;
    std::int64_t level = 0, xp = 0;
    bool autoAccept = false;
    std::optional<List<std::string>> admins;
    int membersCount = 0;
};

// What analytics are told about a scratch card.
struct ScratcherSummary {
    std::string id, scratcherType, winType;
};

// The rewards that the player has claimed for a step of a journey or a puzzle, added up by kind.
struct RewardTotals {
    std::int64_t coins = 0;
    std::int64_t bronzeScratchers = 0, silverScratchers = 0, goldScratchers = 0, platinumScratchers = 0, diamondScratchers = 0;
    std::int64_t vipPoints = 0, gems = 0;
};

struct CardCollectionProgress {
    std::string eventId;
    std::int64_t booksCompleted = 0, booksClaimed = 0, chestsOwned = 0, starsOwned = 0;
    List<int> cardsOwned; // how many cards of each star level
    bool isPrestige = false;
};

ENUM(LoyaltyRewardBookingTypeEnum, None, Room, Buffet)

struct RoomBookingSummary {
    std::string startDate, endDate;
    std::int64_t bookedNights = 0, totalGem = 0;
    std::string roomCode, hotelId;
};

struct BuffetBookingSummary {
    std::int64_t date = 0, totalGem = 0;
};

}
