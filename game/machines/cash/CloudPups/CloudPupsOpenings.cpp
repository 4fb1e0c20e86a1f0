// How each of the four free games begins. In all of them, pups build houses on the reels. The first houses stand where hard hats have
// landed, where scatters (saws) have turned into hats, where saws have run along their rows, or where a giant hat has fallen apart.
#include "engine/core/values/Random.h"
#include "framework/services/audio/AudioUtils.h"
#include "game/machines/cash/CloudPups/CloudPupsMachineView.h"
#include "game/machines/cash/CloudPups/CloudPupsSettings.h"
#include "game/slots/reels/ResultSymbols.h"

namespace Com::Velquor::Corvane::CloudPups {

void CloudPupsMachineView::OnFreeGamesSequenceComplete() {
    if (IsResuming()) return Base::OnFreeGamesSequenceComplete();
    const auto start = Hold("the first houses", {this, [this] { Base::OnFreeGamesSequenceComplete(); }});
    ToggleAllSymbolsAnimations(false);
    ResultsRenderer()->ClearAllSymbolsHighlights();
    Start(OpenFreeGame(start));
}

Routine CloudPupsMachineView::OpenFreeGame(Delegate<void()> done) {
    const std::string mode = Record()->FreeGameMode;
    if (mode == CloudPupsSlotDataSTO::FG_MODE_BUZZSAW) {
        Routine saws = SendSaws();
        co_await saws;
        co_return done();
    }
    if (mode == CloudPupsSlotDataSTO::FG_MODE_MANSION) {
        Routine hats = TurnSawsIntoHats();
        co_await hats;
    } else if (mode == CloudPupsSlotDataSTO::FG_MODE_MEGAHAT) {
        Routine megahat = DropMegahat();
        co_await megahat;
    }
    Start(UpdateStickySymbols(done));
}

Routine CloudPupsMachineView::TurnSawsIntoHats() {
    const SymbolViews saws = ResultScatters(Reels());
    for (const auto& saw : saws) {
        saw->ToggleAnimation(true);
        SwitchSymbolAnimation("HatTransform");
        co_await Seconds{1};
        const Ref<BaseReelView> reel = saw->OwnerReelView();
        reel->SwapSymbol(saw->ResultIndex() + 1, GameSettings().CloudPupsHardHatSymbolId(), true)->ToggleAnimation(true);
    }
    SwitchSymbolAnimation("Win");
}

// Each scatter is a saw. Lets it run along its row to the right, the rightmost saw first. On every cell that it passes, it builds a house
// or raises the level of the one there.
Routine CloudPupsMachineView::SendSaws() {
    SymbolViews scatters = ResultScatters(Reels());
    std::ranges::reverse(scatters);
    List<Ref<SceneObject>> saws;
    int cells = 0;
    for (const auto& scatter : scatters) cells += Reels().Count() - scatter->OwnerReelView()->ReelNumber();
    buildings.Begin(cells);
    for (const auto& scatter : scatters) {
        const int first = scatter->OwnerReelView()->ReelNumber(), row = scatter->ResultIndex();
        const Ref<SceneObject> saw = saws.Add(sawTemplate->Instantiate(extraSymbolsContainer));
        saw->SetWorldPosition(Reels()[first]->GetImageWorldRect(row).Center());
        Tween::MoveX(saw, saw->LocalPosition().x + 6 * saw->Width(), float(Reels().Count() - first + 3)).Ease(Ease::Linear);
        AudioUtils::StopAudioClip(GameSettings().CloudPupsBuzzsawSoundId());
        AudioUtils::PlayAudioClip(GameSettings().CloudPupsBuzzsawSoundId());
        sawnSymbols.Add(scatter)->ToggleImage(false);
        co_await Seconds{0.2};
        for (int col = first; col < Reels().Count(); ++col) {
            const auto house = HouseAt({col, row});
            house->BuildFrame(house->StickyLevel() + 1);
            Routine building = WaitForBuilders(house);
            co_await building;
            co_await Seconds{0.2};
        }
    }
    for (const auto& saw : saws) saw->Destroy();
    AudioUtils::StopAudioClip(GameSettings().CloudPupsBuzzsawSoundId());
}

void CloudPupsMachineView::ShowMegahat() {
    ToggleReelsContainer(false);
    megahatIntroView->Open();
}

Routine CloudPupsMachineView::DropMegahat() {
    const int megahat = std::clamp(Record()->MegahatIndex, 0, int(std::ssize(CloudPupsSlotDataSTO::Megahats)) - 1);
    Routine roll = megahatIntroView->Roll(this, megahat);
    co_await roll;
    for (const auto& reel : Reels())
        for (int row = 0; row < reel->NumberOfDisplayedSymbols(); ++row)
            reel->SwapSymbol(row + 1, CloudPupsMegahatIntroBlock::SymbolId(megahat, {reel->ReelNumber(), row}), true);
    co_await Seconds{2};
    megahatIntroView->Hide();
    ToggleReelsContainer(true);
}

// Starts a free game that the player has bought. It begins like one that he has won: the reels show the saws that win it, a bell rings, and
// a wheel chooses the kind of free game.
void CloudPupsMachineView::StartBought(int) {
    ToggleHyperBonusOffer(false);
    SwapSymbolsForHyperBonus();
    SetCurrentPayResultsList({});
    if (HasJackpotWins()) {
        BaseGameLogicController()->OnBackToStandardGame(); // no free game follows, as the purchase has won a jackpot instead
        BaseGameLogicController()->ProcessResult();
    }
    SetCurrentMachineState(MachineState::ShowingResults);
    ResultsRenderer()->OnSpinStopped();
}

void CloudPupsMachineView::SwapSymbolsForHyperBonus() {
    const auto logic = ActiveController();
    for (const auto& reel : Reels())
        for (int row = 0; row < reel->NumberOfDisplayedSymbols(); ++row) {
            const auto symbol = reel->CurrentResultSymbols()[row];
            symbol->ToggleAnimation(false);
            if (symbol->IsScatterSymbol() || logic->IsWildSymbol(symbol->SymbolVO(), reel->ReelNumber(), row))
                reel->SwapSymbol(row + 1, GetRandomNonWinSymbolId(), true);
        }
    const std::string saw = ActiveSlotsConfigVO()->ScatterSymbolsVOs().First()->Id;
    for (const Cell cell : Rules::CellText::Read(Record()->HyperBonusScatterLocations))
        if (HouseAt(cell)) Reels()[cell.col]->SwapSymbol(cell.row + 1, saw, true);
}

// Returns a random symbol that is unlikely to win. As wins begin on the first reel, symbols that lie there are chosen less often.
std::string CloudPupsMachineView::GetRandomNonWinSymbolId() const {
    const auto& ids = GameSettings().CloudPupsHyperBonusSubstitutionSymbolsList();
    List<std::string> candidates;
    for (const std::string& id : ids)
        for (const auto& symbol : Reels().First()->CurrentResultSymbols())
            if (symbol->SymbolId() != id) candidates.Add(id);
    return candidates.IsEmpty() ? ids.First() : Random::Shared().Pick(candidates);
}

}
