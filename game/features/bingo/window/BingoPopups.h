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
    void Populate();

private:
    void OnContinueClick();

    Ref<Button> continueButton;

    FIELDS(BingoFUEPopupView, BaseViewComponent, continueButton)
};

}
