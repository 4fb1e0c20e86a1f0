// What the operators tell every player: terms of service, service messages and news. A developer's command publishes them. Features add
// news of their own, which need no command (`Announcement`).
#include "backend/players/Announcements.h"

#include "backend/dev/DevCommand.h"
#include "backend/players/Account.h"

namespace Com::Velquor::Server {
namespace {

using namespace Corvane;
using Words = DevCommand::Words;

constexpr const char* TermsText =
    R"(Corvane is a game of chance played for fun. These terms say what you can expect of us, and what we ask of you.

1. Coins and gems have no value outside the game. They cannot be sold, swapped or paid out, and winning here says nothing about winning anywhere else.

2. You must be at least 18 years old to play.

3. We keep your progress on our servers under a number that belongs to your device, and note how the game is used in order to improve it.

4. Please play fair. An account that cheats, or harms other players, may be closed.

5. Machines, prizes and events come and go. When these terms change, we will ask you again.

This is the sample text of the development backend. It binds nobody.)";

// One document for the whole game, kept with the shared player, so publishing doesn't have to
// touch each player's documents.
struct Announcements {
    std::string TermsVersion;
    List<Ptr<ServiceMessageTO>> Messages;
    List<Ptr<WhatsNewTO>> News;

    FIELDS(Announcements, void, TermsVersion, Messages, News)
};

Ptr<Announcements> Published(Call& call) { return call.Core().Store().Shared().Get<Announcements>(); }

// Runs as a payload hook. The payload must already hold the player and the terms response with its
// `AcceptedVersion`, as both are read here.
void Announce(Call& call, FetchPlayerServiceResponse& payload) {
    const Ptr<Announcements> published = Published(call);
    TermsConfig& terms = *payload.TermsNConditionsResponse;
    terms.LatestVersion = published->TermsVersion;
    terms.LatestVersionURL = call.Core().RootUrl() + "terms/";
    // Compares for inequality, not order: whoever accepted "1" is asked when "2" is published, and
    // also when an older version returns. Without published terms nobody is asked.
    terms.IsApplicable = !terms.LatestVersion.empty() && terms.LatestVersion != terms.AcceptedVersion;

    payload.ServiceMessages = published->Messages;
    // News times are in seconds, while `Now` is in milliseconds.
    const std::int64_t now = call.Now() / 1000;
    List<Ptr<WhatsNewTO>> rows = published->News;
    // Features' news pass the same filter as published ones. The start is inclusive and the end
    // exclusive: a row from 1000 to 2000 shows at 1000 but not at 2000. An end of 0 means no end.
    for (const Announcement* announcement : Announcement::All())
        if (const auto row = announcement->make(call)) rows.Add(row);
    WhatsNewSlice news;
    for (const Ptr<WhatsNewTO>& row : rows)
        if (row->StartTime <= now && (row->EndTime == 0 || now < row->EndTime) && row->MinLevel <= payload.PlayerTO->Level)
            news.WhatsNew.Add(row);
    payload.Slices.Add(news);
}

std::string PublishTerms(Call& call, const Words& words) {
    Published(call)->TermsVersion = words[0];
    return "ok";
}

std::string PublishMessage(Call& call, const Words& words) {
    ServiceMessageTO message;
    message.MessageId = words[0];
    message.Title = "MAINTENANCE";
    message.Body = "We are polishing the machines tonight. The game may be away for a few minutes.";
    message.ConfirmText = "OKAY";
    // Adds without looking for the same id, so publishing "a" twice lists it twice. The values
    // above are passed on together with the command's words, which may include JSON.
    Published(call)->Messages.Add(DevCommand::Changed(message, words));
    return "ok";
}

std::string PublishNews(Call& call, const Words& words) {
    // The texts are localization keys, unlike the literal sentences in `PublishMessage`.
    const WhatsNewTO news{.Id = words[0],
                          .PopupAssetId = "NewGamesModal",
                          .UseLocalization = true,
                          .Title = "WhatsNewGamesTitle",
                          .Body = "WhatsNewGamesBody",
                          .PrimaryActionText = "WhatsNewGamesButton",
                          .IsCloseVisible = true};
    Published(call)->News.Add(DevCommand::Changed(news, words));
    return "ok";
}

// Clears terms, messages and news together. Features' announcements remain, since `Announce` gets
// them from their `make` functions.
std::string Withdraw(Call& call, const Words&) {
    *Published(call) = {};
    return "ok";
}

const PlayerPayloadHook announce(Announce);
// The path must match the "terms/" that `Announce` appends to the root URL. The same text is
// served whatever version is published.
const Route terms("GET", "/terms/",
                  [](BackendCore&, const RouteRequest&) { return HostReply{.body = TermsText, .contentType = "text/plain"}; });
const DevCommand announcementCommands[] = {
    {"terms <version>", PublishTerms}, {"message <id> [JSON]", PublishMessage}, {"news <id> [JSON]", PublishNews}, {"withdraw", Withdraw}};

}
}
