#pragma once
#include "engine/net/Http.h"

// Sends with retries, for requests that are safe to repeat. If no server could be reached, the answer broke off or the server was busy (502
// to 504), the request is sent again after a moment: at least three times, and for at least half a minute, as a device without a network
// fails at once. Any other answer is final. The request ends with the owner of its callback.
namespace Com::Velquor::Http {

constexpr double PatienceSeconds = 30; // how long a request is repeated while no server answers

void SendPatiently(HttpRequest request, HttpCallback done);
void GetPatiently(std::string url, HttpCallback done);

}
