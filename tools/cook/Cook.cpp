#include "tools/cook/Cook.h"

#include "engine/core/files/Files.h"
#include "tools/cook/run/Delivery.h"
#include "tools/cook/run/MainKitchen.h"
#include "tools/cook/run/NameCheck.h"
#include "tools/cook/run/Project.h"
#include "tools/cook/run/Tables.h"
#include "tools/cook/run/TemplateCheck.h"

namespace Com::Velquor::Cook {

namespace {

// A file in the cooked folder. It notes what each bundle's templates used, so that the next run needn't build them again.
constexpr const char* TemplateNotes = "last-templates.json";

std::string FolderOf(const std::string& fault) { return fault.substr(0, fault.rfind('/', fault.find(':')) + 1); }

// Drops the faults that only follow from a faulty file, as a long list of these would hide the cause. They are the faults in the same
// folder and the folders inside, and those that say that the file's resource is missing.
void DropConsequences(std::set<std::string>& faults, const std::set<std::string>& causes) {
    std::set<std::string> folders, missing;
    for (const std::string& cause : causes) {
        const std::string folder = *folders.insert(FolderOf(cause)).first;
        const std::string id = cause.substr(folder.size(), cause.find_first_of(".:", folder.size()) - folder.size());
        missing.insert({"\"" + id + "\"", "[" + id + "]"});
    }
    std::erase_if(faults, [&](const std::string& fault) {
        return !causes.contains(fault) &&
               (std::ranges::any_of(folders, [&](const std::string& folder) { return fault.starts_with(folder); }) ||
                std::ranges::any_of(missing, [&](const std::string& id) { return fault.ends_with(id); }));
    });
}

}

Result Run(const Options& options) {
    const Project project(options.source, options.packages);
    OutputFolder out(options.out);
    const auto fingerprint = project.Fingerprint();
    if (out.IsUpToDate(fingerprint)) return {.wasUpToDate = true};

    MainKitchen kitchen(options.cache, options.packages);
    Harvest& harvest = kitchen.CookAll(project.Read());
    harvest.Settle();
    const std::set<std::string> causes = harvest.faults;
    const auto templateNotes = CheckTemplates(harvest, Files::Read(Files::Combine(options.out, TemplateNotes)).value_or(""));
    const JsonValue config = BuildConfig(harvest);
    CheckNames(harvest, config);
    const JsonValue texts = BuildTexts(harvest);
    DropConsequences(harvest.faults, causes);

    if (harvest.faults.empty() || options.keepsGoing) {
        Deliver(harvest, config, texts, options.cache, out);
        out.Finish(harvest.faults.empty() ? fingerprint : "");
        ContentCache::Tidy(options.cache);
    }
    // Writes the file `TemplateNotes` even after a fault. It tells the next run which templates needn't be checked again, and that run
    // comes soon, as the author will mend the fault.
    if (Files::FolderExists(options.out)) Files::Write(Files::Combine(options.out, TemplateNotes), templateNotes);

    std::set<std::string> faults;
    for (const std::string& fault : harvest.faults) faults.insert(kitchen.AsWritten(fault));
    Result result{.faults = {faults.begin(), faults.end()},
                  .entries = int(harvest.entries.size()),
                  .bundles = int(harvest.bundles.size()),
                  .texts = int(harvest.texts.size()),
                  .made = kitchen.Cache().MadeCount(),
                  .reused = kitchen.Cache().ReusedCount()};
    for (const auto& table : config.Members()) result.rows += table.value.Count();
    return result;
}

}
