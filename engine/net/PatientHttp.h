#pragma once
#include "engine/net/Http.h"

// Sends with retries, for requests that are safe to repeat. When nobody could be reached, the answer broke off or the server was busy (502
// to 504), the request is sent again after a moment: three times, and in any case for half a minute after the first failure, as a device
// without a network fails at once. Any other answer is final. The request ends with the owner of its callback.
namespace Com::Velquor::Http {

constexpr double PatienceSeconds = 30; // as long as one try on a silent line

void SendPatiently(HttpRequest request, HttpCallback done);
void GetPatiently(std::string url, HttpCallback done);

}
