/*
 * Turns links into waiting rewards and invitations. `Register` restores what the device stored,
 * then listens for links and reads the one that started the game. `onDeeplink` splits a link,
 * unwraps a universal link to the one inside it, and leaves the rest to `ProcessDeepLink`, which
 * updates the shared buffer and the device before it tells anybody. The `Take` methods empty their
 * part of the buffer again. The helpers throw `std::invalid_argument` for a malformed link, and
 * `onDeeplink` turns that into a log line.
 */
#include "game/features/deeplinks/DeeplinkListener.h"

#include "engine/core/FrameLoop.h"
#include "engine/core/text/Text.h"
#include "engine/net/Url.h"
#include "engine/platform/Device.h"
#include "engine/platform/Preferences.h"
#include "framework/core/GameEngine.h"
#include "framework/core/events/IGameEventsManager.h"

namespace Com::Velquor::Corvane {

namespace {

constexpr std::size_t LongestLink = 4096, LongestId = 128;

// The device stores the reward links that `DeepLinksManager` hasn't taken yet, and the code of the invitational tournament that the lobby
// hasn't opened yet. They would be lost otherwise if the player closed the game before that.
constexpr const char *UntakenKey = "DeeplinkListener.Untaken", *InvitationalKey = "DeeplinkListener.Invitational";

struct WaitingLinks final : FrameSystem {
    WaitingLinks() : FrameSystem(FramePhase::Cleanup) {}
    void Restore() override { buffer = {}; }

