#pragma once
#include "backend/Call.h"

namespace Com::Velquor::Server {

// What the calling player stakes on a spin as a rule, so that tasks and prizes fit him: 0 before his first spin. It follows him slowly. A
// single large bet hardly moves it, and to lift it for a prize would cost more than the prize.
std::int64_t UsualBet(Call& call);

}
