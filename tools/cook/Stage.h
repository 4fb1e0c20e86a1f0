#pragma once

#include "engine/core/JsonValue.h"
#include "tools/cook/Bytes.h"

#include <filesystem>
#include <functional>
#include <initializer_list>
#include <memory>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

namespace Com::Velquor::Cook {

// A line of a content file, for an error message about it.
struct Place {
    std::string_view file; // from the project's root
    int line = 0;
};

// A content file of the project, or one that a stage has generated from it.
struct Source {
    std::string path;   // from the project's root; for a generated file, the path of the file that it comes from, "#" and its own name
    std::string folder; // from the project's root
    std::string name;   // "coin.art.jsonc"
    std::string id;     // such as "coin"; below content/builtin/ it begins with the folders: "ModalPopups/ModalCanvas"
    std::string bytes;
    std::vector<Place> places; // of a generated file: where the value on each of its lines comes from; none if that is not known

    // Reads the file as JSON. If that fails, or a value is later used as another type than it has, the error is reported like a Fault.
    JsonValue Json() const;
};

// A mistake in the content. If it is thrown, the work on that file ends, and the cook goes on with the others to find more mistakes.
class Fault : public std::runtime_error {
public:
    Fault(const Source& source, int line, std::string_view message);
    explicit Fault(const JsonError& error) : std::runtime_error(error) {}
};

// Fails if `object` has other keys than the `known` ones, or is neither an object nor null.
void AllowKeys(const JsonValue& object, const std::vector<std::string_view>& known);

// Returns a value as it is written in a row or a setting, where everything is text. The items of a list are joined by "&".
std::string RowText(const JsonValue& value);

// The functions by which a stage (see below) looks up content and hands over what it has made. Any thread may call them. The results are
// sorted by file and line.
class Kitchen {
public:
    // Adds a resource to the bundle of the source's folder. No other resource of the project may have the same kind and id. The kinds
    // "template", "sprite", "texture", "material", "style", "text", "atlas" and "sound" also get a row in the manifest tables.
    virtual void AddEntry(const Source& from, int line, std::string_view kind, std::string_view id, Bytes bytes) = 0;
    // Adds a row of the configuration. In the tables "AudioManifest" and "AssetsManifest", the row needs its "Id", what is special about it
    // and, if the resource has another id, that as its "Path". The columns that say where the resource lies are filled in.
    virtual void AddRow(const Source& from, int line, std::string_view table, JsonValue row) = 0;
    virtual void AddText(const Source& from, int line, std::string_view key, std::string_view text, std::string_view sheet = "Strings") = 0;
    // Adds a generated file to the source's folder, such as "MooseBucks.rows.jsonc", which is then cooked like any other. Only for a stage
    // whose `Expands` returns true. A text becomes the whole file, and any other value is written as JSON. An error in the file is reported
    // at the line of the author's file from which the wrong value comes. Copied values know that line; new ones get it from SetPlace.
    virtual void AddSource(const Source& from, std::string_view name, const JsonValue& content) = 0;
    // Reports a fault after which the work on the file goes on.
    virtual void Report(const Fault& fault) = 0;

    // FindSource returns the content file of that name, such as "button.svg", or null. Sources returns all files with that ending, in the
    // order of their paths.
    virtual const Source* FindSource(std::string_view name) const = 0;
    virtual std::vector<const Source*> Sources(std::string_view ending) const = 0;
    // The node_modules folder.
    virtual const std::filesystem::path& Packages() const = 0;
    // Whether the game loads that bundle at its start, and so keeps it for good.
    virtual bool IsLoadedAtStart(const std::string& bundle) const = 0;

    // Returns what `make` gives. If an earlier run has done that for the same key, its result is read from the cache instead. The key must
    // hold everything that the result depends on, first a name with a number that is raised when `make` changes: Cached({"render 2", svg},
    // ...).
    virtual Bytes Cached(std::initializer_list<std::string_view> key, const std::function<std::string()>& make) = 0;
    // Runs work(0) … work(count - 1) on all cores and waits for them; may be nested. If one of them throws a `Fault`, that is reported, and
    // the others go on.
    virtual void ForEach(std::size_t count, const std::function<void(std::size_t)>& work) = 0;

protected:
    ~Kitchen() = default;
};

// Does a piece of work on a file and reports whatever it throws as a fault of that file.
void CookReporting(Kitchen& kitchen, const Source& source, const std::function<void()>& work);

// Cooks the files with certain endings: turns them into resources, configuration rows, texts or further files. Several threads use one such
// object at once, so it may use JsonValue and standard types, but no Ptr, Ref or Delegate.
class Stage {
public:
    virtual ~Stage() = default;

    // The endings of the names of this stage's files, such as ".art.jsonc". Some of these files, such as ".palette.jsonc", are only read to
    // cook the others.
    virtual std::vector<std::string> Endings() const = 0;
    // Whether this stage adds further files. Such stages run before the others, until no new files come.
    virtual bool Expands() const { return false; }

    // Cooks all files of one bundle that have this stage's endings, in the order of their paths. The bundle of content/ is "builtin".
    // Override this only if the stage joins files, as into an atlas, and CookFile otherwise.
    virtual void CookBundle(Kitchen& kitchen, const std::string& bundle, const std::vector<const Source*>& sources);
    virtual void CookFile(Kitchen&, const Source&) {}

    using Factory = std::unique_ptr<Stage> (*)();
    static bool Register(Factory factory);
    static std::vector<std::unique_ptr<Stage>> CreateAll();
};

}

// Makes a stage known to the cook. Use it in the stage's .cpp file.
#define COOK_STAGE(Class)                                                                                                                  \
    [[maybe_unused]] static const bool is##Class##Registered =                                                                             \
        ::Com::Velquor::Cook::Stage::Register([]() -> std::unique_ptr<::Com::Velquor::Cook::Stage> { return std::make_unique<Class>(); });
