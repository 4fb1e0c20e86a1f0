#pragma once
#include "game/features/tournaments/mini/MiniTournamentRecords.h"
#include "game/hud/windows/FeatureWindowView.h"

namespace Com::Velquor::Corvane {

// The rules of a mini tournament, and the current prizes.
class MiniTournamentInfoView : public FeatureWindowView {
public:
    static constexpr int RulesTab = 0, PrizesTab = 1;

    void Populate(const MiniTournamentDetailsTO& details, int startingTab = RulesTab);

protected:
    bool IsValidComponent() override;

private:
    void OpenTab(int tab);
    void ShowRemainder(const MiniTournamentDetailsTO& details);

    List<Ref<SceneObject>> tabTransforms, TopPrizeContainers;
    List<Ref<WindowTab>> tabButtons;
    List<Ref<Label>> prizeAmountText;
    Ref<SceneObject> remainderContainer, TopTeamPrizeText;
    Ref<Label> remainderRangeText, remainderAmountText;
    Ref<Button> continueButton;

    FIELDS(MiniTournamentInfoView, FeatureWindowView, tabTransforms, tabButtons, TopPrizeContainers, prizeAmountText, remainderContainer,
           remainderRangeText, remainderAmountText, continueButton, TopTeamPrizeText)
};

}
