#pragma once
#include "backend/persistence/Player.h"

namespace Com::Velquor::Server {

// Tells a batch that comes again, perhaps with newer entries behind.
struct BatchMark {
    std::string requestId;     // a digest too; without one, the batch is always new
    List<std::string> entries; // their digests: an entry may hold a receipt, or a guest's address

    FIELDS(BatchMark, void, requestId, entries)
};

struct AnsweredBatch : BatchMark {
    std::string ReplyTo(int entry) const { return replies.At(entry).empty() ? reads.At(entry) : replies.At(entry); }

    List<std::string> replies; // by entry; empty for those of `reads`
    // The replies to the entries that may run twice. Such an entry would tell of later changes when it ran again, and no more of what it
    // tells once. They are never written, as a payload holds the player's secret.
    List<std::string> reads;
    JsonValue news; // what the reply told once, if it did

    FIELDS(AnsweredBatch, BatchMark, replies, news)
};

// The player's latest batches with their answers. A client that has lost an answer sends its batch again, maybe after some of the player's
// other device. A broken connection may also deliver a batch after its repeat was answered. Neither may do anything twice.
class AnsweredBatches {
public:
    explicit AnsweredBatches(Player& player) : player(player) {}

    // Empty for a new one. Copy it before anything else runs.
    const AnsweredBatch& Find(const BatchMark& mark) const;
    // Whether it was answered so many batches ago that nobody knows how.
    bool HasForgotten(const BatchMark& mark) const;
    // Replaces what is kept of the batch with that id. A batch without an id is not kept.
    void Keep(AnsweredBatch batch);

private:
    std::string KeyOfFormer(const std::string& requestId) const;

    Player& player;
};

}
