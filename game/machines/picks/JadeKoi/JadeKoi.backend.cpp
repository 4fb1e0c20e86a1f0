#include "backend/slots/Spin.h"
#include "engine/core/text/Text.h"
#include "game/machines/picks/JadeKoi/JadeKoiSlotDataSTO.h"

namespace Com::Velquor::Server::JadeKoi {

namespace {

using Corvane::Backend::JadeKoiJackpotProgress;
using Corvane::Backend::JadeKoiSlotDataSTO;
using Corvane::Backend::JadeKoiTransferSymbol;

constexpr const char *CoinId = "JK_Coin", *ExtraSpinId = "JK_Spin";
constexpr double ExtraSpinChance = 0.07;
// How many coins a spin of the jackpot game lands: a random one of these numbers.
const List<int> LetterCounts = {0, 1, 1, 2, 2, 3};
// For each jackpot, the chance that a coin turns into the last missing letter of the jackpot's word. While more letters are missing, coins
// always turn into them.
const Dictionary<std::string, double> LastLetterChances = {{"Mini", 0.9}, {"Minor", 0.5}, {"Major", 0.08}, {"Grand", 0.004}};

int GameOf(const Spin& spin) { return spin.IsInFreeGame() ? spin.Kept<JadeKoiSlotDataSTO>().FreeGameMode : -1; }

void CastCoins(Spin& spin) {
    const int game = GameOf(spin);
    if (game < 0 || game == JadeKoiSlotDataSTO::LONGEVITY_MODE_ID || spin.step.see.Contains(CoinId)) return;
    spin.step.see.Set(CoinId,
                      spin.random.Pick(game == JadeKoiSlotDataSTO::JACKPOT_MODE_ID ? LetterCounts : spin.Number<List<int>>("Coins")));
}

// Turns the coin into a missing letter of a jackpot's word. A complete word wins its jackpot. The outcome's `own` may name the jackpot;
// otherwise it is a random one. Returns false if the coin stays a coin.
bool TurnIntoLetter(Spin& spin, JadeKoiTransferSymbol& entry) {
    std::string& found = spin.Kept<JadeKoiSlotDataSTO>().JackpotLettersLocations;
    List<std::string> locations = Text::Split(found, ',', Text::Empties::Drop);
    JadeKoiJackpotProgress progress;
    for (const std::string& location : locations) progress.Take(Text::Split(location, '@')[0], Text::Split(location, '@')[1]);

    const bool isWished = spin.step.own.IsText();
    const std::string tier = isWished ? spin.step.own.AsText() : spin.random.Pick(progress.words.Keys());
    const List<std::string> missing = progress.words[tier].Where([](const std::string& id) { return !id.empty(); });
    // The last letter of a jackpot's word wins the jackpot. A record can name only one jackpot, so a spin completes at most one word.
    const auto mayEndWord = [&] { return spin.jackpotsWon.IsEmpty() && (isWished || spin.random.Chance(LastLetterChances[tier])); };
    if (missing.IsEmpty() || (missing.Count() == 1 && !mayEndWord())) return false;

    const std::string id = spin.random.Pick(missing);
    entry.Id = id;
    entry.JackpotType = tier;
    locations.Add(tier + "@" + id);
    spin.Record<JadeKoiSlotDataSTO>().JackpotLettersLocations = found = Text::Join(locations, ",");
    if (missing.Count() == 1) spin.WinJackpot(tier);
    return true;
}

void TurnCoin(Spin& spin, JadeKoiTransferSymbol& entry) {
    const int game = GameOf(spin);
    if (game >= 0 && (spin.step.own.IsNull() ? spin.random.Chance(ExtraSpinChance) : spin.step.own == true)) {
        entry.Id = ExtraSpinId;
        entry.ExtraFreeSpins = 1;
        ++spin.step.extraFree;
    } else if (game != JadeKoiSlotDataSTO::JACKPOT_MODE_ID || !TurnIntoLetter(spin, entry)) {
        spin.Pay(entry.Value = spin.TimesBet(spin.random.Pick(spin.Number<List<double>>("CoinPays"))));
    }
}

void SettlePond(Spin& spin) {
    auto& record = spin.Record<JadeKoiSlotDataSTO>();
    if (GameOf(spin) == JadeKoiSlotDataSTO::LONGEVITY_MODE_ID) {
        const int multiplier = record.LongevityMultiplier = spin.random.Pick(spin.Number<List<int>>("Multipliers"));
        spin.MultiplyWins([&](const Rules::Win&) { return multiplier; });
    }
    Face& face = spin.Main().face;
    for (const Cell cell : face.CellsOf(spin.Symbol(CoinId))) {
        const auto entry = record.TransferSymbolsList.Add(Create<JadeKoiTransferSymbol>());
        entry->Id = CoinId;
        entry->Location = Format("{0}@{1}", cell.col, cell.row);
        TurnCoin(spin, *entry);
        face[cell] = spin.Symbol(entry->Id);
    }
}

const MachineHooks hooks("JadeKoi", {.prepare = CastCoins, .settle = SettlePond});

}

}
