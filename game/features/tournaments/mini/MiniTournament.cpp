/*
 * Works out from the server's clock in which cycle of a repeated mini tournament the present
 * moment lies, and derives the id of that single run from it.
 */
#include "game/features/tournaments/mini/MiniTournament.h"

#include "framework/core/extensions/DateTimeExtensions.h"
#include "framework/core/time/ServerTime.h"

namespace Com::Velquor::Corvane {

DateTime MiniTournament::StartTime() const { return DateTimeExtensions::FromUnixTimeSecondsToUTC(config->StartEpochSecond); }
bool MiniTournament::Started() const { return StartTime() <= ServerTime::UtcNow(); }
bool MiniTournament::Live() const { return ServerTime::UtcNow() <= CurrentEndTime(); }

DateTime MiniTournament::CurrentStartTime() const {
    const std::int64_t period = (std::int64_t(config->TimeInMinutes) + gapInMinutes) * 60'000;
    const std::int64_t now = DateTimeExtensions::MillisecondsDifference(ServerTime::UtcNow(), DateTime::UnixEpoch());
    // The integer division drops the part of the cycle that has passed. A run of 60 minutes with a
    // gap of 30 has a period of 5,400,000, so at 12,000,000 the division gives 2 and the start is
    // 10,800,000. The test for a positive period prevents a division by zero.
    return DateTime::FromUnixMilliseconds(period > 0 ? now / period * period : 0);
}

std::string MiniTournament::CurrentDetailsId() const {
    const std::int64_t start = DateTimeExtensions::ToUnixSecond(CurrentStartTime());
    return config->DetailsId(start, start + std::int64_t(config->TimeInMinutes) * 60);
}

}
