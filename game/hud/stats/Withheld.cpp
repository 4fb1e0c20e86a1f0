#include "game/hud/stats/Withheld.h"

#include "engine/core/values/Saturate.h"

namespace Com::Velquor::Corvane {

static auto& everyWithheld = *new List<Ref<Withheld>>;

void Withheld::OnCreated() {
    everyWithheld.RemoveAll([](const Ref<Withheld>& one) { return !one; });
    everyWithheld.Add(this);
}

std::int64_t Withheld::Of(std::string_view currencyId) {
    std::int64_t sum = 0;
    for (const Ref<Withheld>& one : everyWithheld)
        if (one && one->currencyId == currencyId) sum = Saturate::Add(sum, one->amount);
    return sum;
}

void Withheld::Add(std::int64_t more) { amount = Saturate::Add(amount, more); }

void Withheld::Bring(float seconds, std::int64_t part) {
    if (amount == 0) return;
    amount -= std::min(part, amount);
    pace = seconds;
}

}
