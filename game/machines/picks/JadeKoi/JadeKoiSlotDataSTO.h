#pragma once
#include "game/casino/services/BaseSlotDataSTO.h"

namespace Com::Velquor::Corvane::Backend {

// What a coin on the reels shows when it turns over: coins (`Value`), extra free spins, or a letter. The player wins the jackpot
// `JackpotType` when he has found all letters of its name.
struct JadeKoiTransferSymbol : Object {
    std::string Id;
    // Reel and row, "2@1".
    std::string Location;
    int ResultIndex = 0;
    std::int64_t Value = 0;
    int ExtraFreeSpins = 0;
    std::string JackpotType;

    FIELDS(JadeKoiTransferSymbol, void, Id, Location, ResultIndex, Value, ExtraFreeSpins, JackpotType)
};

struct JadeKoiSlotDataSTO : BaseSlotDataSTO {
    static constexpr int PROSPERITY_MODE_ID = 0, LONGEVITY_MODE_ID = 1, JACKPOT_MODE_ID = 2, Modes = 3;

    int FreeGameMode = 0;
    List<Ptr<JadeKoiTransferSymbol>> TransferSymbolsList;
    int LongevityMultiplier = 0;
    // The player wins a jackpot when he has found all letters of its name. These are the letters found in this free game, each as
    // jackpot@symbol: "Mini@JK_MIM,Grand@JK_GD".
    std::string JackpotLettersLocations;

    Ptr<JadeKoiTransferSymbol> GetTransferSymbol(int reel, int row) const {
        const std::string location = std::to_string(reel) + "@" + std::to_string(row);
        return TransferSymbolsList.Find([&](const Ptr<JadeKoiTransferSymbol>& entry) { return entry && entry->Location == location; });
    }

    FIELDS(JadeKoiSlotDataSTO, BaseSlotDataSTO, FreeGameMode, TransferSymbolsList, LongevityMultiplier, JackpotLettersLocations)
};

// Which letters of the jackpots' four names are still missing in the Jackpot free game.
class JadeKoiJackpotProgress {
public:
    // For each jackpot, the symbols for the letters of its name. Once a letter is found, its symbol's id is emptied.
    Dictionary<std::string, List<std::string>> words = {{"Mini", {"JK_MIM", "JK_MII", "JK_MIN", "JK_MII"}},
                                                        {"Minor", {"JK_MOM", "JK_MOI", "JK_MON", "JK_MOO", "JK_MOR"}},
                                                        {"Major", {"JK_MAM", "JK_MAA", "JK_MAJ", "JK_MAO", "JK_MAR"}},
                                                        {"Grand", {"JK_GG", "JK_GR", "JK_GA", "JK_GN", "JK_GD"}}};

    // Marks the letter as found. Returns its position in the jackpot's name, or -1 if that doesn't need the letter any more.
    int Take(std::string_view tier, const std::string& symbolId) {
        List<std::string>* word = words.Find(tier);
        const int position = word && !symbolId.empty() ? word->IndexOf(symbolId) : -1;
        if (position >= 0) (*word)[position].clear();
        return position;
    }
};

}
