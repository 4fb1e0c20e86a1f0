#include "game/data/player/PlayerRecordsController.h"
#include "engine/core/Json.h"
#include "framework/core/GameEngine.h"
#include "framework/core/state/BasePlayerStateEvent.h"
#include "game/casino/config/SlotConfigControllers.h"

namespace Com::Velquor::Corvane {

namespace {

std::string TextOf(const JsonValue& record, std::string_view key) {
    return record.IsObject() && record[key].IsText() ? record[key].AsText() : "";
}

// The backend writes a record that does not exist as one without an id.
JsonValue IfIdentified(const JsonValue& record, std::string_view idKey) { return TextOf(record, idKey).empty() ? JsonValue() : record; }
bool IsHollow(const JsonValue& record, std::string_view idKey) { return !record.IsNull() && TextOf(record, idKey).empty(); }

PlayerRecordsController::NextQuest Announced(const std::string& id, const std::string& start, const std::string& end) {
    const auto utc = [](const std::string& time) { return time.empty() ? DateTime() : DateTime::Parse(time).ToUniversalTime(); };
    return id.empty() ? PlayerRecordsController::NextQuest() : PlayerRecordsController::NextQuest{id, utc(start), utc(end)};
}

Dictionary<std::string, std::int64_t> ValuesByPool(const List<std::string>& ids, const List<std::int64_t>& values) {
    Dictionary<std::string, std::int64_t> pools;
    for (int i = 0; i < std::min(ids.Count(), values.Count()); ++i) {
        if (GameEngine::GetVO<SlotsProgressivesDataVO>(ids[i])) pools.Set(ids[i], values[i]);
        else GameEngine::LogError("Unable to find Slots Progressive Data VO with id : {0}", ids[i]);
    }
    return pools;
}

void Announce(const char* eventType) { GameEngine::Dispatch<BasePlayerStateEvent>(eventType); }

}

// The plain values come first, so that the listeners of the others' events see the whole reply.
void PlayerRecordsController::TakeRecords(const FetchPlayerServiceResponse& reply, RecordsRoad road) {
    standing = reply;
    piggyBankAmount = reply.PlayerTO->PiggyBankAmount;
    piggyBankLevel = reply.PlayerTO->PiggyBankLevel;
    piggyBankBreakCounter = reply.PlayerTO->PiggyBankBreakCounter;
    if (road != RecordsRoad::Validation) {
        session = reply;
        SetPendingBlackjackGameSto(reply.PendingBlackjackGameSto);
        SetPendingCompetitiveGameInfo(reply.CompetitiveInfo);
    }
    if (road != RecordsRoad::FullSync) {
        isBattleSuspended = reply.IsBattleSuspended;
        isFirstLogin = reply.IsFirstLogin;
    }
    if (road == RecordsRoad::Fetch) {
        abTests = reply.ABTests;
        giftBoxValue = reply.GiftBoxValue;
    }

    UpdateProgressivesValues(reply.ProgressivesDataTO, reply.CurrentMysteryProgressivesTO, reply.NextMysteryProgressivesTO);
    UpdateClanData(reply.ClanTO, reply.PlayerClanInfoTO);
    SetVIPStatusTO(reply.VIPStatusTO);
    SetGiftBoxValue(reply.GiftBoxValue);
}

bool PlayerRecordsController::HasUnfinishedGame() const {
    const Ptr<BaseSlotDataSTO>& spin = session.LastSpinSTO;
    return spin && (spin->NumberOfFreeSpins > 0 || spin->NumberOfBonusSpins > 0 || spin->ResumeBaseGame || spin->ResumeSpecialGame);
}

void PlayerRecordsController::SetPendingBlackjackGameSto(const JsonValue& game) {
    session.PendingBlackjackGameSto = IfIdentified(game, "GameId");
}
void PlayerRecordsController::SetPendingCompetitiveGameInfo(const JsonValue& game) {
    session.CompetitiveInfo = IfIdentified(game, "GameId");
}

void PlayerRecordsController::UpdateProgressivesValues(const JsonValue& progressivesTO, const JsonValue& currentMystery,
                                                       const JsonValue& nextMystery) {
    if (!progressivesTO.IsNull()) {
        const auto pools = FromJsonValue<ProgressivesDataTO>(progressivesTO);
        if (pools->LocalProgressivesMapKeys)
            localProgressives = ValuesByPool(*pools->LocalProgressivesMapKeys, pools->LocalProgressivesMapVals);
        Announce(BasePlayerStateEvent::OnProgressivesValuesUpdate);
    }
    if (!currentMystery.IsNull()) currentMysteryProgressive = currentMystery;
    if (!nextMystery.IsNull()) nextMysteryProgressive = nextMystery;
    // Every reply brings records of its own, so they count as changed whenever there are any.
    if (!currentMysteryProgressive.IsNull() || !nextMysteryProgressive.IsNull())
        Announce(BasePlayerStateEvent::OnMysteryProgressivesValuesUpdate);
}

void PlayerRecordsController::SetVIPStatusTO(Ptr<Backend::VIPStatusTO> status) {
    if (vipStatus && status) {
        if (vipStatus->IsIdentical(*status)) return;
        status->PointsDelta = Saturate::Subtract(status->CurrentVIPPoint, vipStatus->CurrentVIPPoint);
    }
    vipStatus = status;
    GameEngine::Dispatch<BasePlayerStateEvent>(BasePlayerStateEvent::OnVipStatsToUpdate, status);
}

void PlayerRecordsController::SetGiftBoxValue(std::int64_t value) {
    if (std::exchange(giftBoxValue, value) != value) GameEngine::Dispatch<BaseGameEvent>(OnGiftBoxChanged);
}

void PlayerRecordsController::UpdateGamePassPlayerTO(const JsonValue& pass) {
    playerGamePass = pass;
    GameEngine::DispatchEvent(OnGamePassStateUpdated);
}

void PlayerRecordsController::UpdateClanMemberTO(const JsonValue& member) {
    if (!IsHollow(member, "PlayerId")) clanMember = member;
}

void PlayerRecordsController::UpdateClanTo(const JsonValue& newClan) {
    if (IsHollow(newClan, "ClanId") || newClan == clan) return;
    clan = newClan;
    Announce(BasePlayerStateEvent::OnClanToUpdate);
}

void PlayerRecordsController::UpdateClanData(const JsonValue& newClan, const JsonValue& member, std::optional<bool> isClanEnabled) {
    standing.IsClanEnabled = isClanEnabled.value_or(standing.IsClanEnabled);
    UpdateClanMemberTO(member);
    UpdateClanTo(newClan);
}

std::string PlayerRecordsController::ClanId() const { return TextOf(clan, "ClanId"); }
std::string PlayerRecordsController::ClanName() const { return TextOf(clan, "ClanName"); }

void PlayerRecordsController::UpdateActiveQuestTO(const JsonValue& quest) { activeQuest = IfIdentified(quest, "QuestId"); }
void PlayerRecordsController::UpdateActiveClanQuestTO(const JsonValue& quest) { activeClanQuest = IfIdentified(quest, "QuestId"); }

void PlayerRecordsController::UpdateNextQuestInfo(const std::string& questId, const std::string& startTime, const std::string& endTime) {
    nextQuest = Announced(questId, startTime, endTime);
}

void PlayerRecordsController::UpdateNextClanQuestInfo(const std::string& questId, const std::string& startTime,
                                                      const std::string& endTime) {
    nextClanQuest = Announced(questId, startTime, endTime);
}

}
