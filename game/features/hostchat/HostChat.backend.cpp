#include "backend/players/Account.h"
#include "engine/core/files/Digest.h"
#include "game/features/hostchat/HostChatRecords.h"

namespace Com::Velquor::Server {

using namespace Corvane;

namespace {

// Tells the client with which account and key it can chat with the player's host. Only a player with a VIP level has a host.
void AddHostChatSlice(Call& call, FetchPlayerServiceResponse& payload) {
    const Ptr<VIPTierVO> tier = payload.VIPStatusTO ? payload.VIPStatusTO->VIPTierVO : nullptr;
    if (!tier || tier->Level < 1) return;
    payload.Slices.Add(HostChatSlice{"development", Digest::Sha256Hex("host chat " + call.Player().Id()), "stand-in", "stand-in"});
}

const PlayerPayloadHook hostChatSlice(AddHostChatSlice);

}

}
