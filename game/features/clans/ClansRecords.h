#pragma once
#include "engine/core/Enum.h"
#include "framework/core/config/ConfigRecords.h"
#include "framework/core/economy/StorageItemSTO.h"
#include "framework/services/gateway/BaseServiceResponse.h"
#include "framework/services/sockets/MessageRecords.h"
#include "game/Corvane.h"
#include "game/features/quests/QuestsRecords.h"

// What client and backend both know of the clans.
namespace Com::Velquor::Corvane::Backend {

// The tables

// The first row of that clan level, in either of the tables that have one for each. Null above the highest.
template <class Row> Ptr<Row> RowOfClanLevel(const List<Ptr<Row>>& rows, std::int64_t level) {
    return rows.Find([level](const Ptr<Row>& row) { return row->ClanLevel == level; });
}

// A clan's level, which players know as its rank. Level 1 is that of a clan without one.
struct ClanLevelVO : BaseValueObject {
    List<Ptr<StorageItemSTO>> Rewards() const;

    int ClanLevel = 0;
    std::string NextLevelId;
    int XPRequired = 0; // within one cycle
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

// A line of the rank popup: what each of the four ranks brings.
struct ClanBenefitsVO : BaseValueObject {
    List<std::string> RankStrings() const { return {Rank1, Rank2, Rank3, Rank4}; }
    BenefitTypeEnum Type() const { return ValueOf(BenefitType, BenefitTypeEnum::None); }

    int Order = 0;
    std::string BenefitType, Rank1, Rank2, Rank3, Rank4, Title;

    FIELDS(ClanBenefitsVO, BaseValueObject, Order, BenefitType, Rank1, Rank2, Rank3, Rank4, Title)
};

ENUM(ClanLogoPartEnum, None, Banner, Symbol, Pattern)

// A part that a logo can be made of. Glow and trim are a banner's, the outline is a symbol's.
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

// A clan and its people

struct ClanMemberInfoTO {
    std::string ProfileImageUrl() const;

    std::string PlayerId, Callsign, ProfileImage;
    std::int64_t Contribution = 0;      // his points of this cycle
    std::int64_t LastSeenTimestamp = 0; // Unix seconds
    std::int64_t FacebookId = 0;

    FIELDS(ClanMemberInfoTO, void, PlayerId, Callsign, ProfileImage, Contribution, LastSeenTimestamp, FacebookId)
};

// A request to join.
struct ClanPendingMemberInfoTO {
    std::string PlayerId, Callsign, ProfileImage;
    std::int64_t RequestTimestamp = 0, FacebookId = 0;

    FIELDS(ClanPendingMemberInfoTO, void, PlayerId, Callsign, ProfileImage, RequestTimestamp, FacebookId)
};

// A clan as its members know it.
struct ClanTO {
    bool IsValidTo() const { return !ClanId.empty(); }
    bool IsIdentical(const ClanTO& other) const;
    // Drops the entries without a player, and the requests unless the viewer is an admin.
    void Sanitize(const std::string& viewerId);

    int MembersCount() const { return Members.Count(); }
    // Empty for somebody who is no member.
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
    std::int64_t LevelResetTime = 0;      // the cycle's end, in Unix milliseconds
    Ptr<ClanLevelVO> ClanLevelVOByPoints; // what the points of this cycle would earn
    std::int64_t PiggyBankAmount = 0;
    bool IsPiggyBankBroken = false;
    std::int64_t PiggyBankResetsAt = 0; // the frenzy's end, in Unix milliseconds
    std::int64_t PiggyBankExtraAmount = 0;
    List<std::string> PiggyBankFrenzyContributors; // the first has begun it
    std::int64_t PiggyBankBrokenAtLevel = 0;

    FIELDS(ClanTO, void, ClanId, ClanName, XP, Level, Admins, Members, PendingMembers, Logo, CreatedTimestampUTC, AutoAccept,
           LevelResetTime, ClanLevelVOByPoints, PiggyBankAmount, IsPiggyBankBroken, PiggyBankResetsAt, PiggyBankExtraAmount,
           PiggyBankFrenzyContributors, PiggyBankBrokenAtLevel)
};

// A clan as lists and boards show it to anybody.
struct ClanBasicInfoTO {
    std::string ClanId, ClanName, Desc;
    List<std::string> Admins;
    std::string Logo;
    std::int64_t XP = 0, Level = 0, MemberCount = 0;
    bool AutoAccept = false;
    std::int64_t CreatedTimestampUTC = 0;

    FIELDS(ClanBasicInfoTO, void, ClanId, ClanName, Desc, Admins, Logo, XP, Level, MemberCount, AutoAccept, CreatedTimestampUTC)
};

// The player's place: the clan that he is in, or those that he has asked.
struct PlayerClanInfoTO {
    bool IsValidTo() const { return !PlayerId.empty(); }
    void Sanitize() { PendingClans.RemoveAll(std::mem_fn(&std::string::empty)); }

    std::string PlayerId, ClanId;
    List<std::string> PendingClans;
    std::int64_t JoinTimestamp = 0;

    FIELDS(PlayerClanInfoTO, void, PlayerId, ClanId, PendingClans, JoinTimestamp)
};

// The replies

ENUM(ProfanityResultEnum, None, Clean, Profane, FailedToCheck)

// A refused action is a successful reply, with the records as they are and one of the `CLANS_` codes.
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
    // A full page means that another follows.
    static constexpr int ITEMS_IN_PAGE = 20;

    List<Ptr<ClanBasicInfoTO>> ClansInfoArr;

    FIELDS(ClanPageServiceResponse, BaseServiceResponse, ClansInfoArr)
};

struct RequestClanMembersServiceResponse : BaseServiceResponse {
    List<Ptr<ClanMemberInfoTO>> ClansMembersArr;

    FIELDS(RequestClanMembersServiceResponse, BaseServiceResponse, ClansMembersArr)
};

struct RedeemClanPurchaseShareResponse : BaseServiceResponse {
    std::int64_t AmountShared = 0, ClanXp = 0; // each of the other members gets that many coins
    Ptr<Backend::ClanTO> ClanTO;
    Ptr<PlayerClanInfoTO> ClanMemberTO;

    FIELDS(RedeemClanPurchaseShareResponse, BaseServiceResponse, AmountShared, ClanXp, ClanTO, ClanMemberTO)
};

// Part of the player's payload, and of the reply to a purchase.
struct ClansShare {
    Ptr<Backend::ClanTO> ClanTO;
    Ptr<Backend::PlayerClanInfoTO> PlayerClanInfoTO;
    bool IsClanEnabled = false;

    FIELDS(ClansShare, void, ClanTO, PlayerClanInfoTO, IsClanEnabled)
};

// The pushes

ENUM(ClanUpdateMessageTypeEnum, None, MemberRequest, MemberAccepted, QuestUpdate, PurchaseShared, ClanLevelUp, MemberKicked, MemberLeft,
     Promoted, Demoted, NewQuestStarted, AutoAcceptChanged, MemberAutoAccepted)

// A clan has changed. Members hear it in their room, and an accepted applicant on the game socket.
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

// A name begins with a letter from A to Z, and goes on with such letters, spaces and underscores.
constexpr bool IsClanNameCharacter(int index, char32_t character) {
    const bool isLetter = (character >= 'a' && character <= 'z') || (character >= 'A' && character <= 'Z');
    return isLetter || (index > 0 && (character == ' ' || character == '_'));
}

}
