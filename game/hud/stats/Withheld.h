#pragma once
#include "engine/animation/Tween.h"
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// Money that the player has, but is yet to see: his counters show each balance less all that is withheld. It comes into sight when it is
// brought, or when nobody keeps it any more.
class Withheld : public Object {
public:
    static std::int64_t Of(std::string_view currencyId);

    Withheld(std::string currencyId, std::int64_t amount) : currencyId(std::move(currencyId)), amount(amount) {}

    std::int64_t Amount() const { return amount; }
    void Add(std::int64_t more);
    // Counts it up for so long, also when nobody keeps it meanwhile.
    Tween Bring(float seconds = 0);

protected:
    void OnCreated() override;

private:
    std::string currencyId;
    std::int64_t amount;
};

}
