#include "backend/players/Account.h"
#include "engine/core/files/Digest.h"
#include "game/features/hostchat/HostChatRecords.h"

namespace Com::Velquor::Server {

using namespace Corvane;

namespace {

// Only a player with a VIP level has a host. The chat on development devices accepts any account and key.
void AddHostChatSlice(Call& call, FetchPlayerServiceResponse& payload) {
    const Ptr<VIPTierVO> tier = payload.VIPStatusTO ? payload.VIPStatusTO->VIPTierVO : nullptr;
    if (!tier || tier->Level < 1) return;
    payload.Slices.Add(HostChatSlice{"development", Digest::Sha256Hex("host chat " + call.Player().Id()), "stand-in", "stand-in"});
}

const PlayerPayloadHook hostChatSlice(AddHostChatSlice);

}

}
