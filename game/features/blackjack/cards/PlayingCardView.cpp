#include "game/features/blackjack/cards/PlayingCardView.h"

#include "engine/animation/Animator.h"
#include "engine/render/Sprite.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "framework/core/GameEngine.h"
#include "framework/core/pooling/IObjectPoolManager.h"
#include "framework/services/assets/views/AssetExtensions.h"
#include "game/features/blackjack/cards/CardsUtils.h"

namespace Com::Velquor::Corvane {

COMPONENT(PlayingCardView)

constexpr float CardGlideSeconds = 0.3f, CardPeekHeight = 20;

bool PlayingCardView::IsValidComponent() {
    if (Base::IsValidComponent()) return true;
    GameEngine::LogError("Invalid component [{0}] please validate all required parameters are set", GetClass().Name());
    return false;
}

void PlayingCardView::Populate(Ref<Card> card) {
    ownerCard = std::move(card);
    UpdateCardFace();
}

void PlayingCardView::LoadCardSuitAndRank() {
    const Card& card = *ownerCard;
    if (!card.IsFaceUp()) return;
    for (const Ref<Image>& image : suitImages) ImageExtension::LoadSprite(image, CardsUtils::PlayerCardSuitSpritePath(card.Suit));
    for (const Ref<Label>& text : rankTexts) CardsUtils::PopulateRankText(text, card.Suit, card.Rank, suitImages);
    ImageExtension::LoadSprite(cardFaceImg, CardsUtils::PlayerCardFaceSpriteId);
    ImageExtension::LoadSprite(cardBackImg, CardsUtils::PlayerCardBackSpriteId);

    const std::string figure = CardsUtils::PlayerCardCourtSpritePath(card.Suit, card.Rank);
    pips->SetActive(figure.empty());
    courtImage->OwnerSceneObject().SetActive(!figure.empty());
    if (!figure.empty()) ImageExtension::LoadSprite(courtImage, figure);
}

void PlayingCardView::UpdateCardFace() {
    LoadCardSuitAndRank();
    stateAnimator->SetBoolIfActive("IsFaceUp", ownerCard->IsFaceUp());
}

void PlayingCardView::OnTakenFromPool() {
    for (const Ref<Image>& image : suitImages) image->SetOverrideSprite({});
    for (const Ref<Label>& text : rankTexts) text->SetText("");
    cardFaceImg->SetOverrideSprite({});
    OnReturnedToPool();
}

void PlayingCardView::OnReturnedToPool() {
    ownerCard = nullptr;
    isSpawnedAndFlipped = false;
    glide.Kill(true);
}

void PlayingCardView::AddToView(const Ref<SceneObject>& parent, bool isResume) {
    OwnerSceneObject().SetParentAndResetTransform(parent);
    stateAnimator->SetBoolIfActive("IsReset", false);
    if (isResume) {
        isSpawnedAndFlipped = ownerCard->IsFaceUp();
        stateAnimator->SetBoolIfActive(isSpawnedAndFlipped ? "IsInstantUp" : "IsInstantDown", true);
    } else if (!isSpawnedAndFlipped) {
        stateAnimator->SetBoolIfActive("IsVisible", true);
    }
}

void PlayingCardView::RemoveFromView() {
    for (const char* parameter : {"IsVisible", "IsInstantUp", "IsInstantDown"}) stateAnimator->SetBoolIfActive(parameter, false);
    stateAnimator->SetBoolIfActive("IsReset", true);
    GameEngine::ObjectPoolManager()->ReturnInstanceToPool(this);
}

void PlayingCardView::AnimOnCardSpawnComplete() {
    GameEngine::Dispatch<PlayingCardEvent>(PlayingCardEvent::OnCardSpawnAnimationDone, this);
    if (ownerCard && ownerCard->IsFaceUp() && !ownerCard->IsSecondDealerCard) stateAnimator->SetBoolIfActive("IsFaceUp", true);
}

void PlayingCardView::AnimOnCardFlipComplete() {
    isSpawnedAndFlipped = true;
    GameEngine::Dispatch<PlayingCardEvent>(PlayingCardEvent::OnCardFlipAnimationDone, this);
}

void PlayingCardView::ShowCheckCardAnimation(Delegate<void()> onComplete) {
    SceneObject& card = OwnerSceneObject();
    const Vec2 place = card.LocalPosition();
    Tween::Move(&card, place + Vec2{0, CardPeekHeight}, 0.7f);
    Tween::Move(&card, place, 0.25f).Delay(0.9f).OnComplete(std::move(onComplete));
}

void PlayingCardView::GlideFrom(Vec2 worldPosition) {
    glide.Kill();
    body->SetWorldPosition(worldPosition);
    glide = Tween::Move(body, {}, CardGlideSeconds).Ease(Ease::OutCubic);
}

}
