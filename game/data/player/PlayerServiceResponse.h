#pragma once
#include "engine/core/OtherMembers.h"
#include "framework/core/economy/StorageItemSTO.h"
#include "framework/services/gateway/BaseServiceResponse.h"
#include "framework/ui/terms/TermsRecords.h"
#include "game/data/player/PlayerStatsTO.h"
#include "game/data/vip/VIPRecords.h"

// The replies of playerService.
namespace Com::Velquor::Corvane::Backend {

// The addresses of the player's sockets.
struct EnvironmentMetaDataTO : ITransferObject {
    std::string TOId() const override { return SocketServerUrl; }
    void SetTOId(std::string_view id) override { SocketServerUrl = id; }

    std::string SocketServerUrl, ChatServerUrl, RaidServerUrl;

    FIELDS(EnvironmentMetaDataTO, void, SocketServerUrl, ChatServerUrl, RaidServerUrl)
};

// A message from the game's operator that the lobby shows.
struct ServiceMessageTO : ITransferObject {
    std::string TOId() const override { return MessageId; }
    void SetTOId(std::string_view id) override { MessageId = id; }

    std::string MessageId;
    bool UseLocalization = false; // whether the texts below are keys of localized texts, and not the words themselves
    std::string Title, Body, ConfirmText, CancelText;
    bool ReloadOnCancel = false;

    FIELDS(ServiceMessageTO, void, MessageId, UseLocalization, Title, Body, ConfirmText, CancelText, ReloadOnCancel)
};

// The player's group in one experiment.
struct ABTestTO : ITransferObject {
    std::string TOId() const override { return TestTag; }
    void SetTOId(std::string_view id) override { TestTag = id; }

    std::string TestTag;
    std::int64_t Value = 0;
    std::string Variant;

    FIELDS(ABTestTO, void, TestTag, Value, Variant)
};

// Whether the player must update the game before he can book a room or a table. Then the loyalty window has a button for that.
// `ShowUpdateToPlay` isn't used.
struct ShowUpdateButtonTO {
    bool ShowUpdateToBook = false, ShowUpdateToPlay = false;

    FIELDS(ShowUpdateButtonTO, void, ShowUpdateToBook, ShowUpdateToPlay)
};

// The reply with all data about the player. It comes when his account is created, and when his data are fetched or synchronized.
struct FetchPlayerServiceResponse : BaseServiceResponse {

    Ptr<PlayerStatsTO> PlayerTO;
    List<Ptr<PlayerStatsTO>> PlayerStats; // unused: the player's record is `PlayerTO`
    std::string ManifestVersion;
    List<Ptr<ServiceMessageTO>> ServiceMessages;
    List<Ptr<ABTestTO>> ABTests;
    bool IsFirstLogin = false;
    int PlayerAge = 0;
    Ptr<Backend::EnvironmentMetaDataTO> EnvironmentMetaDataTO;
    Ptr<Backend::VIPStatusTO> VIPStatusTO;
    Ptr<TermsConfig> TermsNConditionsResponse;
    Ptr<ShowUpdateButtonTO> ShowUpdateButtonConfig;
    OtherMembers Slices; // the data of the features

    FIELDS(FetchPlayerServiceResponse, BaseServiceResponse, PlayerTO, PlayerStats, ManifestVersion, ServiceMessages, ABTests, IsFirstLogin,
           PlayerAge, EnvironmentMetaDataTO, VIPStatusTO, TermsNConditionsResponse, ShowUpdateButtonConfig, Slices)
};

struct SavePlayerProfileServiceResponse : BaseServiceResponse {
    std::string CallSign, ProfileImage;

    FIELDS(SavePlayerProfileServiceResponse, BaseServiceResponse, CallSign, ProfileImage)
};

// How often a player has ended tournaments on one rank.
struct TotalEarnRankTO {
    std::string Rank;
    int TotalEarn = 0;

    FIELDS(TotalEarnRankTO, void, Rank, TotalEarn)
};

// How often a player has come first, second or third in tournaments of one tier. His coins decide in which tier he plays.
struct TierTrophy {
    std::string Tier;
    List<Ptr<TotalEarnRankTO>> RankDetails;

    FIELDS(TierTrophy, void, Tier, RankDetails)
};

// The profile of a player that all players can see.
struct LoadPlayerProfileServiceResponse : BaseServiceResponse {
    // Makes a profile from a player's own record. The backend then adds what this leaves out, such as the levels and the collections.
    static LoadPlayerProfileServiceResponse Of(const PlayerStatsTO& stats) {
        LoadPlayerProfileServiceResponse profile;
        profile.PlayerId = stats.PlayerId;
        profile.Callsign = stats.CallSign;
        profile.ProfileImage = stats.ProfileImage;
        profile.FacebookId = stats.FacebookId;
        profile.Shields = stats.Shields;
        profile.HighestShields = stats.HighestShields;
        profile.BattlesPlayed = stats.BattlesPlayed;
        profile.BattlesWon = stats.BattlesWon;
        profile.BattlesTies = stats.TotalBattleTies();
        profile.WinRatio = stats.BattleWinRate();
        profile.BiggestBattleWin = stats.BiggestBattleWin;
        profile.TotalTournamentsWon = stats.TotalTournamentsWon;
        profile.TotalSpinCount = stats.TotalSpinCount;
        profile.TotalBattleSpinCount = stats.TotalBattleSpinCount;
        profile.TotalJackpotWon = stats.TotalJackpotWon;
        return profile;
    }

    std::string ProfileImageUrl() const { return ProfileImageUrlOf(FacebookId, ProfileImage); }

    std::string PlayerId, Callsign, ProfileImage;
    std::int64_t PlayerLevel = 0, VIPLevel = 0, FacebookId = 0;
    std::int64_t Shields = 0, HighestShields = 0, BattlesPlayed = 0, BattlesWon = 0, BattlesTies = 0, BiggestBattleWin = 0;
    int WinRatio = 0, TotalTournamentsWon = 0;
    std::int64_t TotalSpinCount = 0, TotalBattleSpinCount = 0, TotalJackpotWon = 0, BiggestJackpotWon = 0;
    List<Ptr<TierTrophy>> TournamentTrophy;
    List<Ptr<StorageItemSTO>> CollectedChests, PlayerMedals;

    FIELDS(LoadPlayerProfileServiceResponse, BaseServiceResponse, PlayerId, Callsign, PlayerLevel, ProfileImage, Shields, HighestShields,
           BattlesPlayed, BattlesWon, BattlesTies, WinRatio, BiggestBattleWin, TotalTournamentsWon, TotalSpinCount, TotalBattleSpinCount,
           TotalJackpotWon, BiggestJackpotWon, FacebookId, VIPLevel, TournamentTrophy, CollectedChests, PlayerMedals)
};

struct LinkAccountServiceResponse : BaseServiceResponse {
    Ptr<Backend::PlayerStatsTO> PlayerStatsTO; // the player of the linked account
    std::int64_t LoginBonus = 0;
    OtherMembers Slices; // what features know of that player: here only his inbox

    FIELDS(LinkAccountServiceResponse, BaseServiceResponse, PlayerStatsTO, LoginBonus, Slices)
};

struct GetAppleAccountServiceResponse : BaseServiceResponse {
    bool IsAccountExists = false;
    Ptr<PlayerStatsTO> Info;

    FIELDS(GetAppleAccountServiceResponse, BaseServiceResponse, IsAccountExists, Info)
};

}
