#include "game/features/bingo/window/BingoPopups.h"

#include "engine/ui/graphics/Label.h"
#include "framework/core/GameEngine.h"
#include "framework/services/audio/AudioUtils.h"
#include "framework/ui/screens/LandscapeKeeper.h"
#include "game/features/bingo/BingoManager.h"
#include "game/settings/SettingsConfigController.h"

namespace Com::Velquor::Corvane {

COMPONENT(BingoCelebrationView)
COMPONENT(BingoFUEPopupView)

void BingoCelebrationView::Populate(Ptr<BingoCardTO> wonCard) {
    wonBingoCard = std::move(wonCard);
    infoText->SetText(Format(GetLocalizedString("BingoInboxReward"), wonBingoCard->CardType));
    AudioUtils::PlayAudioClip(GameSettings().TrumpetWinSoundId());
}

void BingoCelebrationView::Close() {
    Base::Close();
    GameEngine::GetService<BingoManager>()->OnCelebrationViewClosed();
    BingoManager::RecordAnalyticsData(*wonBingoCard);
}

void BingoFUEPopupView::Populate() {
    LandscapeKeeper::Join(*this);
    continueButton->SetOnClick({this, &BingoFUEPopupView::OnContinueClick});
    Show();
}

void BingoFUEPopupView::OnContinueClick() {
    AudioUtils::PlayHappyButtonSound();
    Hide(true);
}

}
