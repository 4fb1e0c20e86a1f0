#include "backend/Call.h"
#include "game/data/gateway/ServicesErrorCodesEnum.h"

namespace Com::Velquor::Server {

using Corvane::Backend::ServicesErrorCodes;

Refusal::Refusal(const std::string& message) : Refusal(ServicesErrorCodes::GENERAL_ERROR, message) {}

void RefuseDeviceBehind(const std::string& reason) { throw Refusal(ServicesErrorCodes::SLOTS_SPIN_USING_MULTIPLE_DEVICE, reason); }

Player& Call::Player() const {
    if (!player) throw Refusal(ServicesErrorCodes::NOT_AUTHORIZED, "There is no player");
    return *player;
}

Player& Call::CreatePlayer() { return Welcome(core.Store().AddNew()); }

Player& Call::CreatePlayer(const std::string& id, std::int64_t secret) { return Welcome(core.Store().Add(id, secret)); }

Player& Call::Welcome(Server::Player& made) {
    player = &made;
    for (const NewPlayerHook* hook : NewPlayerHook::All()) hook->run(*this);
    return made;
}

}
