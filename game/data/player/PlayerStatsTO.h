#pragma once
#include "engine/core/values/Saturate.h"
#include "framework/core/state/StateRecords.h"
#include "game/Corvane.h"
#include "rules/economy/Balances.h"

namespace Com::Velquor::Corvane::Backend {

// The player's picture from the social network if he has linked an account, or else the one that he has chosen.
std::string ProfileImageUrlOf(std::int64_t facebookId, const std::string& profileImage);

// All about the player that is saved on the device: his identity, balances and statistics.
struct PlayerStatsTO : ITransferObject, Rules::Balances {
    static constexpr const char* GuestPrefix = "Guest-";

    std::string TOId() const override { return PlayerId; }
    void SetTOId(std::string_view id) override { PlayerId = id; }

    // Whether all values agree that must be the same on the client and the server.
    bool IsEqualTO(const PlayerStatsTO& other) const;
    std::string ProfileImageUrl() const { return ProfileImageUrlOf(FacebookId, ProfileImage); }
    int BattleWinRate() const { return BattlesPlayed < 1 ? 0 : Saturate::ToInt(double(BattlesWon) / double(BattlesPlayed) * 100); }
    std::int64_t TotalBattleTies() const { return Saturate::Subtract(BattlesPlayed, Saturate::Add(BattlesWon, BattlesLost)); }
    std::string EconomyVals() const;
    // For logs and reports.
    std::string JsonWithoutSecret() const;

    std::string PlayerId; // empty until the server has created the player
    std::int64_t PlayerSecret = 0;
    std::string CallSign, ProfileImage;
    int NextBonusCount = 0, DailyLoginCount = 0;
    std::string LastCommunication, NextBonusDate, BonusExpiryDate;
    std::int64_t TotalPayments = 0;
    int IsProfileSet = 0;
    std::int64_t Shields = 0, HighestShields = 0, BattlesPlayed = 0, BattlesWon = 0, BattlesLost = 0;
    std::int64_t TotalBattleWins = 0, BiggestBattleWin = 0, TotalBattleBets = 0;
    std::string OneTimePopups; // the ids of popups that were displayed, each followed by "&"
    int IsBattleBeta = 0, TotalTournamentsWon = 0;
    std::int64_t TotalSpinCount = 0, TotalBattleSpinCount = 0, TotalJackpotWon = 0;
    std::int64_t PiggyBankAmount = 0;
    int PiggyBankLevel = 0;
    std::int64_t PiggyBankBreakCounter = 0;
    std::int64_t FacebookId = 0;
    std::string AppleId, FirstName, LastName, EmailAddress;
    std::string CurrentTournamentTier, PreviousTournamentTier;
    std::string Created;
    std::string BookingId, BuffetId;
    std::string InvitationalNumber, InvitationalTournamentWins;

    FIELDS(PlayerStatsTO, void, PlayerId, PlayerSecret, CallSign, ProfileImage, XP, Level, RegularCurrency, PremiumCurrency,
           LifeTimePremiumCurrency, LoyaltyFragments, NextBonusCount, DailyLoginCount, LastCommunication, NextBonusDate, BonusExpiryDate,
           TotalPayments, IsProfileSet, Shields, HighestShields, BattlesPlayed, BattlesWon, BattlesLost, TotalBattleWins, BiggestBattleWin,
           TotalBattleBets, OneTimePopups, IsBattleBeta, TotalTournamentsWon, TotalSpinCount, TotalBattleSpinCount, TotalJackpotWon,
           PiggyBankAmount, PiggyBankLevel, PiggyBankBreakCounter, FacebookId, AppleId, FirstName, LastName, EmailAddress,
           CurrentTournamentTier, PreviousTournamentTier, Created, BookingId, BuffetId, InvitationalNumber, InvitationalBalance,
           InvitationalTournamentWins)
};

}
