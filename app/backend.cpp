#include "backend/BackendCore.h"
#include "backend/server/HttpServer.h"
#include "engine/core/FrameLoop.h"
#include "engine/core/Log.h"
#include "engine/core/files/Files.h"
#include "engine/core/text/Parse.h"
#include <csignal>
#include <iostream>
#include <map>

using namespace Com::Velquor;

namespace {

volatile std::sig_atomic_t isStopping = false;

void Serve(const std::map<std::string, std::string>& arguments, int port) {
    Server::HttpServer server(port);
    const auto core = Create<Server::BackendCore>(Server::BackendOptions{
        .authority = server.Authority(),
        .dataFolder = arguments.at("--data"),
        .cookedFolder = arguments.at("--cooked"),
        .print = [](const std::string& line) { std::cout << line << std::endl; },
    });
    if (const std::string& file = arguments.at("--port-file"); !file.empty()) Files::Write(file, std::to_string(server.Port()) + "\n");
    std::cout << "The backend listens on " << core->RootUrl() << std::endl;

    while (!isStopping) {
        server.RunFor(*core, std::chrono::milliseconds(1000 / Clock::FramesPerSecond));
        Creation::FreeRetired();
    }
}

}

int main(int argc, char** argv) {
    std::map<std::string, std::string> arguments{{"--port", "0"}, {"--port-file", ""}, {"--data", ""}, {"--cooked", "cooked"}};
    int read = 1;
    for (; read + 1 < argc && arguments.contains(argv[read]); read += 2) arguments[argv[read]] = argv[read + 1];
    const int port = Parse::Int(arguments["--port"]).value_or(-1);
    if (read < argc || port < 0 || port > 65535) {
        std::cerr << "Usage: backend [--port n] [--port-file file] [--data folder] [--cooked folder]\n";
        return 2;
    }

    for (const int stop : {SIGINT, SIGTERM}) std::signal(stop, [](int) { isStopping = true; });
    Log::SetConsoleLevel(LogKind::Plain);
    FrameLoop::TrapArithmeticFaults();
    return Guarded([&] { Serve(arguments, port); }) ? 0 : 1;
}
