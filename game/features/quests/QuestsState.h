#pragma once
#include "engine/core/values/DateTime.h"
#include "game/data/player/PlayerShare.h"
#include "game/features/quests/QuestsRecords.h"

namespace Com::Velquor::Corvane {

// The player's running quests, and those that are announced to start later.
class QuestsState : public PlayerShare {
public:
    struct NextQuest {
        std::string id;
        DateTime startUtcTime, endUtcTime;
    };

    QuestsState() : PlayerShare(ShareOrder::Quests) {}

    const JsonValue& ActiveQuestTO() const { return activeQuest; }
    void UpdateActiveQuestTO(const JsonValue& quest);
    const JsonValue& ActiveClanQuestTO() const { return activeClanQuest; }
    void UpdateActiveClanQuestTO(const JsonValue& quest);
    const NextQuest& NextQuestInfo() const { return nextQuest; }
    void UpdateNextQuestInfo(const std::string& questId, const std::string& startTime, const std::string& endTime);
    const NextQuest& NextClanQuestInfo() const { return nextClanQuest; }
    void UpdateNextClanQuestInfo(const std::string& questId, const std::string& startTime, const std::string& endTime);

private:
    void TakeBatchReply(const BaseBatchResponse& reply) override;

    JsonValue activeQuest, activeClanQuest;
    NextQuest nextQuest, nextClanQuest;
};

}
