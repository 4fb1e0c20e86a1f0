#include "game/machines/cash/RiverIdol/RiverIdolSlotDataSTO.h"
#include "game/machines/cash/queues/Queues.backend.h"

namespace Com::Velquor::Server::RiverIdol {
namespace {

const MachineHooks hooks("RiverIdol", PrizeQueues::HooksOf<Corvane::Backend::RiverIdolSlotDataSTO>());

}
}
