#pragma once
#include "engine/core/values/DateTime.h"
#include "game/data/player/FeatureState.h"
#include "game/features/quests/QuestsRecords.h"

namespace Com::Velquor::Corvane {

// The current quests of the player and his clan, and the announced next ones, as the backend last sent them. Changes are reported to
// `QuestsManager`.
class QuestsState : public FeatureState {
public:
    // The quest that is announced to start later. All members are empty if there is none.
    struct NextQuest {
        bool operator==(const NextQuest&) const = default;

        Ptr<QuestVO> row;
        DateTime startUtcTime, endUtcTime;
    };

    QuestsState() : FeatureState(Place{40}) {}

    const Ptr<QuestTO>& ActiveQuestTO() const { return activeQuest; }
    void UpdateActiveQuestTO(const Ptr<QuestTO>& quest);
    const Ptr<QuestTO>& ActiveClanQuestTO() const { return activeClanQuest; }
    void UpdateActiveClanQuestTO(const Ptr<QuestTO>& quest);
    const NextQuest& NextQuestInfo() const { return nextQuest; }
    void UpdateNextQuestInfo(const std::string& questId, const std::string& startTime, const std::string& endTime);
    const NextQuest& NextClanQuestInfo() const { return nextClanQuest; }
    void UpdateNextClanQuestInfo(const std::string& questId, const std::string& startTime, const std::string& endTime);

private:
    void TakeBatchReply(const BaseBatchResponse& reply) override;

    Ptr<QuestTO> activeQuest, activeClanQuest;
    NextQuest nextQuest, nextClanQuest;
};

}
