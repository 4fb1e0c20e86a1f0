#pragma once
#include "game/hud/windows/FeatureWindowView.h"

namespace Com::Velquor::Corvane {

class PlayerHomeView;

// The window of an invitational tournament for a player who has entered it. Its main tab starts his games, and the other shows the
// standings.
class InvitationalView : public FeatureWindowView {
public:
    void Populate(Ref<PlayerHomeView> lobby);
    void Refresh();
    void NameTournament();

    const Ref<PlayerHomeView>& HomeView() const { return homeView; }

protected:
    void OnComponentReady() override;

private:
    enum class InvitationalViewEnum { Main, Tournament };

    void Display(InvitationalViewEnum tab);
    template <class View> void ShowPage(const std::string& assetId);

    Ref<PlayerHomeView> homeView;
    InvitationalViewEnum currentViewEnum = InvitationalViewEnum::Main;

    Ref<SceneObject> contentContainer;
    Ref<WindowTab> mainTabButton, tournamentTabButton;

    FIELDS(InvitationalView, FeatureWindowView, contentContainer, mainTabButton, tournamentTabButton)
};

}
