#pragma once
#include "framework/ui/timers/CountdownTimers.h"
#include "framework/ui/windows/BaseWindowView.h"
#include "game/features/chainsales/ChainSalesRecords.h"

namespace Com::Velquor::Corvane {

class PlayerHomeView;

// Counts down to the end of the player's sale. If the backend replaces the sale by another, the countdown ends at once.
class ChainSalesCountdown : public SimpleCountdownTimer {
public:
    // Does nothing if the player has no sale.
    void Populate(const Delegate<void()>& onExpired);

    FIELDS(ChainSalesCountdown, SimpleCountdownTimer)
};

// Announces a new sale, with a button that opens the sale's window.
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

// Shown at the end of a sale: the player has bought all levels, or the time has run out.
class ChainSalesCompletePopupView : public BaseWindowView {
public:
    // Opens the popup in place of the window that is open now.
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
