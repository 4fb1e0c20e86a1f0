#include "game/lobby/popups/UnseenWin.h"

#include "engine/core/text/Parse.h"
#include "engine/core/text/Text.h"
#include "framework/core/storage/ILocalPlayerDataManager.h"
#include "framework/ui/screens/IUIManager.h"
#include "game/GameModeEnum.h"
#include "game/casino/config/SlotsConfigVO.h"
#include "game/casino/logic/SlotsViewEvent.h"
#include "game/casino/services/SlotsState.h"
#include "game/data/AssetsManifest.h"
#include "game/lobby/popups/LobbyPopupQueue.h"
#include "game/lobby/screen/PlayerHomeView.h"

namespace Com::Velquor::Corvane {

STATE_CONTROLLER(UnseenWin)

namespace {

constexpr const char* Key = "UnseenWin";
// What machines call a big win.
constexpr int BigWinBets = 15;

const LobbyPopupCheck unseenWin(LobbyCheck::ServiceMessage,
                                [](PlayerHomeView& lobby) { return GameEngine::GetStateController<UnseenWin>()->ShowIn(lobby); });

}

void UnseenWin::Keep(std::string_view text, std::int64_t amount) {
    if (amount < 1) return;
    GameEngine::GetStateController<UnseenWin>()->isOfThisRun = true;
    GameEngine::LocalPlayerDataManager()->SetString(Key, Format("{0}~{1}", text, amount));
}

void UnseenWin::Forget() { GameEngine::LocalPlayerDataManager()->DeleteEntry(Key); }

void UnseenWin::OnCreated() {
    PlayerShare::OnCreated();
    GameEngine::AddEventListener(SlotsViewEvent::OnMachineIdle, {this, [] { Forget(); }});
}

void UnseenWin::TakeSlotsReply(const SlotsReply& reply) {
    const BaseSlotDataSTO& spin = reply.SlotData;
    const bool isForCoins = !spin.IsFromCIVT && spin.LobbyType != NameOf(LobbyTypeEnum::Battle);
    const Ptr<SlotsConfigVO> machine = GameEngine::GetVO<SlotsConfigVO>(spin.SlotConfigId);
    if (reply.kind != SlotsReply::Spin || !isForCoins || !machine) return;
    if (spin.AccumulatedWinnings / BigWinBets >= Saturate::Multiply(machine->MinBet, spin.BetMultiplier))
        Keep("UnseenSpin", spin.AccumulatedWinnings);
}

// Whoever has come to the lobby since sees his coins there, and an unfinished game tells of its own when it goes on.
bool UnseenWin::ShowIn(PlayerHomeView& lobby) {
    if (popup) return true;
    const List<std::string> kept = Text::Split(GameEngine::LocalPlayerDataManager()->GetString(Key), '~');
    if (isOfThisRun || kept.Count() != 2 || SlotsState::Get().HasUnfinishedGame()) return Forget(), false;

    const auto goOn = [this, &lobby] {
        popup = nullptr;
        Forget();
        lobby.ContinueQueueOrShowContent();
    };
    const auto text = GameEngine::GetLocalizedString;
    popup = GameEngine::UIManager()->ShowModalPopup(AssetsManifest::ModalPopupAssetIdOrPath(),
                                                    {.title = text("UnseenWinTitle"),
                                                     .content = Format(text(kept[0]), FormatCount(Parse::Long(kept[1]).value_or(0))),
                                                     .confirmText = text("UnseenWinButton"),
                                                     .resultCallback = {&lobby, goOn}});
    return bool(popup);
}

}
