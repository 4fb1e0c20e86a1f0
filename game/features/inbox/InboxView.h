#pragma once
#include "game/features/inbox/InboxManager.h"
#include "game/hud/windows/FeatureWindowView.h"

namespace Com::Velquor {
class Animator;
class ScrollView;
class Template;
}

namespace Com::Velquor::Corvane {

class InboxListView;
class PlayerHomeView;

// The inbox's window: four tabs, and the list of the open one. The list is rebuilt whenever the player opens another tab or the inbox
// changes.
class InboxView : public FeatureWindowView {
public:
    void Populate(Ref<PlayerHomeView> lobby);
    void RefreshInboxView();

    // Collects the message. The coin counter doesn't change until the reply comes.
    void OnMessageAction(std::int64_t messageId);
    // Answers the message that invites the player to sign in to the social network: lets him sign in, and then collects the message.
    void SignInAndCollect(std::int64_t messageId) { Start(SigningIn(messageId)); }

private:
    Dictionary<InboxMessageCategoryEnum, Ref<WindowTab>> Tabs() const;
    void RefreshTabs();

    void OnTabChosen(InboxMessageCategoryEnum tab);
    void OnStateUpdate();
    void OnInboxServiceSuccess(const InboxManagerEvent& event);
    Routine SigningIn(std::int64_t messageId);
    Routine ShowRewards(Payout payout);

    Ref<PlayerHomeView> homeView;
    Ref<InboxListView> list;
    std::string shownInbox; // the inbox that `list` shows, as JSON: the list is made anew only if the inbox has changed
    Running showing;        // shows the rewards of the message that was collected last

    Ref<WindowTab> messagesTab, clansTab, giftsTab, questsTab;
    Ref<ScrollView> scrollView;
    Ref<Animator> pageAnimator;
    Ref<SceneObject> contentContainer;
    Ptr<Template> listViewTemplate;

    FIELDS(InboxView, FeatureWindowView, messagesTab, clansTab, giftsTab, questsTab, scrollView, pageAnimator, contentContainer,
           listViewTemplate)
};

}
