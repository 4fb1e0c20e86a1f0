#include "backend/Call.h"
#include "framework/services/gateway/BaseServiceResponse.h"

namespace Com::Velquor::Server {

Player& Call::Player() const {
    if (!player) throw Refusal(Pelmont::BaseServiceErrorCodes::NOT_AUTHORIZED, "There is no player");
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
