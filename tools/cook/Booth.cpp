/*
 * Runs a program in the booth's folder and waits for it, so that callers can hand it files with
 * `Write` and fetch its results with `Read` once it has ended.
 */
#include "tools/cook/Booth.h"

#include <fcntl.h>
#include <fstream>
#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

namespace Com::Velquor::Cook {

void Booth::Write(std::string_view name, std::string_view bytes) const { std::ofstream(folder / name, std::ios::binary) << bytes; }

std::string Booth::Read(std::string_view name) const { return Files::Read(folder / name).value_or(""); }

std::optional<std::string> Booth::Try(List<std::string> words) const {
    std::vector<char*> arguments;
    for (int i = 0; i < words.Count(); ++i) arguments.push_back(words[i].data());
    arguments.push_back(nullptr);

    posix_spawn_file_actions_t actions;
    posix_spawn_file_actions_init(&actions);
    // The order matters: "log" is opened relative to the new folder, and standard output is then
    // joined to the already redirected error stream, so both end up in the log.
    posix_spawn_file_actions_addchdir_np(&actions, folder.Path().c_str());
    posix_spawn_file_actions_addopen(&actions, STDERR_FILENO, "log", O_WRONLY | O_CREAT | O_TRUNC, 0600);
    posix_spawn_file_actions_adddup2(&actions, STDERR_FILENO, STDOUT_FILENO);
    pid_t process = 0;
    int error = posix_spawnp(&process, arguments[0], &actions, nullptr, arguments.data(), environ), status = 0;
    posix_spawn_file_actions_destroy(&actions);
    if (error != 0) return "cannot start " + words[0] + ": is it installed?";
    // Only exit code 0 counts as success; a program killed by a signal has failed, too.
    if (waitpid(process, &status, 0) == process && status == 0) return {};
    const std::string log = Read("log");
    return log.empty() ? words[0] + " failed" : log.substr(0, log.find('\n'));
}

}
