#pragma once
#include "game/Corvane.h"

namespace Com::Velquor::Corvane {

// Money that the player already has, but that his counters don't show yet. They show it when `Bring` is called, or when this object is
// destroyed. Create it in the frame in which the money is paid, no matter whether before or after the payment.
class Withheld : public Object {
public:
    static constexpr float CountSeconds = 0.5f;

    static std::int64_t Of(std::string_view currencyId);
    // How many seconds the player's counters take to count to a new balance. They call this in each frame. The first call after `Bring`
    // returns the seconds that were passed to `Bring`, and all others return CountSeconds.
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
