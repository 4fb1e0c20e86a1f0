#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/GameEngine.h"
#include "framework/core/state/BasePlayerStateEvent.h"
#include "framework/services/audio/AudioUtils.h"
#include "framework/ui/screens/IUIManager.h"
#include "framework/ui/view/BaseViewComponent.h"
#include "game/features/giftbox/GiftBoxManager.h"

namespace Com::Velquor::Corvane {

// The gift box in the store's window, shown while there are coins in it.
class StoreGiftBoxView : public BaseViewComponent {
    void OnComponentReady() override {
        giftBoxButton->SetOnClick({this, [this] { AudioUtils::PlayHappyButtonSound(), Start(Open()); }});
        for (const char* news : {GiftBoxEvents::GiftBoxChanged, BasePlayerStateEvent::OnStateUpdate})
            GameEngine::AddEventListener(news, {this, &StoreGiftBoxView::Refresh});
    }
    void OnEnable() override { Refresh(); }

    void Refresh() {
        const auto* box = GameEngine::FindService<GiftBoxManager>();
        giftBoxButton->OwnerSceneObject().SetActive(box && box->IsGiftBoxReady());
        if (box) giftBoxAmountText->SetText(FormatCount(box->GiftBoxValue()));
    }

    Routine Open() {
        const Latch::Hold spinner = GameEngine::UIManager()->HoldBlockerSpinner("");
        Answer<> done;
        GameEngine::GetService<GiftBoxManager>()->RequestOpenGiftBox(done);
        co_await done;
    }

    Ref<Button> giftBoxButton;
    Ref<Label> giftBoxAmountText;

    FIELDS(StoreGiftBoxView, BaseViewComponent, giftBoxButton, giftBoxAmountText)
};

COMPONENT(StoreGiftBoxView)

}
