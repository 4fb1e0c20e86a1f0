#pragma once

namespace Com::Velquor::Server {

// Adds a benchmark for each machine that is cooked.
void RegisterMachineOdds();

}
