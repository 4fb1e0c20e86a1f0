#include "game/lobby/popups/UnseenWin.h"

#include "engine/core/text/Parse.h"
#include "engine/core/text/Text.h"
#include "framework/core/storage/ILocalPlayerDataManager.h"
#include "game/GameModeEnum.h"
#include "game/casino/config/SlotsConfigVO.h"
#include "game/casino/logic/SlotsViewEvent.h"
#include "game/casino/services/SlotsState.h"
#include "game/data/gateway/BackendGatewayErrorHandler.h"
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

// Each text is followed by its amount.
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

void UnseenWin::Keep(std::string_view text, std::int64_t amount, bool isDue) {
    Drop(text);
    if (amount < 1) return;
    List<std::string> kept = Kept();
    kept.AddRange({std::string(text), ToText(amount)});
    SetKept(kept);
    if (isDue) return;
    List<std::string>& ofThisRun = GameEngine::GetStateController<UnseenWin>()->textsOfThisRun;
    if (!ofThisRun.Contains(std::string(text))) ofThisRun.Add(std::string(text));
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

void UnseenWin::TakeSlotsReply(const SlotsReply& reply) {
    const BaseSlotDataSTO& spin = reply.SlotData;
    const bool isForCoins = !spin.IsFromCIVT && spin.LobbyType != NameOf(LobbyTypeEnum::Battle);
    const Ptr<SlotsConfigVO> machine = GameEngine::GetVO<SlotsConfigVO>(spin.SlotConfigId);
    if (reply.kind == SlotsReply::Opening || !isForCoins || !machine) return;
    const std::int64_t won = std::max(spin.AccumulatedWinnings, spin.AllWinnings());
    if (won / BigWinBets >= Saturate::Multiply(machine->MinBet, spin.BetMultiplier)) Keep(Spin, won);
}

// Whoever has come to the lobby since sees his coins there, and an unfinished game tells of its own when it goes on.
bool UnseenWin::ShowIn(PlayerHomeView& lobby) {
    if (popup) return true;
    for (const std::string& text : std::exchange(textsOfThisRun, {})) Forget(text);
    if (SlotsState::Get().HasUnfinishedGame()) Forget(Spin);
    const List<std::string> kept = Kept();
    if (kept.Count() < 2) return false;

    const auto goOn = [this, &lobby, shown = kept[0]] {
        popup = nullptr;
        Forget(shown);
        lobby.ContinueQueueOrShowContent();
    };
    popup = ShowMessageBox(Format(GameEngine::GetLocalizedString(kept[0]), FormatCount(Parse::Long(kept[1]).value_or(0))),
                           {.title = "UnseenWinTitle", .confirmText = "UnseenWinButton", .resultCallback = {&lobby, goOn}});
    return bool(popup);
}

}
