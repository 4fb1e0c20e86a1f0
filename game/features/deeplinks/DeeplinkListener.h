#pragma once
#include "engine/core/List.h"
#include "game/features/deeplinks/DeepLinksContract.h"

namespace Com::Velquor::Corvane {

// Reads the links that open the game, or that come while it runs. It starts long before anything can handle them, so it keeps them in a
// buffer. The device stores them, too, in case the game ends before they are handled.
// These links are known:
//     corvane-vq://reward/<id>    corvane-vq://invitational/<code>    https://links.corvane.example/…?adj_deep_link=<one of these, escaped>
class DeeplinkListener : public Object, public virtual IDeepLinks {
public:
    static constexpr std::string_view Scheme = "corvane-vq", UniversalLinkDomain = "links.corvane.example";

    struct Buffer {
        List<std::string> DeepLinkRewards;
        std::string InvitationalId, DeepLinkLoginSourceId;
        bool NeedToDispatchLinkReceived = false; // whether a reward link came before anybody listened for it
        bool AutoOpenInvitational = false;       // whether the lobby must still open the invitational tournament
    };
    static Buffer& Waiting();
    // Returns the ids of the rewards whose links the player has opened, and forgets them. The caller must store them.
    static List<std::string> TakeRewards();
    // Whether the lobby must open the invitational tournament. Returns true only once.
    static bool TakeInvitation();

    // Whether the id may be used. Anybody can write a link, so an id must be short, visible text, and must not contain the "&" that joins
    // ids.
    static bool IsUsableId(std::string_view id);
    static bool ProcessDeepLink(std::string_view scheme, std::string_view host, std::string_view path);

    // Registers the service. It then reads the link with which the game was opened, if any.
    static void Register();

    void onDeeplink(const std::string& url) override;
    std::string TakeInvitationalId() override { return std::exchange(Waiting().InvitationalId, {}); }
    std::string TakeLoginSourceId() override { return std::exchange(Waiting().DeepLinkLoginSourceId, {}); }
    void Destroy() override;
};

}
