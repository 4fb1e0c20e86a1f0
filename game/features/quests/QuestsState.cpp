#include "game/features/quests/QuestsState.h"

#include "framework/core/GameEngine.h"
#include "framework/core/config/RowNamed.h"
#include "game/features/quests/QuestsManager.h"

namespace Com::Velquor::Corvane {

STATE_CONTROLLER(QuestsState)

namespace {

// These functions store a quest in `kept`. They return the manager if the caller must tell it of a change, and otherwise null.

QuestsManager* Keep(Ptr<QuestTO>& kept, const Ptr<QuestTO>& quest) {
    if (kept && quest && kept->IsIdentical(*quest)) return nullptr;
    kept = quest && quest->IsValidSerialization() ? quest : nullptr;
    return GameEngine::FindService<QuestsManager>();
}

QuestsManager* Announce(QuestsState::NextQuest& kept, const std::string& id, const std::string& start, const std::string& end) {
    const auto utc = [](const std::string& time) { return time.empty() ? DateTime() : DateTime::Parse(time).ToUniversalTime(); };
    const Ptr<QuestVO> row = RowNamed<QuestVO>(id);
    const QuestsState::NextQuest next = row ? QuestsState::NextQuest{row, utc(start), utc(end)} : QuestsState::NextQuest();
    return std::exchange(kept, next) == next ? nullptr : GameEngine::FindService<QuestsManager>();
}

}

void QuestsState::UpdateActiveQuestTO(const Ptr<QuestTO>& quest) {
    if (QuestsManager* manager = Keep(activeQuest, quest)) manager->UpdateActiveQuestTO(activeQuest);
}

void QuestsState::UpdateActiveClanQuestTO(const Ptr<QuestTO>& quest) {
    if (QuestsManager* manager = Keep(activeClanQuest, quest)) manager->UpdateActiveClanQuestTO(activeClanQuest);
}

void QuestsState::UpdateNextQuestInfo(const std::string& questId, const std::string& startTime, const std::string& endTime) {
    if (Announce(nextQuest, questId, startTime, endTime)) GameEngine::DispatchEvent(QuestEvents::OnNextQuestDataUpdated);
}

void QuestsState::UpdateNextClanQuestInfo(const std::string& questId, const std::string& startTime, const std::string& endTime) {
    if (Announce(nextClanQuest, questId, startTime, endTime)) GameEngine::DispatchEvent(QuestEvents::OnNextClanQuestDataUpdated);
}

void QuestsState::TakeBatchReply(const BaseBatchResponse& reply) {
    const auto own = reply.Slices.As<QuestsBatchSlice>();
    const auto clan = reply.Slices.As<ClanQuestsBatchSlice>();
    Guarded([&] { UpdateActiveQuestTO(own->ActiveQuestTO); });
    Guarded([&] { UpdateActiveClanQuestTO(clan->ActiveClanQuestTO); });
    Guarded([&] { UpdateNextQuestInfo(own->NextQuestId, own->NextQuestStartTime, own->NextQuestEndTime); });
    UpdateNextClanQuestInfo(clan->NextClanQuestId, clan->NextClanQuestStartTime, clan->NextClanQuestEndTime);
}

}
