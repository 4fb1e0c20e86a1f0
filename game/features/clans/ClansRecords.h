#pragma once
#include "engine/core/Enum.h"
#include "framework/core/config/ConfigRecords.h"
#include "framework/core/economy/StorageItemSTO.h"
#include "framework/services/gateway/BaseServiceResponse.h"
#include "framework/services/sockets/MessageRecords.h"
#include "game/Corvane.h"
#include "game/features/quests/QuestsRecords.h"

namespace Com::Velquor::Corvane::Backend {

// Tables

// The row of a clan level, in a table that has one row for each. Null if there is no such level.
template <class Row> Ptr<Row> RowOfClanLevel(const List<Ptr<Row>>& rows, std::int64_t level) {
    return rows.Find([level](const Ptr<Row>& row) { return row->ClanLevel == level; });
}

// A level of the clans, which players see as a rank. A new clan has level 1, which is no rank yet.
struct ClanLevelVO : BaseValueObject {
    List<Ptr<StorageItemSTO>> Rewards() const;

    int ClanLevel = 0;
    std::string NextLevelId;
    // the points with which a clan reaches this level; they are counted from 0 again after each `ClanTO::LevelResetTime`
    int XPRequired = 0;
    std::string RewardId1;
    int RewardAmount1 = 0;
    std::string RewardId2;
    int RewardAmount2 = 0, DailyBonusValue = 0;
    std::string Title, RankSprite;
    float PurchaseShareConversionRate = 0;
    int XpForWholeQuest = 0;

    FIELDS(ClanLevelVO, BaseValueObject, ClanLevel, NextLevelId, XPRequired, RewardId1, RewardAmount1, RewardId2, RewardAmount2,
           DailyBonusValue, Title, RankSprite, PurchaseShareConversionRate, XpForWholeQuest)
};

ENUM(BenefitTypeEnum, Percent, Number, Checkmark, None)

// A line in the table of the rank popup: what each of the four ranks brings.
struct ClanBenefitsVO : BaseValueObject {
    List<std::string> RankStrings() const { return {Rank1, Rank2, Rank3, Rank4}; }
    BenefitTypeEnum Type() const { return ValueOf(BenefitType, BenefitTypeEnum::None); }

    int Order = 0;
    std::string BenefitType, Rank1, Rank2, Rank3, Rank4, Title;

    FIELDS(ClanBenefitsVO, BaseValueObject, Order, BenefitType, Rank1, Rank2, Rank3, Rank4, Title)
};

ENUM(ClanLogoPartEnum, None, Banner, Symbol, Pattern)

// A banner, pattern or symbol for the logos of clans. Only banners have a glow and a trim, and only symbols an outline.
struct ClanLogoVO : BaseValueObject {
    ClanLogoPartEnum LogoPartEnum() const { return ValueOf<ClanLogoPartEnum>(LogoPart); }

    std::string LogoPart, AssetId, ButtonAssetId, GlowAssetId, TrimAssetId, OutlineAssetId;

    FIELDS(ClanLogoVO, BaseValueObject, LogoPart, AssetId, ButtonAssetId, GlowAssetId, TrimAssetId, OutlineAssetId)
};

struct ClanPiggyBankConfigVO : BaseValueObject {
    int ClanLevel = 0;
    std::int64_t SeedAmount = 0, Capacity = 0, ExtraAmountPerBreak = 0, TotalExtraAmountMax = 0;

    FIELDS(ClanPiggyBankConfigVO, BaseValueObject, ClanLevel, SeedAmount, Capacity, ExtraAmountPerBreak, TotalExtraAmountMax)
};

// A clan and its members

struct ClanMemberInfoTO {
    std::string ProfileImageUrl() const;

    std::string PlayerId, Callsign, ProfileImage;
    std::int64_t Contribution = 0;      // the points that he has earned for the clan in this cycle, until `ClanTO::LevelResetTime`
    std::int64_t LastSeenTimestamp = 0; // Unix seconds
    std::int64_t FacebookId = 0;

    FIELDS(ClanMemberInfoTO, void, PlayerId, Callsign, ProfileImage, Contribution, LastSeenTimestamp, FacebookId)
};

// A request to join the clan.
struct ClanPendingMemberInfoTO {
    std::string PlayerId, Callsign, ProfileImage;
    std::int64_t RequestTimestamp = 0, FacebookId = 0;

