#pragma once
#include "framework/ui/view/BaseViewComponent.h"
#include "game/features/emotes/EmotesRecords.h"

namespace Com::Velquor {
class Button;
class Image;
class Label;
class Skeleton;
}

namespace Com::Velquor::Corvane {

// Sends the emote that the player has chosen.
class IEmotesOwner {
public:
    virtual ~IEmotesOwner() = default;
    virtual void RequestSendEmote(const Ptr<EmoteInfoVO>& emote) = 0;
};

// An emote. With `onClick`, it is a button in the list of emotes; without it, just a picture.
class BaseEmoteView : public BaseViewComponent {
public:
    using OnPicked = Delegate<void(Ptr<EmoteInfoVO>)>;

    virtual void Populate(Ptr<EmoteInfoVO> emote, OnPicked onClick, bool showInset = true);

private:
    void OnClick() { clickCallback(currentEmoteInfoVo); }

    OnPicked clickCallback;
    Ptr<EmoteInfoVO> currentEmoteInfoVo;

    Ref<Button> emoteButton;
    Ref<Image> insetImage;

    FIELDS(BaseEmoteView, BaseViewComponent, emoteButton, insetImage)
};

class EmoteIconView : public BaseEmoteView {
public:
    // Shows the emote's animated picture in `parent`. It can't be tapped.
    static Ref<EmoteIconView> ShowIn(const Ref<SceneObject>& parent, const Ptr<EmoteInfoVO>& emote);

    void PauseAnimation();

protected:
    bool IsValidComponent() override { return Base::IsValidComponent() && (skeletonAnimation || !hasSkeletonAnimation); }

private:
    bool hasSkeletonAnimation = false;
    Ref<Skeleton> skeletonAnimation;

    OPTIONAL(skeletonAnimation)
    FIELDS(EmoteIconView, BaseEmoteView, hasSkeletonAnimation, skeletonAnimation)
};

class EmoteTextView : public BaseEmoteView {
public:
    void Populate(Ptr<EmoteInfoVO> emote, OnPicked onClick, bool showInset = true) override;

private:
    Ref<Label> emoteText;

    FIELDS(EmoteTextView, BaseEmoteView, emoteText)
};

// The list of emotes, with a button for each. It disappears when the player has chosen one.
class EmotesPanelView : public BaseViewComponent {
public:
    void Populate(Ref<IEmotesOwner> owner);

protected:
    bool IsValidComponent() override { return Base::IsValidComponent() && (textParent || disableTextEmotes); }

private:
    void OnEmotePicked(Ptr<EmoteInfoVO> emote);

    Ref<IEmotesOwner> emotesOwner;

    bool disableTextEmotes = false;
    Ref<SceneObject> iconsParent, textParent;

    OPTIONAL(textParent)
    FIELDS(EmotesPanelView, BaseViewComponent, disableTextEmotes, iconsParent, textParent)
};

}