    DeeplinkListener::Buffer buffer;
} waitingLinks;

// Spaces and bytes outside ASCII don't count as visible, whether `char` is signed or not.
bool IsVisible(char character) { return character > ' ' && character <= '~'; }

// The link as a short line for the log. Passwords and tokens in it are masked, as the link may come from another app.
std::string Printable(std::string_view link) {
    // Without a "#", `find` returns the largest number, so the line ends after 2 * 128 = 256
    // characters.
    std::string line = Url::Mask(link.substr(0, std::min(link.find('#'), 2 * LongestId)));
    std::ranges::replace_if(line, std::not_fn(IsVisible), '?');
    return line;
}

struct LinkParts {
    std::string scheme, host, path, query;
};

LinkParts Split(std::string_view link) {
    if (link.size() > LongestLink) throw std::invalid_argument("the link is too long");
    const Url::Parts parts = Url::Split(link);
    if (parts.scheme.empty()) throw std::invalid_argument("it is no address");
    const std::size_t mark = std::min(parts.target.find('?'), parts.target.size());
    // For the target "/abc?x=1" `mark` is 4, which gives "/abc" and "x=1". Without a "?" it is the
    // size, and the second `min` keeps `substr` from starting past the end. That would throw
    // `std::out_of_range`, which `onDeeplink` doesn't catch.
    return {parts.scheme, parts.host, parts.target.substr(0, mark), parts.target.substr(std::min(mark + 1, parts.target.size()))};
}

FormFields ReadQuery(std::string_view query) {
    FormFields fields;
    for (const std::string& piece : Text::Split(query, '&', Text::Empties::Drop)) {
        // Only the first "=" separates, so "a=b=c" gives the value "b=c".
        const std::size_t sign = piece.find('=');
        if (sign == piece.npos) throw std::invalid_argument("a piece of the query has no value");
        if (fields.Contains(piece.substr(0, sign))) throw std::invalid_argument("a key of the query is given twice");
        fields.Set(piece.substr(0, sign), piece.substr(sign + 1));
    }
    return fields;
}

bool Process(const LinkParts& link) { return DeeplinkListener::ProcessDeepLink(link.scheme, link.host, link.path); }

bool ProcessUniversalLink(const LinkParts& link) {
    const FormFields fields = ReadQuery(link.query);
    const std::string domain(DeeplinkListener::UniversalLinkDomain);
    const std::string* inner = fields.Find("adj_deep_link");
    // The dot lets "a.links.corvane.example" pass, but not "alinks.corvane.example". The inner
    // link must have the game's own scheme, so a universal link inside another is refused.
    return (link.host == domain || link.host.ends_with("." + domain)) && inner && Process(Split(Url::Unescape(*inner)));
}

bool IsHeard(const char* event) { return GameEngine::EventsManager()->NumberOfListeners(event) > 0; }

}

DeeplinkListener::Buffer& DeeplinkListener::Waiting() { return waitingLinks.buffer; }

bool DeeplinkListener::IsUsableId(std::string_view id) {
    return !id.empty() && id.size() <= LongestId && std::ranges::all_of(id, IsVisible) && !Text::Contains(id, "&");
}

List<std::string> DeeplinkListener::TakeRewards() {
    Preferences::Remove(UntakenKey);
    return std::exchange(Waiting().DeepLinkRewards, {});
}

// Leaves the code in the buffer for `TakeInvitationalId`.
bool DeeplinkListener::TakeInvitation() {
    Preferences::Remove(InvitationalKey);
    return std::exchange(Waiting().AutoOpenInvitational, false);
}

void DeeplinkListener::Register() {
    // Must come before any link is read, as the next reward link overwrites the stored list with
    // the buffer's.
    Waiting().DeepLinkRewards = Text::Split(Preferences::GetString(UntakenKey).value_or(""), '&', Text::Empties::Drop);
    // The presence of the key is enough, as an invitation without a code is stored, too.
    if (const auto code = Preferences::GetString(InvitationalKey)) {
        Waiting().InvitationalId = *code;
        Waiting().AutoOpenInvitational = true;
    }
    const auto listener = Create<DeeplinkListener>();
    GameEngine::RegisterService<IDeepLinks>(listener);
    GameEngine::LogEntry("DeeplinkListener is ready");
    Device::LinkOpened().Add({listener.Get(), &DeeplinkListener::onDeeplink});
    if (const std::string link = std::exchange(Device::Facts().launchLink, {}); !link.empty()) listener->onDeeplink(link);
}

// Must match the `Add` in `Register`, or later links would still be sent to this object.
void DeeplinkListener::Destroy() { Device::LinkOpened().Remove({this, &DeeplinkListener::onDeeplink}); }

void DeeplinkListener::onDeeplink(const std::string& url) {
    GameEngine::LogEntry("Received Deep Link {0}", Printable(url));
    try {
        const LinkParts link = Split(url);
        if (link.scheme == Scheme && Process(link)) return;
        if (link.scheme == "https" && ProcessUniversalLink(link)) return;
        // Links that begin with "fb" are handled by the social network's library.
        if (!link.scheme.starts_with("fb")) GameEngine::LogWarning("Unexpected Deeplink Format - Unable to process {0}", Printable(url));
    } catch (const std::invalid_argument& fault) {
        GameEngine::LogError("Unexpected error while parsing deeplink; {0}", fault.what());
    }
}

bool DeeplinkListener::ProcessDeepLink(std::string_view scheme, std::string_view host, std::string_view path) {
    using Event = DeepLinksManagerEvent;
    if (scheme != Scheme) {
        GameEngine::LogEntry("Received Deep Link of an unexpected Scheme {0}", Printable(scheme));
        return false;
    }
    // Drops the leading slash: "/abc" gives "abc", and an empty path gives an empty id.
    const std::string id(path.substr(path.empty() ? 0 : 1));
    Buffer& waiting = Waiting();

    if (host == "reward") {
        GameEngine::LogEntry("Received Deep Link Reward of id {0}", Printable(path));
        if (id.empty()) GameEngine::LogWarning("Received Reward DeepLink with no DeepLinkVoId");
        if (!IsUsableId(id)) return false;
        waiting.DeepLinkRewards.Add(id);
        // Stored before the event, as `DeepLinksManager` answers that by taking the ids and
        // removing the key.
        Preferences::SetString(UntakenKey, Text::Join(waiting.DeepLinkRewards, "&"));
        if (IsHeard(Event::OnDeepLinkReceived)) {
            GameEngine::Dispatch<Event>(Event::OnDeepLinkReceived, id);
        } else {
            // Nobody listens yet, so `DeepLinksManager` announces the link when it is created. Of
            // several such links only the last becomes the login source, but all their rewards are
            // kept.
            waiting.DeepLinkLoginSourceId = id;
            waiting.NeedToDispatchLinkReceived = true;
        }
        return true;
    }
    if (host == "invitational") {
        GameEngine::LogEntry("Received Deep Link Invitational with info {0}", Printable(path));
        if (!id.empty() && !IsUsableId(id)) return false;
        // A link without a code keeps the code that still waits: "AB12" followed by none stays
        // "AB12".
        if (!id.empty()) waiting.InvitationalId = id;
        waiting.AutoOpenInvitational = true;
        Preferences::SetString(InvitationalKey, waiting.InvitationalId);
        GameEngine::Dispatch<Event>(Event::OnInvitationalDeepLinkReceived);
        return true;
    }
    return false;
}

}
