// Script commands that open games and control the development backend.
#include "engine/core/text/Parse.h"
#include "engine/core/text/Text.h"
#include "engine/net/Http.h"
#include "engine/script/ScriptPlayer.h"
#include "engine/ui/controls/Button.h"
#include "framework/ui/loading/ILoadingScreenManager.h"
#include "game/CorvaneEngine.h"
#include "game/casino/config/SlotsConfigVO.h"
#include "game/casino/modules/CorvaneGameModulesManger.h"
#include "game/casino/registry/CasinoGamesManager.h"
#include "game/data/environment/EnvironmentConfig.h"
#include "game/data/player/PlayerStatsStateController.h"

namespace Com::Velquor::Corvane {

namespace {

// Null as long as the service isn't registered. Only `HasArrived` and the "idle" condition check
// for that, so the other functions use the result only once `HasArrived` has been true.
CorvaneGameModulesManger* Modules() { return GameEngine::FindService<CorvaneGameModulesManger>(); }

// The null check must stay first, as the other conditions need the service. The loading screen
// counts too: a module can be ready while the screen still covers it.
bool HasArrived() {
    return Modules() && !Modules()->IsInitializing() && !Modules()->IsLoading() &&
           !GameEngine::GetService<ILoadingScreenManager>()->IsLoadingScreenVisible();
}

constexpr double LongestFeatureSeconds = 600;

bool IsInLobby() { return HasArrived() && Modules()->IsInLobby(); }
bool IsAtMachine() { return HasArrived() && Modules()->IsInCasino(); }

// Whether nothing keeps the player at a machine. During a spin or a feature the home button is off, and there is no other way out.
bool IsFreeToGo() {
    // Without a home button on show there is nothing to wait for, so the answer is true. That also
    // covers a player who isn't at a machine.
    const Ref<SceneObject> home = IsAtMachine() ? ScriptPlayer::FindShown("homeButton") : nullptr;
    return !home || home->Get<Button>()->Interactable();
}

void Leave(ScriptPlayer& player, std::string_view) {
    // This wait makes the later `IsInLobby` check meaningful: that is false during loading too,
    // and the lobby would then be requested a second time.
    player.WaitUntil(HasArrived, "the game to load");
    player.WaitUntil(IsFreeToGo, "the end of what keeps the player at the machine", LongestFeatureSeconds);
    if (!IsInLobby()) Modules()->LoadPlayerHome();
    player.WaitUntil(IsInLobby, "the lobby");
}

// "enter ScorchPepper" opens that machine; "enter ScorchPepper 5" does so with a bet multiplier.
void Enter(ScriptPlayer& player, std::string_view arguments) {
    // Dropping the empty parts keeps the words in place if the script has extra spaces:
    // "ScorchPepper  5" still gives the multiplier as word 1.
    const List<std::string> words = Text::Split(arguments, ' ', Text::Empties::Drop);
    // After this, the last wait can't be met by the machine that was open before. An unknown name
    // fails only afterwards, with the player already in the lobby.
    Leave(player, {});
    const CasinoGamesEnum game = GameOf(words.At(0));
    if (!GameEngine::GetService<CasinoGamesManager>()->HasGame(game))
        throw ScriptFailure(Format("there is no machine \"{0}\"", words.At(0)));
    const Ptr<SlotsConfigVO> row = GameEngine::GetVO<SlotsConfigVO>(CasinoGamesManager::GameGameConfigId(game));
    // A missing or unreadable second word gives no number, and the row's multiplier for bet level
    // 1 takes its place.
    Modules()->LoadCasinoGame(game, row->MinBet, Parse::Long(words.At(1)).value_or(row->GetMultiplierFromBetLevel(1)));
    player.WaitUntil(IsAtMachine, "the machine");
}

// Doesn't go to the lobby by itself: the script has to be there or on its way.
void Resume(ScriptPlayer& player, std::string_view) {
    player.WaitUntil(IsInLobby, "the lobby");
    Modules()->ResumeCasinoGame();
    player.WaitUntil(IsAtMachine, "the machine");
}

// The empty optional means that no answer has come yet, which `Command` waits on.
struct CommandReply : Object {
    std::optional<HttpResponse> response;
};

// "backend next bigWin" sends a command to the development backend, at the path /dev/ beside its gateway.
void Command(ScriptPlayer& player, std::string_view line) {
    player.WaitUntil([] { return !CorvaneEngine::PlayerId().empty(); }, "the player");
    const std::string gateway = CorvaneEngine::Environment()->ActiveGateway();
    // Cuts at the last "gateway/": "a/gateway/v" becomes "a/dev/?playerId=" and the id. An address
    // without that part is kept whole, and "dev/" is appended to it.
    const std::string address = gateway.substr(0, gateway.rfind("gateway/")) + "dev/?playerId=" + CorvaneEngine::PlayerId();
    CommandReply reply;
    Http::Send({.method = "POST", .url = address, .body = std::string(line)},
               {&reply, [&reply](const HttpResponse& response) { reply.response = response; }});
    player.WaitUntil([&] { return reply.response.has_value(); }, "the backend");
    if (reply.response->status != 200)
        throw ScriptFailure(Format("the backend answers: {0}{1}", reply.response->body, reply.response->error));
}

// Before the modules' service exists, nothing is loading, so that counts as idle. The lobby and
// machine conditions are false at that time.
const ScriptCondition idle("idle", [] { return !Modules() || HasArrived(); });
const ScriptCondition lobby("lobby", IsInLobby);
const ScriptCondition machine("machine", IsAtMachine);
const ScriptCommand enter("enter", Enter);
const ScriptCommand leave("leave", Leave);
const ScriptCommand resume("resume", Resume);
const ScriptCommand backend("backend", Command);
// Doesn't wait for a result, so the script goes on as soon as the call returns.
const ScriptCommand fetch("fetch", [](ScriptPlayer&, std::string_view) { CorvaneEngine::PlayerStats()->RequestFetchStateIfInLobby(); });

}

}
