#pragma once
#include "game/machines/wheels/offerGame/OfferRecords.h"
#include "game/slots/SlotMachine.h"
#include "game/slots/blocks/Counter.h"

namespace Com::Velquor::Corvane {

// One of the twelve prizes on an `OfferBoard`. The player is offered the sum of three of them. Its animator must have the bools
// "IsSelecting" and "IsSelected".
class OfferPositionView : public BaseViewComponent {
public:
    void Populate(const OfferStop& value);
    void ShowWorth(std::int64_t coinsPerCredit);
    void Set(const char* parameter, bool isOn) { animator->SetBool(parameter, isOn); }
    const OfferStop& Stop() const { return stop; }

private:
    OfferStop stop;

    Ref<Animator> animator;
    Ref<Label> valueText;
    Ref<SceneObject> multiplierFace;

    FIELDS(OfferPositionView, BaseViewComponent, animator, valueText, multiplierFace)
};

// The offer game. An offer is the sum of three prizes, which light up on a board of twelve. The player takes it, or tries again and gets
// the next one. The last offer is taken automatically. The board asks the backend for the reward and pays it. Its settings, with the
// machine's title before them, are "FeatureTotalOffer", "FeatureRollupSoundId", "FeatureSelectionButtonFlashSoundId" and
// "FeatureAnalyticsExtraParamPrefix".
class OfferBoard : public BaseViewComponent {
public:
    struct Rules {
        // The method of the slotsService that pays the reward.
        const char* rewardMethod = "";
        // The backend's number for the first prize on the board: 0 in GrandCoin, 24 in ZanyCoin. The others follow it.
        int firstStop = 0;
        // Returns the prize with this number, or nothing if the table lacks it.
        std::function<std::optional<OfferStop>(int)> stopOf;
    };

    bool IsValidComponent() override;
    void Populate(Ref<BaseSlotsMachineView> owner, Rules value);
    bool HasOffers() const { return !Offers().IsEmpty(); }
    // Shows the amounts of the prizes on the board. `worthOfCredit` is the number of coins for one credit: the bet's multiplier, times the
    // multiplier of a purchase.
    void ShowPrizes(std::int64_t worthOfCredit);

    // Clears the board, hides its buttons, and shows the text `restingTextKey`.
    void Reset();
    // Starts the offer game, or resumes it at the offer that was shown last. `factor` multiplies all prizes if the player has bought the
    // game; otherwise it is 1. `onRewarded` is called when he has got the reward.
    void StartFeature(std::int64_t factor, Delegate<void(std::int64_t)> onRewarded);
    // Shows the offer. The board's animation calls this at its end.
    void PopulateOffer();

    std::string AnalyticsParam() const;
    Label& OfferText() const { return *offerCoinsText; }

private:
    // How many credits the offer with this number pays. A credit is a hundredth of the bet.
    std::int64_t WorthOfOffer(int offer) const;
    std::int64_t CalculateRewardAmount() const { return WorthOfOffer(offerIndex); }
    // How many credits the best possible offer would pay.
    std::int64_t BestWorth() const;
    List<std::string> Offers() const;
    List<int> StopsOf(int offer) const;
    int OffersLeft() const;
    std::string OfferIndexKey() const { return machine->Title() + "MachineView.OfferIndex"; }
    void SetOfferIndex(int index);

    void Roll();
    Routine Reveal();
    void OfferPopulated();
    void TryAgain();
    void TakeOffer();
    Routine RequestReward();
    void OnFeatureRewarded(std::int64_t amount);
    void OnFeatureRewardedFailed();

    void Describe(const char* textKey);
    void ShowRungs(bool isOffered);
    void SetFeatureButtons(bool isActive);
    void ClearPositions();

    Ref<BaseSlotsMachineView> machine;
    Rules rules;
    int offerIndex = 0;
    Ptr<const OfferSlotDataSTO> taken; // the reply whose offer game is over; `Offers` ignores it
    std::int64_t coinsPerCredit = 1;
    Delegate<void(std::int64_t)> rewarded;

    // Animates the board. It needs two bools: "IsFeatureActive" is set during an offer game, and "IsOffered" while the player may take an
    // offer. Its triggers are "Catch" and "Multiply" (a prize or a multiplier reaches the sum), "Offer" (the offer is complete), "Take" (it
    // is taken) and "ReplayIntro" (the player tries again).
    Ref<Animator> animator;
    List<Ref<OfferPositionView>> positions;
    Ref<SceneObject> descriptionContainer, counterContainer;
    // The parent of what is shown only during an offer game: the counter of the offers, and the buttons to take an offer or to try again.
    Ref<SceneObject> choice;
    Ref<Label> descriptionText, partOfBetText, currentOfferText, offerCoinsText, offersLeftText;
    // A copy of a prize. It flies from the board to `catcher`, where the prizes of an offer are added up.
    Ref<OfferPositionView> flyingPrize;
    Ref<SceneObject> catcher;
    Counter offerCredits, offerCoins;
    // `bestOfferText` shows how much the best possible offer would pay. `offerRungs` lists the offers one below the other. The player sees
    // the amount of an offer only once it was made to him.
    Ref<Label> bestOfferText;
    List<Ref<Animator>> offerRungs;
    Ref<Button> takeOfferButton, tryAgainButton;
    List<Ref<Animator>> buttonGlows;
    std::string restingTextKey;
    // How long the player sees the last offer before it is taken automatically.
    float finalOfferSeconds = 0;
    bool keepsTakenOfferLit = false;

    OPTIONAL(bestOfferText, offerRungs)
    FIELDS(OfferBoard, BaseViewComponent, animator, positions, descriptionContainer, counterContainer, choice, descriptionText,
           partOfBetText, currentOfferText, offerCoinsText, offersLeftText, flyingPrize, catcher, bestOfferText, offerRungs,
           takeOfferButton, tryAgainButton, buttonGlows, restingTextKey, finalOfferSeconds, keepsTakenOfferLit)
    CALLS(OfferBoard, PopulateOffer)
};

}
