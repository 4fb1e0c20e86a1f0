#pragma once
#include "backend/persistence/Player.h"

namespace Com::Velquor::Server {

// By which a batch is known when it comes again, perhaps with newer entries behind.
struct BatchMark {
    std::string requestId;     // a digest too; without one, the batch is always new
    List<std::string> entries; // their digests: an entry may hold a receipt, or a guest's address

    FIELDS(BatchMark, void, requestId, entries)
};

struct AnsweredBatch : BatchMark {
    std::string ReplyTo(int entry) const { return replies.At(entry).empty() ? reads.At(entry) : replies.At(entry); }

    List<std::string> replies; // by entry; empty for those of `reads`
    // To the entries that may run twice: run again, they would tell of what came after them, and no more of what they tell once. Never
    // written, as a payload holds the player's secret.
    List<std::string> reads;
    JsonValue news; // what the reply told once, if it did

    FIELDS(AnsweredBatch, BatchMark, replies, news)
};

// The player's latest batches with their answers. A client that lost one sends its batch again, maybe after some of his other device. And
// what a broken connection still held may arrive after its repeat was answered. Neither may do anything twice.
class AnsweredBatches {
public:
    explicit AnsweredBatches(Player& player) : player(player) {}

    // Empty for a new one. Copy it before anything else runs.
    const AnsweredBatch& Find(const BatchMark& mark) const;
    // Whether it was answered so many batches ago that nobody knows how.
    bool HasForgotten(const BatchMark& mark) const;
    // In place of what is kept of the batch with that id. Without an id, nothing is.
    void Keep(AnsweredBatch batch);

private:
    std::string KeyOfFormer(const std::string& requestId) const;

    Player& player;
};

}
