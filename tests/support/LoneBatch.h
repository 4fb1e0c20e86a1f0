#pragma once
#include "engine/core/text/Format.h"
#include "engine/net/Url.h"
#include "framework/services/gateway/BatchRecords.h"
#include "framework/services/gateway/GameLaunchRecords.h"
#include "tests/support/TestBackend.h"

namespace Com::Velquor {

// A batch of one entry that a test sends without a game: `LoneBatch{"playerService/fetchPlayer/p/1"}.Send(backend)`.
struct LoneBatch {
    std::string entry;
    std::string requestId, launch = {};
    std::string player = "p";
    std::int64_t secret = 7;

    Pelmont::BaseBatchResponse Send(const TestBackend& backend) const { return *FromJson<Pelmont::BaseBatchResponse>(Post(backend)); }
    // The reply's text, which is incomplete if the test has told the backend to cut it.
    std::string Post(const TestBackend& backend) const {
        return backend.Core()
            .OnRequest({.method = "POST",
                        .url = Format("/gateway/batchExecutor/executeBatch?playerId={0}&secret={1}", player, secret),
                        .body = "batch=" + Url::Escape(entry),
                        .headers = {{Pelmont::RequestIdHeader, requestId}, {Pelmont::GameLaunchesHeader, launch}}})
            .body;
    }
};

}
