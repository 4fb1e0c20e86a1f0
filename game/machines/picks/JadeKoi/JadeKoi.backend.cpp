#include "backend/slots/Spin.h"
#include "engine/core/text/Text.h"
#include "game/machines/picks/JadeKoi/JadeKoiSlotDataSTO.h"

namespace Com::Velquor::Server::JadeKoi {

namespace {

using Corvane::Backend::JadeKoiJackpotProgress;
using KoiRecord = Corvane::Backend::JadeKoiSlotDataSTO;

constexpr const char* JadeCoinId = "JK_Coin";
constexpr const char* JadeExtraSpinId = "JK_Spin";
constexpr double KoiExtraSpinChance = 0.07;
// Each entry is as likely as any other.
const List<int> KoiLetterCounts = {0, 1, 1, 2, 2, 3};
// How often a word gets its last letter when it is drawn.
const Dictionary<std::string, double> LastLetterChances = {{"Mini", 0.9}, {"Minor", 0.5}, {"Major", 0.08}, {"Grand", 0.004}};

// -1 outside the free games.
int KoiGameOf(const Spin& spin) { return spin.mode.name == "Free" ? std::as_const(spin.round.kept)["FreeGameMode"].AsInt() : -1; }

void CastJadeCoins(Spin& spin) {
    const int game = KoiGameOf(spin);
    if (game < 0 || game == KoiRecord::LONGEVITY_MODE_ID || spin.step.see.Contains(JadeCoinId)) return;
    spin.step.see.Set(JadeCoinId, spin.random.Pick(game == KoiRecord::JACKPOT_MODE_ID ? KoiLetterCounts : spin.Number<List<int>>("Coins")));
}

// A letter that the game still lacks, of the word that the outcome's `own` names, else of any. False when the coin stays a coin.
bool TurnIntoLetter(Spin& spin, JsonValue& entry) {
    JsonValue& found = spin.round.kept.Ensure("JackpotLettersLocations");
    List<std::string> locations = Text::Split(found.IsText() ? found.AsText() : "", ',', Text::Empties::Drop);
    JadeKoiJackpotProgress progress;
    for (const std::string& location : locations) progress.Take(Text::Split(location, '@')[0], Text::Split(location, '@')[1]);

    const bool isWished = spin.step.own.IsText();
    const std::string tier = isWished ? spin.step.own.AsText() : spin.random.Pick(progress.words.Keys());
    const List<std::string> missing = progress.words[tier].Where([](const std::string& id) { return !id.empty(); });
    // A record names one jackpot, so a spin ends one word at most.
    const auto mayEndWord = [&] { return spin.jackpotsWon.IsEmpty() && (isWished || spin.random.Chance(LastLetterChances[tier])); };
    if (missing.IsEmpty() || (missing.Count() == 1 && !mayEndWord())) return false;

    const std::string id = spin.random.Pick(missing);
    entry.Set("Id", id);
    entry.Set("JackpotType", tier);
    locations.Add(tier + "@" + id);
    found = Text::Join(locations, ",");
    spin.fields.Set("JackpotLettersLocations", found);
    if (missing.Count() == 1) spin.WinJackpot(tier);
    return true;
}

void TurnJadeCoin(Spin& spin, JsonValue& entry) {
    const int game = KoiGameOf(spin);
    if (game >= 0 && (spin.step.own.IsNull() ? spin.random.Chance(KoiExtraSpinChance) : spin.step.own == true)) {
        entry.Set("Id", JadeExtraSpinId);
        entry.Set("ExtraFreeSpins", 1);
        ++spin.step.extraFree;
    } else if (game != KoiRecord::JACKPOT_MODE_ID || !TurnIntoLetter(spin, entry)) {
        spin.Pay(entry.Set("Value", spin.TimesBet(spin.random.Pick(spin.Number<List<double>>("CoinPays")))).AsInt64());
    }
}

void SettleKoiPond(Spin& spin) {
    if (KoiGameOf(spin) == KoiRecord::LONGEVITY_MODE_ID) {
        const int multiplier = spin.fields.Set("LongevityMultiplier", spin.random.Pick(spin.Number<List<int>>("Multipliers"))).AsInt();
        spin.MultiplyWins([&](const Rules::Win&) { return multiplier; });
    }
    Face& face = spin.Main().face;
    for (const Cell cell : face.CellsOf(spin.Symbol(JadeCoinId))) {
        JsonValue entry = JsonValue::Object({{"Id", JadeCoinId}, {"Location", Format("{0}@{1}", cell.col, cell.row)}});
        TurnJadeCoin(spin, entry);
        face[cell] = spin.Symbol(entry["Id"].AsText());
        spin.fields.Ensure("TransferSymbolsList").Add(entry);
    }
}

const MachineHooks jadeKoiHooks("JadeKoi", {.prepare = CastJadeCoins, .settle = SettleKoiPond});

}

}
