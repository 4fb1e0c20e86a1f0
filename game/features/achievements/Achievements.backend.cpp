// The client counts achievements itself. The backend stores the client's records, and pays the rewards of each achievement once.
#include "backend/ServiceMethod.h"
#include "backend/players/Account.h"
#include "game/features/achievements/AchievementsRecords.h"

namespace Com::Velquor::Server {

using namespace Corvane;

namespace {

// One player's achievement records. The key is the id of the config row, so he has at most one
// record for each achievement.
struct AchievementBook {
    Dictionary<std::string, Ptr<AchievementTO>> Records;

    FIELDS(AchievementBook, void, Records)
};

// Both methods use only the achievement id of the client's record to find the row, so rewards come
// from the backend's config.
const AchievementVO& RowOfRecord(Call& call, const AchievementTO& record) {
    return call.Config().Row<AchievementVO>("Achievements", record.AchievementId);
}

UpdateAchievementServiceResponse SetAchievementProgress(Call& call, const std::string& achievementJson) {
    const Ptr<AchievementTO> record = FromJson<AchievementTO>(achievementJson);
    Ptr<AchievementTO>& kept = call.Player().Get<AchievementBook>()->Records.Ensure(RowOfRecord(call, *record).Id);
    // A new entry is null and takes the client's record. A collected one stays as it is, so a late
    // progress update can't make the reward payable again. The reply has the record that was kept,
    // which may differ from the one sent.
    if (!kept || !kept->Is(AchievementStateEnum::Collected)) kept = record;
    UpdateAchievementServiceResponse reply;
    reply.AchievementTO = kept;
    return reply;
}

CollectAchievementServiceResponse CollectAchievement(Call& call, const std::string& achievementJson) {
    const AchievementVO& row = RowOfRecord(call, *FromJson<AchievementTO>(achievementJson));
    const Ptr<AchievementTO> kept = call.Player().Get<AchievementBook>()->Records.Get(row.Id);
    if (!kept || !kept->Is(AchievementStateEnum::Completed)) throw Refusal("That achievement is not ready to collect");
    // `kept` points to the record in the book, so this changes what is stored: a second request
    // finds Collected instead of Completed and is refused.
    kept->AchievementState = AchievementStateEnum::Collected;
    Account(call).Grant(row.Rewards());
    CollectAchievementServiceResponse reply;
    reply.AchievementTO = kept;
    reply.Rewards = row.Rewards();
    return reply;
}

const ServiceMethod achievementMethods[] = {{"achievementsService/setAchievementProgress", SetAchievementProgress, RunsOnce},
                                            {"achievementsService/collectAchievement", CollectAchievement, RunsOnce}};

}

}