    FIELDS(ClanPendingMemberInfoTO, void, PlayerId, Callsign, ProfileImage, RequestTimestamp, FacebookId)
};

// A clan, with all that its members may know.
struct ClanTO {
    bool IsValidTo() const { return !ClanId.empty(); }
    bool IsIdentical(const ClanTO& other) const;
    // Removes members and requests to join that lack the player's id. If the viewer isn't an admin, removes all requests, as only admins
    // may see them.
    void Sanitize(const std::string& viewerId);

    int MembersCount() const { return Members.Count(); }
    // These three functions return null or an empty text if the player isn't a member.
    Ptr<ClanMemberInfoTO> GetMemberById(std::string_view playerId) const;
    std::string GetMemberNameById(std::string_view playerId) const;
    std::string GetPictureURLForMember(std::string_view playerId) const;
    std::string OwnerName() const { return Admins.IsEmpty() ? "" : GetMemberNameById(Admins.First()); }

    std::string ClanId, ClanName;
    std::int64_t XP = 0, Level = 0;
    List<std::string> Admins; // the first is the owner
    List<Ptr<ClanMemberInfoTO>> Members;
    List<Ptr<ClanPendingMemberInfoTO>> PendingMembers;
    std::string Logo;
    std::int64_t CreatedTimestampUTC = 0; // Unix seconds
    bool AutoAccept = false;
    // When the clan's cycle ends, in Unix milliseconds. The points of the cycle then decide the clan's level, and start from 0 again.
    std::int64_t LevelResetTime = 0;
    Ptr<ClanLevelVO> ClanLevelVOByPoints; // the level for which the clan has enough points (`XP`) now
    std::int64_t PiggyBankAmount = 0;
    bool IsPiggyBankBroken = false;
    std::int64_t PiggyBankResetsAt = 0; // Unix milliseconds; until then there is a frenzy, in which other members can break the bank too
    std::int64_t PiggyBankExtraAmount = 0;
    List<std::string> PiggyBankFrenzyContributors; // the ids of the members who have broken the bank in this frenzy, the first one first
    std::int64_t PiggyBankBrokenAtLevel = 0;

    FIELDS(ClanTO, void, ClanId, ClanName, XP, Level, Admins, Members, PendingMembers, Logo, CreatedTimestampUTC, AutoAccept,
           LevelResetTime, ClanLevelVOByPoints, PiggyBankAmount, IsPiggyBankBroken, PiggyBankResetsAt, PiggyBankExtraAmount,
           PiggyBankFrenzyContributors, PiggyBankBrokenAtLevel)
};

// What anybody may know of a clan, as lists show it.
struct ClanBasicInfoTO {
    std::string ClanId, ClanName, Desc;
    List<std::string> Admins;
    std::string Logo;
    std::int64_t XP = 0, Level = 0, MemberCount = 0;
    bool AutoAccept = false;
    std::int64_t CreatedTimestampUTC = 0;

    FIELDS(ClanBasicInfoTO, void, ClanId, ClanName, Desc, Admins, Logo, XP, Level, MemberCount, AutoAccept, CreatedTimestampUTC)
};

// The clan that the player is in, or those that he has asked to join.
struct PlayerClanInfoTO {
    bool IsValidTo() const { return !PlayerId.empty(); }
    void Sanitize() { PendingClans.RemoveAll(std::mem_fn(&std::string::empty)); }

    std::string PlayerId, ClanId;
    List<std::string> PendingClans;
    std::int64_t JoinTimestamp = 0;

    FIELDS(PlayerClanInfoTO, void, PlayerId, ClanId, PendingClans, JoinTimestamp)
};

// Replies

ENUM(ProfanityResultEnum, None, Clean, Profane, FailedToCheck)

// The result of an action. If the backend refuses, the reply still counts as successful, and `ActionCode` is one of the `CLANS_` codes.
struct ClanActionResult {
    Ptr<Backend::ClanTO> ClanTO;
    Ptr<Backend::PlayerClanInfoTO> PlayerClanInfoTO;
    int ProfanityResult = 0, ActionCode = 0;

