#pragma once
#include "engine/core/Fields.h"
#include "engine/core/values/DateTime.h"
#include "framework/core/config/ConfigRecords.h"
#include "framework/services/gateway/BaseServiceResponse.h"
#include "game/Corvane.h"
#include "game/features/inbox/InboxRecords.h"

#include <optional>

namespace Com::Velquor::Corvane::Backend {

// The player's card in his current round. The backend plays it; the client only shows it, and claims its prize.
struct BingoCardTO {
    DateTime StartTime() const;
    DateTime EndTime() const { return StartTime().AddMinutes(TimeInMinutes); }
    // Whether both records show the same card in the same state. Doesn't compare what never changes during a round, such as the cells.
    bool Equals(const BingoCardTO& other) const;

    std::int64_t BingoRoundId = 0;
    std::string CardConfigId;
    List<int> CardConfigCells;                             // row by row; 0 is the free cell
    std::optional<std::string> DroppedNumbers, HitIndices; // such as "5,17"
    std::int64_t CurrentSpend = 0, SpendThreshold = 0;
    bool IsWon = false;
    List<int> WinningPattern;
    int MaxWinners = 0, NumberOfWinners = 0;
    std::int64_t StartEpochMillisecond = 0;
    int TimeInMinutes = 0;
    std::string CardType, TierName;
    bool IsRoundRunning = false, IsFirstSpinInRound = false;

    FIELDS(BingoCardTO, void, BingoRoundId, CardConfigId, CardConfigCells, DroppedNumbers, HitIndices, CurrentSpend, SpendThreshold, IsWon,
           WinningPattern, MaxWinners, NumberOfWinners, StartEpochMillisecond, TimeInMinutes, CardType, TierName, IsRoundRunning,
           IsFirstSpinInRound)
};

// The size of the cards. The numbers from 1 to `MaxNumber` are shared out evenly among `Size` columns.
struct BingoConfigTO {
    int Size = 0, MinNumber = 0, MaxNumber = 0;
    int GapInMinutes = 0; // the pause between two rounds

    FIELDS(BingoConfigTO, void, Size, MinNumber, MaxNumber, GapInMinutes)
};

// The reply when a player claims his bingo prize. The prize is a message in his inbox, so the reply has the new inbox. The game would
// otherwise fetch it only when he is back in the lobby.
struct BingoClaimServiceResponse : BaseServiceResponse {
    Ptr<Backend::InboxTO> InboxTO;

    FIELDS(BingoClaimServiceResponse, BaseServiceResponse, InboxTO)
};

// A kind of bingo card. The player's first bet in a round decides which kind he gets. `Id` is also the type of the scratch card that he
// wins with a complete line. Only the backend reads this table.
struct BingoTierVO : BaseValueObject {
    std::int64_t MinBet = 0;         // the bet of a round's first spin must be at least this
    std::int64_t SpendThreshold = 0; // a ball drops each time that the player has bet this many coins
    int TimeInMinutes = 0;

    FIELDS(BingoTierVO, BaseValueObject, MinBet, SpendThreshold, TimeInMinutes)
};

// The numbers of a text like "5,17". A piece that is no number is left out.
List<int> ParseBingoNumbers(const std::optional<std::string>& text);

// What the reply `FetchPlayerServiceResponse` says about bingo.
struct BingoSlice {
    Ptr<Backend::BingoConfigTO> BingoConfigTO;

    FIELDS(BingoSlice, void, BingoConfigTO)
};

// What the replies to a machine, such as for a spin, say about bingo.
struct BingoSlotsSlice {
    Ptr<Backend::BingoCardTO> BingoCardTO;

    FIELDS(BingoSlotsSlice, void, BingoCardTO)
};

}
