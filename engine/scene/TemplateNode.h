#pragma once
#include "engine/core/JsonValue.h"
#include "engine/core/Log.h"

namespace Com::Velquor {

// One object of a template, together with what it takes over from the templates on which it is based. Params, such as "$text", aren't
// replaced by their values yet.
struct TemplateNode {
    // More objects than this in one template are a fault.
    static constexpr int MaxObjects = 20000;

    // Merges an object of a template's JSON into this node. A key that the node already has gets the new value. Faults are logged and
    // skipped.
    void Apply(const JsonValue& layer);
    int CountObjects() const;

    std::string name;
    std::string slot;
    // The merged keys: those of derived templates replace those of their bases. Each value keeps its file and line, which error messages
    // name.
    JsonValue keys = JsonValue::Object();
    JsonValue params = JsonValue::Object();
    // A template shares these objects with the template on which it is based, until it changes them.
    List<Ptr<TemplateNode>> children;

private:
    void Inherit(const JsonValue& baseId);
    void SetKey(const std::string& key, const JsonValue& value);
    void ApplyChild(std::string_view path, const JsonValue& layer);
    int IndexOf(std::string_view childName) const;
    // OwnChild and Find return a child that the caller may change. If it is shared with a base, they copy it first.
    TemplateNode& OwnChild(int index);
    TemplateNode* Find(std::string_view path);
};

// Runs one step of reading a template; what goes wrong in it is logged with the value's file and line.
template <class F> void AtPlaceOf(const JsonValue& value, F step) {
    const Log::Place place(value.File(), value.Line());
    try {
        step();
    } catch (const JsonError& error) {
        if (error.place.empty()) return Log::Error(error.problem);
        const Log::Place ownPlace({}, 0);
        Log::Error(error.what());
    } catch (const std::exception& error) {
        Log::Error(error.what());
    }
}

}
