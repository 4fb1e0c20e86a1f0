#pragma once
#include "engine/core/List.h"
#include "game/features/deeplinks/DeepLinksContract.h"

namespace Com::Velquor::Corvane {

// Reads the links that open the game or reach it while it runs. It is there long before anybody can act on them, so what it finds waits
// in a buffer, which outlives a reload, and on the device also the end of the game.
//     corvane-vq://reward/<id>    corvane-vq://invitational/<code>    https://links.corvane.example/…?adj_deep_link=<one of these, escaped>
class DeeplinkListener : public Object, public virtual IDeepLinks {
public:
    static constexpr std::string_view Scheme = "corvane-vq", UniversalLinkDomain = "links.corvane.example";

    struct Buffer {
        List<std::string> DeepLinkRewards;
        std::string InvitationalId, DeepLinkLoginSourceId;
        bool NeedToDispatchLinkReceived = false; // one came while nobody listened
        bool AutoOpenInvitational = false;       // until the lobby has done so
    };
    static Buffer& Waiting();
    // Hands over the waiting rewards, which the caller keeps from now on.
    static List<std::string> TakeRewards();
    // Whether an invitation waits. It counts as opened from now on.
    static bool TakeInvitation();

    // Anybody can write a link. An id must be short, visible text, and free of the sign that joins ids.
    static bool IsUsableId(std::string_view id);
    static bool ProcessDeepLink(std::string_view scheme, std::string_view host, std::string_view path);

    // Makes the service, which reads the link that the game was launched with.
    static void Register();

    void onDeeplink(const std::string& url) override;
    std::string TakeInvitationalId() override { return std::exchange(Waiting().InvitationalId, {}); }
    std::string TakeLoginSourceId() override { return std::exchange(Waiting().DeepLinkLoginSourceId, {}); }
    void Destroy() override;
};

}
