#include "backend/AnsweredBatches.h"

namespace Com::Velquor::Server {
namespace {

// A device waits half a minute for an answer, and another one hardly sends more in that time. The system may go on delivering what a
// connection held for two minutes.
constexpr int KeptAnswers = 16, KnownIds = 100;

struct LastBatch : AnsweredBatch {
    List<AnsweredBatch> earlier; // the latest at the end; never written
    List<std::string> ids;       // of these and of some before them

    FIELDS(LastBatch, AnsweredBatch, ids)
};

// A copy may come from before the repeat that was answered, and then has fewer entries.
bool IsSameBatch(const AnsweredBatch& known, const BatchMark& mark) {
    const List<std::string>&earlier = known.entries, &now = mark.entries;
    return known.requestId == mark.requestId && !(mark.requestId.empty() && earlier.Count() > now.Count()) &&
           std::equal(now.begin(), now.begin() + std::min(earlier.Count(), now.Count()), earlier.begin());
}

}

AnsweredBatch AnsweredBatches::Find(const BatchMark& mark) const {
    const LastBatch& last = player.Peek<LastBatch>();
    if (IsSameBatch(last, mark)) return last;
    if (mark.requestId.empty()) return {};
    return last.earlier.Find([&](const AnsweredBatch& batch) { return IsSameBatch(batch, mark); });
}

bool AnsweredBatches::HasForgotten(const BatchMark& mark) const {
    const LastBatch& last = player.Peek<LastBatch>();
    const auto hasThatId = [&](const AnsweredBatch& batch) { return batch.requestId == mark.requestId; };
    return last.ids.Contains(mark.requestId) && !hasThatId(last) && !last.earlier.Any(hasThatId);
}

void AnsweredBatches::Keep(AnsweredBatch batch) {
    LastBatch& last = *player.Get<LastBatch>();
    const bool isKnown = last.ids.Contains(batch.requestId);
    const int at = last.earlier.FindIndex([&](const AnsweredBatch& other) { return other.requestId == batch.requestId; });
    if (isKnown && at >= 0) return void(last.earlier[at] = std::move(batch));
    if (!isKnown) {
        last.earlier.Add(last);
        if (last.earlier.Count() == KeptAnswers) last.earlier.RemoveAt(0);
        if (!batch.requestId.empty()) last.ids.Add(batch.requestId);
        if (last.ids.Count() > KnownIds) last.ids.RemoveAt(0);
    }
    static_cast<AnsweredBatch&>(last) = std::move(batch);
}

}
