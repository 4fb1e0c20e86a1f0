#pragma once
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// Money that the player has, but is yet to see: his counters show each balance less all that is withheld. It comes into sight when it is
// brought, or when nobody keeps it any more. In one frame, it doesn't matter whether it is paid or withheld first.
class Withheld : public Object {
public:
    static constexpr float CountSeconds = 0.5f;

    static std::int64_t Of(std::string_view currencyId);
    // How long the counters take to count up what has come into sight since this was last asked.
    static float TakePace() { return std::exchange(pace, CountSeconds); }

    Withheld(std::string currencyId, std::int64_t amount) : currencyId(std::move(currencyId)), amount(amount) {}

    std::int64_t Amount() const { return amount; }
    void Add(std::int64_t more);
    void Bring(float seconds = CountSeconds) { Bring(seconds, amount); }
    void Bring(float seconds, std::int64_t part);

protected:
    void OnCreated() override;

private:
    static inline float pace = CountSeconds;

    std::string currencyId;
    std::int64_t amount;
};

}
