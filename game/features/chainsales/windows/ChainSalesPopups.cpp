#include "game/features/chainsales/windows/ChainSalesPopups.h"

#include "engine/ui/graphics/Label.h"
#include "framework/core/state/BasePlayerStateEvent.h"
#include "framework/core/time/ServerTime.h"
#include "framework/services/audio/AudioUtils.h"
#include "game/features/chainsales/ChainSalesManager.h"
#include "game/lobby/screen/PlayerHomeView.h"

namespace Com::Velquor::Corvane {

COMPONENT(ChainSalesCountdown)
COMPONENT(ChainSalesNewPopView)
COMPONENT(ChainSalesCompletePopupView)

void ChainSalesCountdown::Populate(const Delegate<void()>& onExpired) {
    const auto end = ChainSales().EndTime();
    if (!end) return;
    Base::Populate(*end, onExpired);
    GameEngine::AddEventListener(BasePlayerStateEvent::OnStateUpdate, {this, [this, end] {
                                                                           const auto sale = ChainSales().ActiveChainSalesInfoTO();
                                                                           if (Active() && (!sale || sale->Time().end != end))
                                                                               UpdateTimer(ServerTime::UtcNow());
                                                                       }});
}

void ChainSalesNewPopView::Populate(Ref<PlayerHomeView> lobby) {
    homeView = std::move(lobby);
    sale = ChainSales().ActiveChainSalesVO();
    titleText->SetText(GetLocalizedString(sale->Title));
    descriptionText->SetText(Format(GetLocalizedString("ChainSalesNewDescription"), GetLocalizedString(sale->Title)));
    letsGoButton->SetOnClick({this, &ChainSalesNewPopView::OnLetsGoClick});
    countdownTimerText->Populate({this, &ChainSalesNewPopView::ShowExpiredPopup});
    AudioUtils::PlayAudioClip("openPopupSound");
    ChainSales().OnChainSalesDisplayed();
}

void ChainSalesNewPopView::OnLetsGoClick() {
    if (countdownTimerText->Expired()) ShowExpiredPopup();
    else homeView->OpenWindow("ChainSale");
}

void ChainSalesNewPopView::ShowExpiredPopup() { ChainSalesCompletePopupView::Open(*homeView, *sale, true); }

void ChainSalesCompletePopupView::Open(PlayerHomeView& lobby, const ChainSalesVO& sale, bool isExpired) {
    lobby.OpenWindow("ChainSaleComplete", JsonValue::Object({{"chainSalesVo", sale.Id}, {"chainSalesExpired", isExpired}}));
}

Ptr<ChainSalesVO> ChainSalesCompletePopupView::SaleOf(const JsonValue& parameters) {
    return GameEngine::GetVO<ChainSalesVO>(parameters["chainSalesVo"].AsText());
}

void ChainSalesCompletePopupView::Populate(Ref<PlayerHomeView>, const JsonValue& parameters) {
    const std::string title = GetLocalizedString(SaleOf(parameters)->Title);
    const bool isExpired = parameters["chainSalesExpired"].AsBool();
    titleText->SetText(title);
    descriptionText->SetText(isExpired ? Format(GetLocalizedString("ChainSalesExpireDescription"), title)
                                       : GetLocalizedString("ChainSalesCompleteDescription"));
    visibleWhenBought->SetActive(!isExpired);
    visibleWhenExpired->SetActive(isExpired);
    gotItButton->SetOnClick({this, &ChainSalesCompletePopupView::Close});
    AudioUtils::PlayAudioClip(isExpired ? "openPopupSound" : "fanfareSound");
}

}
