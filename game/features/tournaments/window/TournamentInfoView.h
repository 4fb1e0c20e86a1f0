#pragma once
#include "framework/ui/windows/BaseWindowView.h"
#include "game/features/tournaments/window/TournamentViewHelper.h"

namespace Com::Velquor::Corvane {

// A popup with a tournament's title and prizes. Popups that show more derive from it.
class BaseTournamentInfoView : public BaseWindowView {
public:
    // Shows the tournament's title and prizes. Returns false if this window can't explain tournaments of that type.
    virtual bool Populate(const TournamentTO& tournament);

protected:
    bool IsValidComponent() override { return Base::IsValidComponent() && rewardTiles.Count() == TournamentViewHelper::RewardTileCount; }

private:
    Ref<Label> titleText;
    List<Ref<TournamentInfoRewardTile>> rewardTiles;
    Ref<Button> continueButton;

    FIELDS(BaseTournamentInfoView, BaseWindowView, titleText, rewardTiles, continueButton)
};

// The rules of a regular tournament: which wins count, in which games, and whether their sum or the largest does.
class TournamentInfoView : public BaseTournamentInfoView {
public:
    bool Populate(const TournamentTO& tournament) override;

private:
    void ShowSources(const TournamentTO& tournament);

    Ref<Label> participationText, includedText, excludedText;
    List<Ref<SceneObject>> slotsRulesTransforms, excludedTransforms, scoreTypeTransforms;

    FIELDS(TournamentInfoView, BaseTournamentInfoView, participationText, slotsRulesTransforms, includedText, excludedText,
           excludedTransforms, scoreTypeTransforms)
};

}
