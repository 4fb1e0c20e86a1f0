#pragma once
#include "engine/animation/Tween.h"
#include "framework/core/events/GameEvents.h"
#include "framework/core/pooling/IPoolObject.h"
#include "framework/ui/view/BaseViewComponent.h"
#include "game/features/blackjack/cards/Card.h"

namespace Com::Velquor {
class Animator;
class Image;
class Label;
}

namespace Com::Velquor::Corvane {

// A card on the table. Its clips tell when it has landed and when it has turned, and the table goes on only then.
class PlayingCardView : public BaseViewComponent, public IPoolObject {
public:
    void Populate(Ref<Card> card);
    // Empty in the pool.
    const Ref<Card>& OwnerCard() const { return ownerCard; }
    bool IsSpawnedAndFlipped() const { return isSpawnedAndFlipped; }

    // Turns it when its card is face up. Until then it holds no suit and no rank.
    void UpdateCardFace();
    void UpdateCardRankAndSuit() { LoadCardSuitAndRank(); }
    // Deals it, or lays it down at once and without events when resuming. One that lies face up already only changes its place.
    void AddToView(const Ref<SceneObject>& parent, bool isResume = false);
    // Back to the pool.
    void RemoveFromView();
    // The dealer's peek.
    void ShowCheckCardAnimation(Delegate<void()> onComplete);

    // Where in the world it is seen, which trails its place in the hand while it glides there.
    Vec2 SeenAt() const { return body->WorldPosition(); }
    void GlideFrom(Vec2 worldPosition);

    void OnTakenFromPool() override;
    void OnReturnedToPool() override;
    void Destroy() override { Base::Destroy(); }

protected:
    bool IsValidComponent() override;

private:
    void LoadCardSuitAndRank();
    void AnimOnCardSpawnComplete();
    void AnimOnCardFlipComplete();

    Ref<Card> ownerCard;
    bool isSpawnedAndFlipped = false;
    Tween glide;

    Ref<Animator> stateAnimator;
    Ref<SceneObject> body, pips; // a court figure shows in the place of the pips
    Ref<Image> cardFaceImg, cardBackImg, courtImage;
    List<Ref<Image>> suitImages;
    List<Ref<Label>> rankTexts;

    CALLS(PlayingCardView, AnimOnCardSpawnComplete, AnimOnCardFlipComplete)
    FIELDS(PlayingCardView, BaseViewComponent, stateAnimator, body, pips, cardFaceImg, cardBackImg, courtImage, suitImages, rankTexts)
};

class PlayingCardEvent : public BaseGameEvent {
public:
    static constexpr const char* OnCardSpawnAnimationDone = "PlayingCardEvent.OnCardSpawnAnimationDone";
    static constexpr const char* OnCardFlipAnimationDone = "PlayingCardEvent.OnCardFlipAnimationDone";

    PlayingCardEvent(std::string_view eventType, Ref<PlayingCardView> cardView) : BaseGameEvent(eventType), CardView(std::move(cardView)) {}

    Ref<PlayingCardView> CardView;
};

}
