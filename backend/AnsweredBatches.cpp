#include "backend/AnsweredBatches.h"
#include "engine/core/text/Format.h"

namespace Com::Velquor::Server {
namespace {

// How many of a player's latest batches are stored with their replies, and of how many at least the ids are known. A batch can arrive a
// second time some minutes later, and mustn't run again.
constexpr int KeptAnswers = 16, KnownIds = 100;

struct LastBatch : AnsweredBatch {
    List<std::string> ids; // of the latest batches, oldest first
    int formerOnes = 0;    // how many older batches have been moved to documents of their own, where new ones replace the oldest

    FIELDS(LastBatch, AnsweredBatch, ids, formerOnes)
};

// Whether the two batches are the same. A repeated batch may have further entries at its end, so only the entries that both have are
// compared.
bool IsSameBatch(const AnsweredBatch& known, const BatchMark& mark) {
    const List<std::string>&earlier = known.entries, &now = mark.entries;
    return known.requestId == mark.requestId &&
           std::equal(now.begin(), now.begin() + std::min(earlier.Count(), now.Count()), earlier.begin());
}

}

const AnsweredBatch& AnsweredBatches::Find(const BatchMark& mark) const {
    static const AnsweredBatch none;
    if (mark.requestId.empty()) return none;
    const LastBatch& last = player.Peek<LastBatch>();
    if (IsSameBatch(last, mark)) return last;
    const std::string key = KeyOfFormer(mark.requestId);
    if (key.empty()) return none;
    const AnsweredBatch& former = player.Peek<AnsweredBatch>(key);
    return IsSameBatch(former, mark) ? former : none;
}

bool AnsweredBatches::HasForgotten(const BatchMark& mark) const {
    const LastBatch& last = player.Peek<LastBatch>();
    return last.ids.Contains(mark.requestId) && last.requestId != mark.requestId && KeyOfFormer(mark.requestId).empty();
}

void AnsweredBatches::Keep(AnsweredBatch batch) {
    if (batch.requestId.empty()) return;
    LastBatch& last = *player.Get<LastBatch>();
    if (batch.requestId != last.requestId) {
        if (const std::string key = KeyOfFormer(batch.requestId); !key.empty())
            return void(*player.Get<AnsweredBatch>(key) = std::move(batch));
        if (!last.requestId.empty()) *player.Get<AnsweredBatch>(ToText(last.formerOnes++ % (KeptAnswers - 1))) = last;
        last.ids.Add(batch.requestId);
        if (last.ids.Count() > KnownIds) last.ids.RemoveAt(0);
    }
    static_cast<AnsweredBatch&>(last) = std::move(batch);
}

std::string AnsweredBatches::KeyOfFormer(const std::string& requestId) const {
    if (!player.Peek<LastBatch>().ids.Contains(requestId)) return {};
    for (const std::string& key : player.Keys<AnsweredBatch>())
        if (player.Peek<AnsweredBatch>(key).requestId == requestId) return key;
    return {};
}

}
