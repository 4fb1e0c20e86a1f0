#pragma once
#include "backend/persistence/Player.h"

namespace Com::Velquor::Server {

// Identifies a batch. A client that got no answer sends its batch again, perhaps with newer entries at the end.
struct BatchMark {
    std::string requestId;     // the digest of the id that the client gave it; if empty, the batch always counts as new
    List<std::string> entries; // digests only, as an entry may hold private data such as a receipt

    FIELDS(BatchMark, void, requestId, entries)
};

struct AnsweredBatch : BatchMark {
    std::string ReplyTo(int entry) const { return replies.At(entry).empty() ? reads.At(entry) : replies.At(entry); }

    List<std::string> replies; // the reply to each entry, or an empty text if it is in `reads`
    // The replies to successful entries that may run again without harm, with an empty text for each other entry. They are kept only in
    // memory, as some contain the player's secret. So after a restart of the backend, a repeated batch runs these entries again.
    List<std::string> reads;
    JsonValue news; // what the reply told the player once, such as a new quest, so that a repeated batch gets it again; null for nothing

    FIELDS(AnsweredBatch, BatchMark, replies, news)
};

// The player's latest batches of requests, with their replies. A batch that comes a second time gets the same replies and doesn't run
// again. That happens if the client has lost the answer, or if a broken connection delivers the first copy late.
class AnsweredBatches {
public:
    explicit AnsweredBatches(Player& player) : player(player) {}

    // Returns the stored batch with its replies, or an empty one if the batch is new. Copy the result: the reference becomes invalid when
    // the player's documents change.
    const AnsweredBatch& Find(const BatchMark& mark) const;
    // Whether the batch was answered so long ago that its replies are no longer stored.
    bool HasForgotten(const BatchMark& mark) const;
    // Stores the batch with its replies, in place of an earlier one with the same `requestId`. A batch without a `requestId` isn't stored.
    void Keep(AnsweredBatch batch);

private:
    std::string KeyOfFormer(const std::string& requestId) const;

    Player& player;
};

}
