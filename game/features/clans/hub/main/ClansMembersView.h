#pragma once
#include "game/features/clans/ClansEvent.h"
#include "game/features/clans/hub/ClansView.h"

namespace Com::Velquor {
class Template;
}

namespace Com::Velquor::Corvane {

class ClansMembersView;
class PlayerProfileImageView;

class ClanMemberListTileView : public BaseViewComponent {
public:
    // Shows a member of a clan. `hub` is the clans' window, in which a tap opens the member's profile. Without it, a tap does nothing.
    void Populate(Ref<ClansView> hub, const ClanMemberInfoTO& member);

private:
    Ref<Button> profileButton;
    Ref<Image> background;
    Ref<PlayerProfileImageView> profileImage;
    Ref<Label> nameText, contributionText, lastSeenText;

    OPTIONAL(lastSeenText)
    FIELDS(ClanMemberListTileView, BaseViewComponent, profileButton, background, profileImage, nameText, contributionText, lastSeenText)
};

// A request to join, with buttons for an admin to accept or reject it.
class ClanPendingMemberListTileView : public BaseViewComponent {
public:
    void Populate(Ref<ClansMembersView> ownerView, const ClanPendingMemberInfoTO& request);

private:
    Ref<Button> profileButton, acceptButton, rejectButton;
    Ref<PlayerProfileImageView> profileImage;
    Ref<Label> nameText;

    FIELDS(ClanPendingMemberListTileView, BaseViewComponent, profileButton, acceptButton, rejectButton, profileImage, nameText)
};

// The list in the player's own clan: first the requests to join, then the members by their contribution. It is filled again after each
// change.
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
