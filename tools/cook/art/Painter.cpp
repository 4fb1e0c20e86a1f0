#include "tools/cook/art/Painter.h"

#include "engine/core/text/Format.h"
#include "tools/cook/art/Formula.h"

#include <cerrno>
#include <deque>
#include <fcntl.h>
#include <filesystem>
#include <mutex>
#include <spawn.h>
#include <sys/socket.h>
#include <sys/wait.h>
#include <unistd.h>
#include <vector>

namespace Com::Velquor::Cook {

std::string Painter::Draw(std::string_view svg, int width, int height, int detail, const std::map<std::string, Bytes>& pictures) {
    const std::string start = Format("draw {0} {1} {2} {3} {4}\n", width, height, detail, svg.size(), pictures.size());
    std::vector<std::string_view> order{start, svg};
    std::deque<std::string> names;
    for (const auto& [name, picture] : pictures) {
        const std::string_view png = picture;
        order.insert(order.end(), {names.emplace_back(Format("{0} {1}\n", name, png.size())), png});
    }
    return Order(order);
}

std::string Painter::Smear(std::string_view picture, int width, int height, double reach) {
    return Order({Format("smear {0} {1} {2} {3}\n", width, height, reach, picture.size()), picture});
}

std::string Painter::PutTogether(int width, int height, int bleed, const std::vector<Piece>& pieces) {
    const std::string start = Format("page {0} {1} {2} {3}", width, height, bleed, pieces.size());
    std::vector<std::string_view> order{start};
    std::deque<std::string> places;
    for (const Piece& piece : pieces)
        order.insert(order.end(), {places.emplace_back(Format(" {0} {1} {2}\n", piece.x, piece.y, piece.picture.size())), piece.picture});
    return Order(order);
}

// Sends a command, such as "draw", to an idle `painter` program, or to a new one, and returns its answer. The command's parts are sent one
// by one, since joining the pictures of a page would copy megabytes.
std::string Painter::Order(const std::vector<std::string_view>& order) {
    static std::mutex mutex;
    static std::vector<std::unique_ptr<Painter>> idle;
    std::unique_ptr<Painter> painter;
    if (const std::scoped_lock lock(mutex); !idle.empty()) {
        painter = std::move(idle.back());
        idle.pop_back();
    }
    if (!painter) painter = std::make_unique<Painter>();

    // If the painter program has ended, the next calls throw. The painter then isn't put back among the idle ones.
    for (const std::string_view part : order) painter->Send(part);
    const bool isDone = painter->ReceiveNumber();
    std::string answer = painter->ReceiveText();
    const std::scoped_lock lock(mutex);
    idle.push_back(std::move(painter));
    if (!isDone) throw ArtError(answer);
    return answer;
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

// Closes the connection to the painter program. This ends the program, and the destructor waits until it has ended.
Painter::~Painter() {
    close(line);
    waitpid(process, nullptr, 0);
}

void Painter::Send(std::string_view part) const {
    while (!part.empty()) {
        const ssize_t sent = send(line, part.data(), part.size(), MSG_NOSIGNAL);
        if (sent < 0 && errno != EINTR) throw ArtError("the painter has broken off");
        if (sent > 0) part.remove_prefix(sent);
    }
}

void Painter::Receive(void* to, std::size_t size) const {
    for (char* next = static_cast<char*>(to); size > 0;) {
        const ssize_t got = recv(line, next, size, MSG_WAITALL);
        if (got == 0 || (got < 0 && errno != EINTR)) throw ArtError("the painter has broken off");
        if (got > 0) next += got, size -= got;
    }
}

std::uint32_t Painter::ReceiveNumber() const {
    std::uint32_t number = 0;
    Receive(&number, sizeof number);
    return number;
}

std::string Painter::ReceiveText() const {
    std::string text(ReceiveNumber(), '\0');
    Receive(text.data(), text.size());
    return text;
}

}
