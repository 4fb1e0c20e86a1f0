#pragma once
#include "framework/core/services/IGameService.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// The player's messages. Each shelf holds only so many.
class IInbox : public virtual IGameService {
public:
    enum class Shelf { ClanRewards, Gifts, QuestRewards, BingoRewards };

    virtual int InboxCount() const = 0;
    virtual bool IsAtCapacity(Shelf shelf) const = 0;
    virtual bool IsNearCapacity(Shelf shelf) const = 0;
};

}
