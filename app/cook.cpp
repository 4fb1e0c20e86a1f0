#include "tools/cook/Cook.h"
#include "engine/core/Log.h"

#include <cstdio>
#include <cstdlib>
#include <malloc.h>
#include <map>
#include <optional>

using namespace Com::Velquor;

namespace {

std::optional<Cook::Options> ReadOptions(int count, char** arguments) {
    Cook::Options options;
    const std::map<std::string_view, std::string*> folders = {
        {"--source", &options.source}, {"--out", &options.out}, {"--cache", &options.cache}, {"--packages", &options.packages}};
    for (int i = 1; i < count; ++i) {
        const std::string_view name = arguments[i];
        if (name == "--keep-going") options.keepsGoing = true;
        else if (folders.contains(name) && i + 1 < count) *folders.at(name) = arguments[++i];
        else return {};
    }
    for (const auto& [name, folder] : folders)
        if (folder->empty()) return {};
    return options;
}

}

int main(int count, char** arguments) {
    const auto options = ReadOptions(count, arguments);
    if (!options) {
        std::fputs("Usage: cook --source <project root> --out <folder> --cache <folder> --packages <node_modules folder> [--keep-going]\n",
                   stderr);
        return 2;
    }

    // Keeps freed memory instead of returning it to the system, as the cook allocates and frees millions of samples for its tunes. The heap
    // grows by 32 MB at once, since all threads wait while it grows.
    mallopt(M_MMAP_MAX, 0);
    mallopt(M_TRIM_THRESHOLD, -1);
    mallopt(M_TOP_PAD, 32 << 20);
    // Each program that the cook starts may use only one thread, as the cook runs one such program per core.
    for (const char* threads : {"RAYON_NUM_THREADS", "OMP_NUM_THREADS"}) setenv(threads, "1", false);
    // The engine's messages about the content aren't logged here, as `Cook::Run` returns them among the faults that are printed below.
    Log::SilenceConsole();
    try {
        const auto result = Cook::Run(*options);
        for (const auto& fault : result.faults) std::fprintf(stderr, "%s\n", fault.c_str());
        if (result.wasUpToDate) std::puts("The cooked content is up to date.");
        else if (!result.faults.empty() && !options->keepsGoing) std::printf("Nothing was cooked. Faults: %zu\n", result.faults.size());
        else
            std::printf(
                "Cooked %d resources in %d bundles and the built-in pack, %d rows, %d texts (%d results made, %d reused), %zu faults.\n",
                result.entries, result.bundles, result.rows, result.texts, result.made, result.reused, result.faults.size());
        return result.faults.empty() ? 0 : 1;
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
