/*
 * Derives values from a player's saved stats: the address of his picture, a comparison of
 * balances, and texts for logs.
 */
#include "game/data/player/PlayerStatsTO.h"
#include "engine/core/Json.h"
#include "engine/core/text/Format.h"

namespace Com::Velquor::Corvane::Backend {

std::string ProfileImageUrlOf(std::int64_t facebookId, const std::string& profileImage) {
    return facebookId != 0 ? Format("https://social.corvane.example/{0}/picture?type=large", facebookId) : profileImage;
}

// Differences in the other fields, such as LifeTimePremiumCurrency or the battle counts, don't
// make two records unequal.
bool PlayerStatsTO::IsEqualTO(const PlayerStatsTO& other) const {
    return Level == other.Level && PlayerId == other.PlayerId && PremiumCurrency == other.PremiumCurrency &&
           RegularCurrency == other.RegularCurrency && LoyaltyFragments == other.LoyaltyFragments && XP == other.XP;
}

std::string PlayerStatsTO::EconomyVals() const {
    return Format("Coins [{0:n0}] Gems [{1:n0}] LifeTime Gems [{2:n0}] XP [{3:n0}] LoyaltyFragments [{4:n0}]", RegularCurrency,
                  PremiumCurrency, LifeTimePremiumCurrency, XP, LoyaltyFragments);
}

std::string PlayerStatsTO::JsonWithoutSecret() const {
    JsonValue json = JsonValueOf(*this);
    // The key must match the field's name in FIELDS: if only the field were renamed, its value
    // would stay in the text.
    json.Remove("PlayerSecret");
    return json.ToText();
}

}
