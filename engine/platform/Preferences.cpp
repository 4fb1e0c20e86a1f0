/*
 * Holds all preferences in memory and writes them as a whole to one JSON file. Getters and setters
 * go through `Values`, which reads the file at the first use and again when the data folder has
 * changed. A change only marks the store as due, and `Step` then starts one write for all changes
 * so far; without `AsideThreads::areFree`, `Save` finishes the write at once. `Finish` must run
 * before `folder` changes, or a waiting change would go to the wrong file.
 */
#include "engine/platform/Preferences.h"

#include "engine/core/FrameLoop.h"
#include "engine/core/JsonValue.h"
#include "engine/core/Log.h"
#include "engine/core/files/Files.h"
#include "engine/core/files/LaterWrites.h"
#include "engine/core/text/Parse.h"
#include "engine/core/text/Text.h"
#include "engine/platform/Device.h"

namespace Com::Velquor {
namespace {

// Keeps the preferences in a file with one JSON object. A float is written as a list with its text, such as ["0.1"], to tell it from an
// integer or a text.
class PreferenceStore final : public FrameSystem, public Object {
public:
    PreferenceStore() : FrameSystem(FramePhase::Cleanup) {}

    void Step() override {
        // While an earlier write is still running, `isDue` stays set, so the changes made
        // meanwhile go out together in the next one.
        if (isDue && writes.IsIdle()) Write();
    }
    void Reset() override { Finish(); }
    void Restore() override {
        Finish();
        // `DataFolder` doesn't return an empty path, so the next call of `Values` sees a
        // difference and reads the file again.
        folder.clear();
    }

    JsonValue& Values() {
        if (folder != Device::DataFolder()) Read();
        return values;
    }

    void Set(std::string_view key, JsonValue value) {
        // An unchanged value costs no write, unless the last write failed: then `isSaved` is
        // false, and setting the same value tries again.
        if (Values()[key] == value && isSaved) return;
        values.Set(key, std::move(value));
        Save();
    }

    void Save() {
        isDue = true;
        if (!AsideThreads::areFree) Finish();
    }

private:
    std::string Path() const { return Files::Combine(folder, "preferences.json"); }

    void Write() {
        isDue = false;
        isSaved = true;
        // The task gets its own copies of path and text, so later changes to `folder` and `values`
        // don't affect a write that is under way.
        writes.Begin([path = Path(), text = values.ToText(true)] { Files::Write(path, text, Files::Access::OwnerOnly); },
                     {this, &PreferenceStore::OnWriteFailed});
    }

    void OnWriteFailed(const std::string& error) {
        isSaved = false;
        Log::Error("The preferences could not be saved: " + error);
    }

    void Finish() {
        if (isDue) Write();
        writes.Finish();
    }

    void Read() {
        Finish();
        folder = Device::DataFolder();
        // Comes before the parsing, so that a damaged file leaves an empty object and not the
        // values of the former folder.
        values = JsonValue::Object();
        try {
            JsonValue stored = JsonValue::Parse(Files::Read(Path()).value_or("{}"));
            if (!stored.IsObject()) stored.Fail("an object is expected");
            values = std::move(stored);
        } catch (const JsonError& error) {
            Log::Error(std::string("The preferences are damaged and start anew: ") + error.what());
        }
    }

    std::string folder;
    JsonValue values;
    bool isDue = false, isSaved = true;
    LaterWrites writes;
};

auto& store = *new PreferenceStore;

}

std::optional<std::string> Preferences::GetString(std::string_view key) {
    const JsonValue& value = store.Values()[key];
    return value.IsText() ? std::optional(value.AsText()) : std::nullopt;
}

std::optional<int> Preferences::GetInt(std::string_view key) {
    const JsonValue& value = store.Values()[key];
    return value.IsNumber() ? std::optional(value.AsInt()) : std::nullopt;
}

std::optional<float> Preferences::GetFloat(std::string_view key) {
    const JsonValue& value = store.Values()[key];
    return value.IsArray() && value.Count() == 1 && value[0].IsText() ? Parse::Float(value[0].AsText()) : std::nullopt;
}

std::optional<bool> Preferences::GetBool(std::string_view key) {
    const std::optional<int> value = GetInt(key);
    return value ? std::optional(*value != 0) : std::nullopt;
}

void Preferences::SetString(std::string_view key, std::string_view value) { store.Set(key, value); }
void Preferences::SetInt(std::string_view key, int value) { store.Set(key, value); }
void Preferences::SetFloat(std::string_view key, float value) { store.Set(key, JsonValue::Array({ToText(value, "R")})); }
void Preferences::SetBool(std::string_view key, bool value) { SetInt(key, value); }

bool Preferences::Has(std::string_view key) { return store.Values().Contains(key); }

void Preferences::Remove(std::string_view key) {
    if (store.Values().Remove(key)) store.Save();
}

void Preferences::Clear() {
    // Goes through `Values` so that `folder` is up to date; otherwise the next access could read
    // the old file and bring the cleared values back.
    store.Values() = JsonValue::Object();
    store.Save();
}

void Preferences::Reload() { store.Restore(); }

}
