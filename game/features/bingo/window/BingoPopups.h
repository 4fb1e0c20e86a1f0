#pragma once
#include "framework/ui/windows/BaseWindowView.h"
#include "game/features/bingo/BingoRecords.h"

namespace Com::Velquor::Corvane {

// Tells the player that his prize has been claimed, and where to find it.
class BingoCelebrationView : public BaseWindowView {
public:
    void Populate(Ptr<BingoCardTO> wonCard);
    void Close() override;

private:
    Ptr<BingoCardTO> wonBingoCard;

    Ref<Label> infoText;

    FIELDS(BingoCelebrationView, BaseWindowView, infoText)
};

// Explains how bingo is played.
class BingoFUEPopupView : public BaseViewComponent {
public:
    // With `isThroughHelpButton`, closing the popup sends no `OnClosed`, as the bingo window stays open behind it.
    void Populate(bool isThroughHelpButton);

protected:
    void OnComponentDestroyed() override;

private:
    void OnContinueClick();

    bool isThroughHelpButton = false;

    Ref<Button> continueButton;

    FIELDS(BingoFUEPopupView, BaseViewComponent, continueButton)
};

}
