#include "game/lobby/popups/UnseenWin.h"

#include "engine/core/text/Parse.h"
#include "engine/core/text/Text.h"
#include "framework/core/storage/ILocalPlayerDataManager.h"
#include "game/CorvaneEngine.h"
#include "game/GameModeEnum.h"
#include "game/casino/config/SlotsConfigVO.h"
#include "game/casino/logic/SlotsViewEvent.h"
#include "game/casino/services/SlotsState.h"
#include "game/data/gateway/BackendGatewayErrorHandler.h"
#include "game/data/gateway/BackendService.h"
#include "game/data/player/PlayerStatsStateController.h"
#include "game/lobby/popups/LobbyPopupQueue.h"
#include "game/lobby/screen/PlayerHomeView.h"
#include "game/notifications/MessageBox.h"

namespace Com::Velquor::Corvane {

STATE_CONTROLLER(UnseenWin)

namespace {

constexpr const char* Key = "UnseenWin";
// What machines call a big win.
constexpr int BigWinBets = 15;

const LobbyPopupCheck unseenWin(LobbyCheck::ServiceMessage,
                                [](PlayerHomeView& lobby) { return GameEngine::GetStateController<UnseenWin>()->ShowIn(lobby); });

// Each text is followed by its amount. While its claim is under way, the balance and the XP from before stand there, as "coins/XP".
List<std::string> Kept() { return Text::Split(GameEngine::LocalPlayerDataManager()->GetString(Key), '~', Text::Empties::Drop); }
void SetKept(const List<std::string>& kept) {
    if (kept.IsEmpty()) GameEngine::LocalPlayerDataManager()->DeleteEntry(Key);
    else GameEngine::LocalPlayerDataManager()->SetString(Key, Text::Join(kept, "~"));
}

void Drop(std::string_view text) {
    List<std::string> kept = Kept();
    const int place = kept.IndexOf(std::string(text));
    if (place < 0) return;
    kept.RemoveAt(place);
    if (kept.HasIndex(place)) kept.RemoveAt(place);
    SetKept(kept);
}

}

void UnseenWin::Await(std::string_view text) {
    const PlayerStatsTO& player = *CorvaneEngine::PlayerStats()->PlayerStatsTO();
    Note(text, Format("{0}/{1}", player.RegularCurrency, player.XP), false);
}

void UnseenWin::Hear(std::string_view text, const BaseServiceCall& claim) {
    if (claim.HasCome()) Drop(text);
}

void UnseenWin::Keep(std::string_view text, std::int64_t amount, bool isDue) {
    if (amount > 0) Note(text, ToText(amount), isDue);
    else Drop(text);
}

void UnseenWin::Note(std::string_view text, const std::string& amount, bool isDue) {
    Drop(text);
    List<std::string> kept = Kept();
    kept.AddRange({std::string(text), amount});
    SetKept(kept);
    List<std::string>& ofThisRun = GameEngine::GetStateController<UnseenWin>()->textsOfThisRun;
    ofThisRun.Remove(std::string(text));
    if (!isDue) ofThisRun.Add(std::string(text));
}

// What shows behind the popup that starts the game again, nobody has seen.
void UnseenWin::Forget(std::string_view text) {
    if (!BackendGatewayErrorHandler::IsShowingPopup()) Drop(text);
}

// A question may lie over the machine between its message of a big win and its rest.
void UnseenWin::OnCreated() {
    PlayerShare::OnCreated();
    for (const char* end : {SlotsViewEvent::OnCoinShowerClosed, SlotsViewEvent::OnMachineIdle})
        GameEngine::AddEventListener(end, {this, [] { Forget(Spin); }});
}

// Whoever has played on his other device since has more XP, and other coins among the new ones.
void UnseenWin::TakePayload(const FetchPlayerServiceResponse& reply, RecordsRoad) {
    const List<std::string> kept = Kept();
    for (int i = 1; i < kept.Count(); i += 2) {
        const List<std::string> before = Text::Split(kept[i], '/');
        if (before.Count() != 2 || textsOfThisRun.Contains(kept[i - 1])) continue;
        const std::int64_t gain = reply.PlayerTO->RegularCurrency - Parse::Long(before[0]).value_or(0);
        Keep(kept[i - 1], before[1] == ToText(reply.PlayerTO->XP) ? gain : 0, true);
    }
}

void UnseenWin::TakeSlotsReply(const SlotsReply& reply) {
    const BaseSlotDataSTO& spin = reply.SlotData;
    const bool isInBattle = spin.LobbyType == NameOf(LobbyTypeEnum::Battle);
    const Ptr<SlotsConfigVO> machine = GameEngine::GetVO<SlotsConfigVO>(spin.SlotConfigId);
    if (reply.kind == SlotsReply::Opening || isInBattle || !machine) return;
    // Among chips, only a mystery jackpot pays coins.
    const std::int64_t won = spin.IsFromCIVT ? spin.MysteryProgressivesWins : std::max(spin.AccumulatedWinnings, spin.AllWinnings());
    if (won / BigWinBets >= Saturate::Multiply(machine->MinBet, spin.BetMultiplier)) Keep(Spin, won);
}

// Whoever has come to the lobby since sees his coins there, and an unfinished game tells of its own when it goes on.
bool UnseenWin::ShowIn(PlayerHomeView& lobby) {
    if (popup) return true;
    for (const std::string& text : std::exchange(textsOfThisRun, {})) Forget(text);
    if (SlotsState::Get().HasUnfinishedGame()) Forget(Spin);
    const List<std::string> kept = Kept();
    const std::int64_t amount = Parse::Long(kept.At(1)).value_or(0);
    if (amount < 1) return false;

    const auto goOn = [this, &lobby, shown = kept[0]] {
        popup = nullptr;
        Forget(shown);
        lobby.ContinueQueueOrShowContent();
    };
    popup = ShowMessageBox(Format(GameEngine::GetLocalizedString(kept[0]), FormatCount(amount)),
                           {.title = "UnseenWinTitle", .confirmText = "UnseenWinButton", .resultCallback = {&lobby, goOn}});
    return bool(popup);
}

}
