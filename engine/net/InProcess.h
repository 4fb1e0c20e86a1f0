#pragma once
#include "engine/net/IHost.h"

// Requests and web sockets to a host ending in ".test" never leave the process: in the next `Arrivals` phase they reach the object mounted
// under that name, without socket or thread, and their delays and time-outs run on the frame clock.
namespace Com::Velquor::InProcess {

// Lets `host` answer all requests and web sockets to `hostName`. Once `host` no longer exists, they fail.
void Mount(const std::string& hostName, Ref<IHost> host);

inline bool Serves(std::string_view hostName) { return hostName.ends_with(".test"); }
Ref<IHost> HostAt(const std::string& hostName);

}