    FIELDS(ClanActionResult, void, ClanTO, PlayerClanInfoTO, ProfanityResult, ActionCode)
};

struct ClanServiceResponse : BaseServiceResponse {
    Ptr<Backend::ClanActionResult> ClanActionResult;
    std::string ChatServerUrl;

    FIELDS(ClanServiceResponse, BaseServiceResponse, ClanActionResult, ChatServerUrl)
};

struct ClanInfoServiceResponse : BaseServiceResponse {
    Ptr<Backend::ClanTO> ClanTO;
    Ptr<PlayerClanInfoTO> ClanMemeberTO;
    Ptr<QuestTO> ClanQuestTO;

    FIELDS(ClanInfoServiceResponse, BaseServiceResponse, ClanTO, ClanMemeberTO, ClanQuestTO)
};

struct ClanPageServiceResponse : BaseServiceResponse {
    // The number of clans in a page. If a page has fewer, it is the last.
    static constexpr int ITEMS_IN_PAGE = 20;

    List<Ptr<ClanBasicInfoTO>> ClansInfoArr;

    FIELDS(ClanPageServiceResponse, BaseServiceResponse, ClansInfoArr)
};

struct RequestClanMembersServiceResponse : BaseServiceResponse {
    List<Ptr<ClanMemberInfoTO>> ClansMembersArr;

    FIELDS(RequestClanMembersServiceResponse, BaseServiceResponse, ClansMembersArr)
};

struct RedeemClanPurchaseShareResponse : BaseServiceResponse {
    std::int64_t AmountShared = 0, ClanXp = 0; // how many coins each other member gets, and how many points the clan
    Ptr<Backend::ClanTO> ClanTO;
    Ptr<PlayerClanInfoTO> ClanMemberTO;

    FIELDS(RedeemClanPurchaseShareResponse, BaseServiceResponse, AmountShared, ClanXp, ClanTO, ClanMemberTO)
};

// What the reply `FetchPlayerServiceResponse`, and the reply to a purchase, say about the player's clan.
struct ClansSlice {
    Ptr<Backend::ClanTO> ClanTO;
    Ptr<Backend::PlayerClanInfoTO> PlayerClanInfoTO;
    bool IsClanEnabled = false;

    FIELDS(ClansSlice, void, ClanTO, PlayerClanInfoTO, IsClanEnabled)
};

// Messages from the backend

ENUM(ClanUpdateMessageTypeEnum, None, MemberRequest, MemberAccepted, QuestUpdate, PurchaseShared, ClanLevelUp, MemberKicked, MemberLeft,
     Promoted, Demoted, NewQuestStarted, AutoAcceptChanged, MemberAutoAccepted)

// The message that a clan has changed. The clan's members get it through the chat's socket. A player whom the clan has just accepted isn't
// in the chat yet, so he gets it through the game's socket.
struct ChatClanUpdateMsgSTO : BaseNodeJSIncomingMessageSTO {
    ClanUpdateMessageTypeEnum Type() const { return ValueOf<ClanUpdateMessageTypeEnum>(ChangeType); }

    std::string ChangeType, ChatServerUrl, ClanId, SenderId;
    Ptr<ClanTO> ClanTo;
    std::string ToPlayerId;
    std::int64_t LastClanUpdateMsgBroadcast = 0;
    Ptr<QuestTO> ClanQuestTo;
    bool LoadInbox = false;
    List<std::string> CompletedClansQuestItems;

    FIELDS(ChatClanUpdateMsgSTO, BaseNodeJSIncomingMessageSTO, ChangeType, ChatServerUrl, ClanId, SenderId, ClanTo, ToPlayerId,
           LastClanUpdateMsgBroadcast, ClanQuestTo, LoadInbox, CompletedClansQuestItems)
};

// Whether a clan's name may have this character at this place. The input field asks this while the player types, and the backend checks the
// whole name with it.
constexpr bool IsClanNameCharacter(int index, char32_t character) {
    const bool isLetter = (character >= 'a' && character <= 'z') || (character >= 'A' && character <= 'Z');
    return isLetter || (index > 0 && (character == ' ' || character == '_'));
}

}
