#pragma once
#include "game/data/gateway/BackendService.h"
#include "game/features/raids/RaidsGateway.h"

namespace Com::Velquor::Corvane {

// A request to the raid server that a routine can await. If it fails, no error popup opens, so the caller must tell the player.
template <class Response> class [[nodiscard]] RaidCall : public BaseServiceCall {
public:
    explicit RaidCall(RaidAddress address) : BaseServiceCall(address.serviceMethod, {.hasSpinner = false, .tellsFailures = true}) {
        RaidRequest::Send(Create<RaidRemoteService<Response>>(std::move(address), Callback()));
    }

    Ptr<Response> Reply() const { return Cast<Response>(response); }
    Response* operator->() const { return Reply().operator->(); }
};

// A method of the raid server, with the types of its reply and its arguments. `RaidsGateway` sends the requests one after another.
template <class Response, class... Arguments> struct RaidService {
    RaidCall<Response> operator()(const Arguments&... arguments) const {
        return RaidCall<Response>({httpMethod, method, {ServiceField(arguments).text...}, service});
    }

    void Send(const Arguments&... arguments) const { (void)(*this)(arguments...); }

    const char *httpMethod, *method, *service = "rest-api";
};

namespace RaidServices {

inline constexpr RaidService<RaidEventInfo> RaidInfo{"GET", "raidInfo"};
inline constexpr RaidService<PickEnemyResponse> PickEnemyRandomly{"GET", "pickEnemyRandomly"};
inline constexpr RaidService<EnemyUserInfo, std::string> PickEnemyById{"GET", "pickEnemyById"};
inline constexpr RaidService<SpinResponse, std::int64_t> Spin{"POST", "spin"};
inline constexpr RaidService<StealResponse, std::string> Steal{"POST", "steal"};
inline constexpr RaidService<OpenStashResponse> OpenStash{"POST", "openStash"};

// Requests for developers' tools. An argument with several values separates them by commas.
inline constexpr RaidService<RaidEventInfo, std::string, std::int64_t> SetEconomyItem{"POST", "setEconomyItem", "cheat-api"};
inline constexpr RaidService<RaidEventInfo, std::string> SetNextOpponent{"POST", "setNextOpponent", "cheat-api"},
    SetNextOpponentsChestValues{"POST", "setNextOpponentsChestValues", "cheat-api"}, SetReelSet{"POST", "setReelSet", "cheat-api"},
    SetWinSymbol{"POST", "setWinSymbol", "cheat-api"};

}

}
