#pragma once
#include "game/machines/wheels/offerGame/OfferRecords.h"
#include "game/slots/SlotMachine.h"
#include "game/slots/blocks/Counter.h"

namespace Com::Velquor::Corvane {

// One of the board's prizes. Its animator must have the bools "IsSelecting" and "IsSelected".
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

// The offer game. For each offer, three of twelve prizes light up one after the other and fly into it. The player takes the offer or tries
// again. The last offer is taken automatically. The board asks the backend for the reward and pays it. Its settings are the machine's title
// and "FeatureTotalOffer", "FeatureRollupSoundId", "FeatureSelectionButtonFlashSoundId" and "FeatureAnalyticsExtraParamPrefix".
class OfferBoard : public BaseViewComponent {
public:
    struct Rules {
        // The method of the slotsService that pays the reward.
        const char* rewardMethod = "";
        // The number of the stop on the first position.
        int firstStop = 0;
        // Finds the stop with that number; nothing if it has no row.
        std::function<std::optional<OfferStop>(int)> stopOf;
    };

    bool IsValidComponent() override;
    void Populate(Ref<BaseSlotsMachineView> owner, Rules value);
    bool HasOffers() const { return !Offers().IsEmpty(); }
    // Shows the prizes in coins. A credit is worth as many coins as the bet's multiplier says. In a bought game, that is multiplied once
    // more.
    void ShowPrizes(std::int64_t worthOfCredit);

    // Clears the board, hides its buttons, and shows the text `restingTextKey`.
    void Reset();
    // Goes on at the offer that was shown last. Calls `onRewarded` once the reward is paid, before the offer's number is reset.
    void StartFeature(std::int64_t factor, Delegate<void(std::int64_t)> onRewarded, Delegate<void()> onFailed = {});
    // Called by the animation of the board's roll at its end.
    void PopulateOffer();

    std::string AnalyticsParam() const;
    Label& OfferText() const { return *offerCoinsText; }

private:
    // The worth of an offer in credits, a hundred of which are worth the bet.
    std::int64_t WorthOfOffer(int offer) const;
    std::int64_t CalculateRewardAmount() const { return WorthOfOffer(offerIndex); }
    // The worth of the best three prizes on the board.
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
    Ptr<const OfferSlotDataSTO> taken; // the last reply from which the player has taken an offer
    std::int64_t coinsPerCredit = 1;
    Delegate<void(std::int64_t)> rewarded;
    Delegate<void()> failed;

    // Must have "IsFeatureActive" and "ReplayIntro"; "Catch" for a prize that arrives, and "Multiply" for a multiplier; "Offer" for a
    // complete offer, "IsOffered" while the player may take it, and "Take".
    Ref<Animator> animator;
    List<Ref<OfferPositionView>> positions;
    Ref<SceneObject> descriptionContainer, counterContainer;
    // The counter and the buttons, which are there only during a game.
    Ref<SceneObject> choice;
    Ref<Label> descriptionText, partOfBetText, currentOfferText, offerCoinsText, offersLeftText;
    // A copy of a prize, which flies from the board to `catcher`.
    Ref<OfferPositionView> flyingPrize;
    Ref<SceneObject> catcher;
    Counter offerCredits, offerCoins;
    // What the best possible offer would pay, and a row for each offer. The row of an offer that was turned down goes on showing its worth.
    Ref<Label> bestOfferText;
    List<Ref<Animator>> offerRungs;
    Ref<Button> takeOfferButton, tryAgainButton;
    List<Ref<Animator>> buttonGlows;
    std::string restingTextKey;
    // How long the last offer is shown before it is taken.
    float finalOfferSeconds = 0;
    bool keepsTakenOfferLit = false;

    OPTIONAL(bestOfferText, offerRungs)
    FIELDS(OfferBoard, BaseViewComponent, animator, positions, descriptionContainer, counterContainer, choice, descriptionText,
           partOfBetText, currentOfferText, offerCoinsText, offersLeftText, flyingPrize, catcher, bestOfferText, offerRungs,
           takeOfferButton, tryAgainButton, buttonGlows, restingTextKey, finalOfferSeconds, keepsTakenOfferLit)
    CALLS(OfferBoard, PopulateOffer)
};

}
