#include "game/features/quests/QuestsState.h"

#include "game/data/player/RecordIds.h"

namespace Com::Velquor::Corvane {

STATE_CONTROLLER(QuestsState)

namespace {

QuestsState::NextQuest Announced(const std::string& id, const std::string& start, const std::string& end) {
    const auto utc = [](const std::string& time) { return time.empty() ? DateTime() : DateTime::Parse(time).ToUniversalTime(); };
    return id.empty() ? QuestsState::NextQuest() : QuestsState::NextQuest{id, utc(start), utc(end)};
}

}

void QuestsState::UpdateActiveQuestTO(const JsonValue& quest) { activeQuest = RecordIds::IfIdentified(quest, "QuestId"); }
void QuestsState::UpdateActiveClanQuestTO(const JsonValue& quest) { activeClanQuest = RecordIds::IfIdentified(quest, "QuestId"); }

void QuestsState::UpdateNextQuestInfo(const std::string& questId, const std::string& startTime, const std::string& endTime) {
    nextQuest = Announced(questId, startTime, endTime);
}

void QuestsState::UpdateNextClanQuestInfo(const std::string& questId, const std::string& startTime, const std::string& endTime) {
    nextClanQuest = Announced(questId, startTime, endTime);
}

void QuestsState::TakeBatchReply(const BaseBatchResponse& reply) {
    const auto share = reply.Shares.As<QuestsBatchShare>();
    UpdateActiveQuestTO(share->ActiveQuestTO);
    UpdateActiveClanQuestTO(share->ActiveClanQuestTO);
    Guarded([&] { UpdateNextQuestInfo(share->NextQuestId, share->NextQuestStartTime, share->NextQuestEndTime); });
    UpdateNextClanQuestInfo(share->NextClanQuestId, share->NextClanQuestStartTime, share->NextClanQuestEndTime);
}

}
