#pragma once
#include "framework/ui/view/BaseViewComponent.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

namespace Backend {
struct LoadPlayerProfileServiceResponse;
}
using PlayerProfile = Backend::LoadPlayerProfileServiceResponse;

// Who is looking at a profile: any player, its owner, or an admin of its owner's clan.
ENUM(ProfileType, None, Public, Private, ClanAdmin)

// A part of the profile popup that depends on who opens the profile: the player himself, another player, or an admin of his clan.
class BasePlayerProfileComponent : public BaseViewComponent {
public:
    virtual void Populate(const Ptr<PlayerProfile>& profile);

    Corvane::ProfileType ProfileType() const;
    bool PrivateVisible() const { return ProfileType() == Corvane::ProfileType::Private; }
    bool ClanActionsVisible() const { return ProfileType() == Corvane::ProfileType::ClanAdmin; }
    bool FacebookVisible() const { return PrivateVisible() && IsGuestInvited(); }
    // Whether the player is a guest who could sign in.
    static bool IsGuestInvited();

protected:
    Ptr<PlayerProfile> playerProfile;

private:
    List<Ref<SceneObject>> privateTransforms, publicTransforms, clanAdminTransforms, facebookTransforms;

    OPTIONAL(privateTransforms, publicTransforms, clanAdminTransforms, facebookTransforms)
    FIELDS(BasePlayerProfileComponent, BaseViewComponent, privateTransforms, publicTransforms, clanAdminTransforms, facebookTransforms)
};

}
