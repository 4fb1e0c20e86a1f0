#pragma once
#include "framework/ui/view/BaseViewComponent.h"
#include "game/features/clanchat/screen/ChatLine.h"

namespace Com::Velquor {
class Image;
class Label;
}

namespace Com::Velquor::Corvane {

class PlayerProfileImageView;
struct ClansChatEvent;

// One message in the chat. Names and texts come from other players, so the labels must not read markup in them.
class ClansChatEntryView : public BaseViewComponent {
public:
    void Populate(Ptr<ChatLogRecord> record, const ChatLine& line);
    const Ptr<ChatLogRecord>& CurrentSto() const { return currentSto; }

private:
    Ptr<ChatLogRecord> currentSto;

    List<Color> bubbleColors; // indexed by `ChatLine::Voice`
    Ref<Label> senderNameText, msgTimeText, msgText;
    Ref<SceneObject> msgTextContainer, emoteParent;
    Ref<PlayerProfileImageView> profileImg;
    Ref<Image> bubble;

    FIELDS(ClansChatEntryView, BaseViewComponent, bubbleColors, senderNameText, msgTimeText, msgTextContainer, msgText, emoteParent,
           profileImg, bubble)
};

// A member in the list beside the chat, with whether he is in the room and what he is doing.
class ClanChatMemberView : public BaseViewComponent {
public:
    void Populate(std::string memberId, const std::string& callsign, bool isOnline);

private:
    void OnStatusUpdated(const ClansChatEvent& event);
    void UpdateStatus(PlayerStatusEnum status, const std::string& meta);

    std::string playerId;

    Ref<PlayerProfileImageView> profileImage;
    Ref<Label> nameText, statusText;
    List<Ref<SceneObject>> visibleWhenOnline, visibleWhenOffline;

    OPTIONAL(statusText, visibleWhenOnline, visibleWhenOffline)
    FIELDS(ClanChatMemberView, BaseViewComponent, profileImage, nameText, statusText, visibleWhenOnline, visibleWhenOffline)
};

}
