#pragma once
#include "game/profile/popup/BasePlayerProfileComponent.h"

namespace Com::Velquor {
class Button;
class Label;
}

// The parts of the profile popup.
namespace Com::Velquor::Corvane {

namespace Backend {
struct TierTrophy;
}
class PlayerIdView;
class PlayerProfileImageView;

// Shows a player's picture, level, VIP tier and biggest jackpot, and in his own profile also his balances.
class PrimaryStatsView : public BasePlayerProfileComponent {
public:
    void Populate(const Ptr<PlayerProfile>& profile) override;

private:
    Ref<PlayerProfileImageView> profileImageView;
    Ref<PlayerIdView> playerIdView;
    Ref<Label> coinsTextField, gemsTextField, vipPointsTextField, xpTextField, jackpotTextField;
    Ref<Button> deleteAccountButton;
    List<Ref<SceneObject>> visibleWhenSelf;

    OPTIONAL(visibleWhenSelf)
    FIELDS(PrimaryStatsView, BasePlayerProfileComponent, profileImageView, playerIdView, coinsTextField, gemsTextField, vipPointsTextField,
           xpTextField, jackpotTextField, deleteAccountButton, visibleWhenSelf)
};

// Shows the player's shields, his biggest win in a battle and the number of his battles.
class BattleStatsView : public BasePlayerProfileComponent {
public:
    void Populate(const Ptr<PlayerProfile>& profile) override;

private:
    Ref<Label> shieldsTextField, biggestWinTextField, totalBattlesTextField;

    FIELDS(BattleStatsView, BasePlayerProfileComponent, shieldsTextField, biggestWinTextField, totalBattlesTextField)
};

ENUM(ChestType, Regular, Mini)

// How many card chests of each of the six kinds the player has collected.
class CollectionChestStatsView : public BaseViewComponent {
public:
    void Populate(const PlayerProfile& profile);

protected:
    bool IsValidComponent() override { return Base::IsValidComponent() && chestTextFields.Count() == 6; }

private:
    ChestType chestType = ChestType::Regular;
    List<Ref<Label>> chestTextFields;

    FIELDS(CollectionChestStatsView, BaseViewComponent, chestType, chestTextFields)
};

// Shows how many of each of the journey's five medals the player has.
class JourneyStatsView : public BaseViewComponent {
public:
    void Populate(const PlayerProfile& profile);

protected:
    bool IsValidComponent() override { return Base::IsValidComponent() && journeyTextFields.Count() == 5; }

private:
    List<Ref<Label>> journeyTextFields;

    FIELDS(JourneyStatsView, BaseViewComponent, journeyTextFields)
};

// How often the player was first, second and third in the tournaments of one tier. Places that he has never reached are hidden.
class TournamentTierStatsView : public BaseViewComponent {
public:
    void Populate(const Ptr<Backend::TierTrophy>& trophy);

protected:
    bool IsValidComponent() override { return Base::IsValidComponent() && parentTransforms.Count() == 3 && earnedTextFields.Count() == 3; }

private:
    List<Ref<SceneObject>> parentTransforms;
    List<Ref<Label>> earnedTextFields;
    Ref<SceneObject> shownWithoutPlace;

    FIELDS(TournamentTierStatsView, BaseViewComponent, parentTransforms, earnedTextFields, shownWithoutPlace)
};

ENUM(TierIndex, Bronze, Silver, Gold, Platinum, Diamond)

// The trophies of all tiers, in the order of TierIndex.
class TournamentStatsView : public BaseViewComponent {
public:
    void Populate(const List<Ptr<Backend::TierTrophy>>& trophies);

private:
    List<Ref<TournamentTierStatsView>> tierStatsViews;

    FIELDS(TournamentStatsView, BaseViewComponent, tierStatsViews)
};

}
