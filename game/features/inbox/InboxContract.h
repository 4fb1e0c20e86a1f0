#pragma once
#include "engine/core/Enlisted.h"
#include "framework/core/services/IGameService.h"
#include "game/features/inbox/InboxRecords.h"

namespace Com::Velquor {
class SceneObject;
}

namespace Com::Velquor::Corvane {

struct InboxEvents {
    static constexpr const char* OnInboxServiceSuccess = "InboxManagerEvent.OnInboxServiceSuccess";
};

// The player's messages. The backend limits how many it keeps of each `Shelf`, for instance of messages with gifts.
class IInbox : public virtual IGameService {
public:
    enum class Shelf { ClanRewards, Gifts, QuestRewards, BingoRewards };

    virtual int MessageCount() const = 0;
    virtual bool IsAtCapacity(Shelf shelf) const = 0;
    virtual bool IsNearCapacity(Shelf shelf) const = 0;

    // Stores an inbox that came with the reply to another feature's request.
    virtual void SetInboxTO(Ptr<InboxTO> inbox) = 0;
    // The tab on which the window opens next.
    virtual void SetCurrentInboxType(InboxMessageCategoryEnum tab) = 0;
};

// The list of rows in the inbox's window, as an `InboxTab` sees it when it fills the list. Don't keep it: it is destroyed whenever the
// player opens another tab or the inbox changes.
class IInboxList {
public:
    virtual ~IInboxList() = default;

    // The object to which an `InboxTab` adds its rows.
    virtual Ref<SceneObject> Rows() const = 0;
    // Adds a row for the message, made from the asset. Returns false if the asset has no `InboxMessageView`.
    virtual bool AddMessage(const std::string& assetId, Ptr<InboxMessageTO> message) = 0;
    // Shows a text instead of rows. An empty text hides it.
    virtual void ShowInfo(std::string_view text) = 0;
    virtual void ToggleLoader(bool isShown, const std::string& reason) = 0;
    virtual void Repopulate() = 0;
};

// Fills a tab of the inbox with rows that are no messages. The feature that owns the tab has a static object of this in one of its files:
//     const InboxTab gifts(InboxMessageCategoryEnum::Gift, {.fill = ListFriends, .isShown = MaySendGifts});
// If no feature fills the gifts tab, it is hidden.
struct InboxTab : Enlisted<InboxTab> {
    struct Hooks {
        void (*fill)(Ref<IInboxList> list);
        bool (*isShown)() = [] { return true; };
        // Whether the inbox may open on this tab again if the player had it open last.
        bool (*canOpenFirst)() = [] { return true; };
        // The template of the tab's rows, which is loaded together with the window.
        const char* assetId = nullptr;
    };

    InboxTab(InboxMessageCategoryEnum tab, const Hooks& hooks) : tab(tab), hooks(hooks) {}

    // The hooks of the feature that fills this tab; null if the tab lists messages.
    static const Hooks* Of(InboxMessageCategoryEnum tab);

    InboxMessageCategoryEnum tab;
    Hooks hooks;
};

}
