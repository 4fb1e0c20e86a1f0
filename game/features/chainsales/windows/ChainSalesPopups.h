#pragma once
#include "framework/ui/timers/CountdownTimers.h"
#include "framework/ui/windows/BaseWindowView.h"
#include "game/features/chainsales/ChainSalesRecords.h"

namespace Com::Velquor::Corvane {

class PlayerHomeView;

// The time that is left of the player's sale. The sale is over as well when a fetch has brought another in its place.
class ChainSalesCountdown : public SimpleCountdownTimer {
public:
    // Stands still when no sale is active.
    void Populate(const Delegate<void()>& onExpired);

    FIELDS(ChainSalesCountdown, SimpleCountdownTimer)
};

// Announces the sale, and leads to its window.
class ChainSalesNewPopView : public BaseWindowView {
public:
    void Populate(Ref<PlayerHomeView> lobby);

private:
    void OnLetsGoClick();
    void ShowExpiredPopup();

    Ref<PlayerHomeView> homeView;
    Ptr<ChainSalesVO> sale;

    Ref<Label> titleText, descriptionText;
    Ref<ChainSalesCountdown> countdownTimerText;
    Ref<Button> letsGoButton;

    FIELDS(ChainSalesNewPopView, BaseWindowView, titleText, descriptionText, countdownTimerText, letsGoButton)
};

// The end of a sale: all of it was bought, or its time ran out.
class ChainSalesCompletePopupView : public BaseWindowView {
public:
    // Opens in place of the window that is showing.
    static void Open(PlayerHomeView& lobby, const ChainSalesVO& sale, bool isExpired);
    static Ptr<ChainSalesVO> SaleOf(const JsonValue& parameters);

    void Populate(Ref<PlayerHomeView> lobby, const JsonValue& parameters);

private:
    Ref<Label> titleText, descriptionText;
    Ref<Button> gotItButton;
    Ref<SceneObject> visibleWhenBought, visibleWhenExpired;

    FIELDS(ChainSalesCompletePopupView, BaseWindowView, titleText, descriptionText, gotItButton, visibleWhenBought, visibleWhenExpired)
};

}
