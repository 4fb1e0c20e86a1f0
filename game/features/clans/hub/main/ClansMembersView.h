#pragma once
#include "game/features/clans/ClansEvent.h"
#include "game/features/clans/hub/ClansView.h"

namespace Com::Velquor {
class Template;
}

namespace Com::Velquor::Corvane {

class ClansMembersView;
class PlayerProfileImageView;

// One member of a clan.
class ClanMemberListTileView : public BaseViewComponent {
public:
    // A tap opens his profile in the hub, if there is one.
    void Populate(Ref<ClansView> hub, const ClanMemberInfoTO& member);

private:
    Ref<Button> profileButton;
    Ref<Image> background;
    Ref<PlayerProfileImageView> profileImage;
    Ref<Label> nameText, contributionText, lastSeenText;

    OPTIONAL(lastSeenText)
    FIELDS(ClanMemberListTileView, BaseViewComponent, profileButton, background, profileImage, nameText, contributionText, lastSeenText)
};

// A request to join, for an admin to answer.
class ClanPendingMemberListTileView : public BaseViewComponent {
public:
    void Populate(Ref<ClansMembersView> ownerView, const ClanPendingMemberInfoTO& request);

private:
    Ref<Button> profileButton, acceptButton, rejectButton;
    Ref<PlayerProfileImageView> profileImage;
    Ref<Label> nameText;

    FIELDS(ClanPendingMemberListTileView, BaseViewComponent, profileButton, acceptButton, rejectButton, profileImage, nameText)
};

// The player's own clan: the requests that wait, and then the members by their contribution. It is made anew for every change.
class ClansMembersView : public BaseViewComponent {
public:
    void Populate(Ref<ClansView> clansView);
    void AnswerRequest(const std::string& playerId, bool accepts);
    const Ref<ClansView>& Hub() const { return hub; }

private:
    void OnAcceptRejectEvent(Ptr<ClansEvent> reply);
    void AddSeparator(std::string_view text);

    Ref<ClansView> hub;

    Ref<SceneObject> tilesContainer;
    Ptr<Template> tileTemplate, separatorTemplate, requestTileTemplate;

    FIELDS(ClansMembersView, BaseViewComponent, tilesContainer, tileTemplate, separatorTemplate, requestTileTemplate)
};

}
