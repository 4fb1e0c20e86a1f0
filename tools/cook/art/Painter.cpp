#include "tools/cook/art/Painter.h"

#include "engine/core/text/Format.h"
#include "tools/cook/art/Formula.h"

#include <cerrno>
#include <fcntl.h>
#include <filesystem>
#include <mutex>
#include <spawn.h>
#include <sys/socket.h>
#include <sys/wait.h>
#include <unistd.h>
#include <vector>

namespace Com::Velquor::Cook {

std::string Painter::Draw(std::string_view svg, int width, int height, int detail) {
    static std::mutex mutex;
    static std::vector<std::unique_ptr<Painter>> idle;
    std::unique_ptr<Painter> painter;
    if (const std::scoped_lock lock(mutex); !idle.empty()) {
        painter = std::move(idle.back());
        idle.pop_back();
    }
    if (!painter) painter = std::make_unique<Painter>();

    // One that breaks off is not asked again.
    std::string answer = painter->Answer(Format("{0} {1} {2} {3}\n{4}", width, height, detail, svg.size(), svg));
    const std::scoped_lock lock(mutex);
    idle.push_back(std::move(painter));
    if (answer[0] == '!') throw ArtError(answer.substr(1));
    return answer.erase(0, 1);
}

Painter::Painter() {
    int ends[2];
    if (socketpair(AF_UNIX, SOCK_STREAM | SOCK_CLOEXEC, 0, ends) != 0) throw ArtError("no painter can be reached");
    line = ends[0];
    posix_spawn_file_actions_t actions;
    posix_spawn_file_actions_init(&actions);
    posix_spawn_file_actions_adddup2(&actions, ends[1], STDIN_FILENO);
    posix_spawn_file_actions_adddup2(&actions, ends[1], STDOUT_FILENO);
    posix_spawn_file_actions_addopen(&actions, STDERR_FILENO, "/dev/null", O_WRONLY, 0);
    std::string program = std::filesystem::read_symlink("/proc/self/exe").replace_filename("painter");
    char* arguments[] = {program.data(), nullptr};
    const int error = posix_spawn(&process, program.c_str(), &actions, nullptr, arguments, environ);
    posix_spawn_file_actions_destroy(&actions);
    close(ends[1]);
    if (error != 0) {
        close(line);
        throw ArtError("cannot start " + program);
    }
}

// It ends when its input does.
Painter::~Painter() {
    close(line);
    waitpid(process, nullptr, 0);
}

// A mark, "!" before a complaint, and the bytes.
std::string Painter::Answer(std::string_view order) {
    while (!order.empty()) {
        const ssize_t sent = send(line, order.data(), order.size(), MSG_NOSIGNAL);
        if (sent < 0 && errno != EINTR) throw ArtError("the painter has broken off");
        if (sent > 0) order.remove_prefix(sent);
    }
    std::uint32_t size = 0;
    Receive(reinterpret_cast<char*>(&size), sizeof size);
    std::string answer(size, '\0');
    Receive(answer.data(), size);
    return answer;
}

void Painter::Receive(char* to, std::size_t size) const {
    while (size > 0) {
        const ssize_t got = recv(line, to, size, MSG_WAITALL);
        if (got == 0 || (got < 0 && errno != EINTR)) throw ArtError("the painter has broken off");
        if (got > 0) to += got, size -= got;
    }
}

}
