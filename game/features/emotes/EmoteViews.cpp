#include "game/features/emotes/EmoteViews.h"

#include "engine/animation/Skeleton.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/GameEngine.h"
#include "framework/core/config/ConfigTable.h"
#include "framework/services/assets/IAssetsManager.h"
#include "framework/services/audio/AudioUtils.h"

namespace Com::Velquor::Corvane {

CONFIG_TABLE(EmotesInfo, EmoteInfoVO)
COMPONENT(EmoteIconView)
COMPONENT(EmoteTextView)
COMPONENT(EmotesPanelView)

namespace {

template <class View> Ref<View> AddEmote(const Ref<SceneObject>& parent, const EmoteInfoVO& emote) {
    const Ref<View> view = GameEngine::AssetsManager()->InstantiateComponentFromAvailableSources<View>(emote.AssetId);
    view->OwnerSceneObject().SetParentAndResetTransform(parent);
    return view;
}

}

void BaseEmoteView::Populate(Ptr<EmoteInfoVO> emote, OnPicked onClick, bool showInset) {
    clickCallback = std::move(onClick);
    currentEmoteInfoVo = std::move(emote);
    Show();
    emoteButton->SetOnClick({this, &BaseEmoteView::OnClick});
    insetImage->OwnerSceneObject().SetActive(showInset);
}

Ref<EmoteIconView> EmoteIconView::ShowIn(const Ref<SceneObject>& parent, const Ptr<EmoteInfoVO>& emote) {
    const Ref<EmoteIconView> icon = AddEmote<EmoteIconView>(parent, *emote);
    icon->Populate(emote, {}, false);
    return icon;
}

void EmoteIconView::PauseAnimation() {
    if (hasSkeletonAnimation) skeletonAnimation->SetFrozen(true);
}

void EmoteTextView::Populate(Ptr<EmoteInfoVO> emote, OnPicked onClick, bool showInset) {
    Base::Populate(emote, std::move(onClick), showInset);
    emoteText->SetText(GetLocalizedString(emote->Text));
}

void EmotesPanelView::Populate(Ref<IEmotesOwner> owner) {
    emotesOwner = std::move(owner);
    iconsParent->RemoveAllChildren();
    if (textParent) textParent->RemoveAllChildren();

    const BaseEmoteView::OnPicked onPicked(this, &EmotesPanelView::OnEmotePicked);
    for (const Ptr<EmoteInfoVO>& emote : GameEngine::GetVOList<EmoteInfoVO>()) {
        Ref<BaseEmoteView> button;
        if (emote->Type() == EmoteTypeEnum::Image) {
            const Ref<EmoteIconView> icon = AddEmote<EmoteIconView>(iconsParent, *emote);
            icon->PauseAnimation();
            button = icon;
        } else if (emote->Type() == EmoteTypeEnum::Text && !disableTextEmotes) {
            button = AddEmote<EmoteTextView>(textParent, *emote);
        }
        if (!button) continue;
        button->OwnerSceneObject().SetName(emote->Id);
        button->Populate(emote, onPicked);
    }
}

void EmotesPanelView::OnEmotePicked(Ptr<EmoteInfoVO> emote) {
    AudioUtils::PlayButtonSound();
    Hide();
    emotesOwner->RequestSendEmote(emote);
}

}
