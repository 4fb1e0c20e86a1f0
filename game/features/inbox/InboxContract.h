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

// The player's messages. Each shelf holds only so many.
class IInbox : public virtual IGameService {
public:
    enum class Shelf { ClanRewards, Gifts, QuestRewards, BingoRewards };

    virtual int MessageCount() const = 0;
    virtual bool IsAtCapacity(Shelf shelf) const = 0;
    virtual bool IsNearCapacity(Shelf shelf) const = 0;

    // Takes the inbox from another feature's reply.
    virtual void SetInboxTO(Ptr<InboxTO> inbox) = 0;
    // The tab on which the window opens next.
    virtual void SetCurrentInboxType(InboxMessageCategoryEnum tab) = 0;
};

// The list of the open tab, as the tab's owner sees it. It is gone after every change of tab or inbox, and its loader with it.
class IInboxList {
public:
    virtual ~IInboxList() = default;

    // The parent of the rows.
    virtual Ref<SceneObject> Rows() const = 0;
    // False when the asset is no message view.
    virtual bool AddMessage(const std::string& assetId, Ptr<InboxMessageTO> message) = 0;
    // The note of a list that has nothing to show. An empty text hides it.
    virtual void ShowInfo(std::string_view text) = 0;
    virtual void ToggleLoader(bool isShown, const std::string& reason) = 0;
    virtual void Repopulate() = 0;
};

// A tab that shows something else than messages, as a static object in its owner's file. The gifts tab is hidden without one:
//     const InboxTab gifts(InboxMessageCategoryEnum::Gift, {.fill = ListFriends, .isShown = MaySendGifts});
struct InboxTab : Enlisted<InboxTab> {
    struct Hooks {
        void (*fill)(Ref<IInboxList> list);
        bool (*isShown)() = [] { return true; };
        // Whether the window may open on it, when it was the last to be open.
        bool (*canOpenFirst)() = [] { return true; };
        // The template of its rows, which is loaded with the window.
        const char* assetId = nullptr;
    };

    InboxTab(InboxMessageCategoryEnum tab, const Hooks& hooks) : tab(tab), hooks(hooks) {}

    // Null for a tab of messages.
    static const Hooks* Of(InboxMessageCategoryEnum tab);

    InboxMessageCategoryEnum tab;
    Hooks hooks;
};

}
