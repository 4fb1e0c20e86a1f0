/*
 * Keeps the bingo card and the seen numbers in the local player data as plain texts, one entry for
 * each value. `Read` and `Write` add the player's id to the key, so players who share a device
 * don't get each other's entries. `SetCard` and `Card` must use the same keys and the same text
 * forms.
 */
#include "game/features/bingo/BingoCachingManager.h"

#include "engine/core/text/Parse.h"
#include "engine/core/text/Text.h"
#include "framework/core/storage/ILocalPlayerDataManager.h"
#include "game/CorvaneEngine.h"

namespace Com::Velquor::Corvane::BingoCachingManager {

namespace {

constexpr const char* LOCAL_PREF_CARD_NUMERS_KEY = "CARD_NUMBERS";
constexpr const char* LOCAL_PREF_DROPPED_NUMBERS_KEY = "DROPPED_NUMBERS_";
constexpr const char* LOCAL_PREF_SEEN_DROPPED_NUMBERS_KEY = "SEEN_DROPPED_NUMBERS_";
constexpr const char* LOCAL_PREF_HIT_INDICES_KEY = "HIT_INDICES_";
constexpr const char* LOCAL_PREF_CARD_TYPE_KEY = "CARD_TYPE_";
constexpr const char* LOCAL_PREF_SPEND_THRESHOLD_KEY = "SPEND_THRESHOLD_";

std::string Read(const char* prefix) { return GameEngine::LocalPlayerDataManager()->GetString(prefix + CorvaneEngine::PlayerId()); }

void Write(const char* prefix, std::string_view value) {
    GameEngine::LocalPlayerDataManager()->SetString(prefix + CorvaneEngine::PlayerId(), value);
}

}

// Cells stored as "3,18,0" come back as the list 3, 18, 0. A spend threshold that can't be parsed
// becomes 0.
BingoCardTO Card() {
    return {.CardConfigCells = ParseBingoNumbers(Read(LOCAL_PREF_CARD_NUMERS_KEY)),
            .DroppedNumbers = Read(LOCAL_PREF_DROPPED_NUMBERS_KEY),
            .HitIndices = Read(LOCAL_PREF_HIT_INDICES_KEY),
            .SpendThreshold = Parse::Long(Read(LOCAL_PREF_SPEND_THRESHOLD_KEY)).value_or(0),
            .CardType = Read(LOCAL_PREF_CARD_TYPE_KEY)};
}

void SetCard(const BingoCardTO& card) {
    Write(LOCAL_PREF_CARD_NUMERS_KEY, Text::Join(card.CardConfigCells, ","));
    // A missing value is stored as an empty text, so `Card` gives back an empty text and not
    // `nullopt`.
    Write(LOCAL_PREF_DROPPED_NUMBERS_KEY, card.DroppedNumbers.value_or(""));
    Write(LOCAL_PREF_HIT_INDICES_KEY, card.HitIndices.value_or(""));
    Write(LOCAL_PREF_CARD_TYPE_KEY, card.CardType);
    Write(LOCAL_PREF_SPEND_THRESHOLD_KEY, std::to_string(card.SpendThreshold));
}

std::string SeenDroppedNumbers() { return Read(LOCAL_PREF_SEEN_DROPPED_NUMBERS_KEY); }
void SetSeenDroppedNumbers(std::string_view numbers) { Write(LOCAL_PREF_SEEN_DROPPED_NUMBERS_KEY, numbers); }

}
