#pragma once
#include "engine/core/Json.h"

#include <memory>
#include <vector>

namespace Com::Velquor::Server {

// Lets hooks read and change JSON as a record of a class. Only the fields that a hook has changed are written back, so all others stay as
// they are, and those that nobody gives stay out.
class OpenRecords {
public:
    // Reads the record as the JSON is now. The record stays in place.
    template <class T> const T& Read(const JsonValue& json) { return Open<T>(json).now; }
    template <class T> T& Change(JsonValue& json) {
        OpenedAs<T>& opened = Open<T>(json);
        if (!opened.before) opened.Remember();
        return opened.now;
    }
    // Has that field of a changeable record written even if it is as it was.
    void Insist(const void* field);

    // For a change by name. Ask anew for a record of it afterwards.
    JsonValue& ByName(JsonValue& json);
    void Save();
    // Saves, and no reference to a record changes anything from now on.
    void Close();

private:
    struct Opened {
        virtual ~Opened() = default;
        virtual void* Now() = 0;
        virtual void* Before() = 0; // null for one that is only read
        virtual void Remember() = 0;
        virtual void Close() = 0;
        // Answers whether there was a change.
        bool Save();

        const JsonValue& json;
        const Type& type;
        bool isCurrent = false;
        List<const void*> insisted;

    protected:
        Opened(const JsonValue& json, const Type& type) : json(json), type(type) {}
    };
    template <class T> struct OpenedAs final : Opened {
        explicit OpenedAs(const JsonValue& json) : Opened(json, TypeOf<T>()) {}
        void* Now() override { return &now; }
        void* Before() override { return before ? &*before : nullptr; }
        void Close() override { before.reset(); }
        void Remember() override {
            static const List<Field> parts = PartsOf(TypeOf<T>());
            before = now;
            for (const Field& part : parts) Detach(*part.type, part.In(&*before));
        }

        T now{};
        std::optional<T> before;
    };

    template <class T> OpenedAs<T>& Open(const JsonValue& json) {
        auto* opened = static_cast<OpenedAs<T>*>(Find(json, TypeOf<T>()));
        if (!opened) records.push_back(std::unique_ptr<Opened>(opened = new OpenedAs<T>(json)));
        else if (!opened->isCurrent) opened->now = T();
        if (!std::exchange(opened->isCurrent, true)) {
            ReadJsonValue(json, &opened->now, TypeOf<T>());
            if (opened->before) opened->Remember();
        }
        return *opened;
    }
    Opened* Find(const JsonValue& json, const Type& type);
    void Save(Opened& changed, bool closes = false);
    // The fields of which a copy shares parts with its original, and what gives it parts of its own.
    static List<Field> PartsOf(const Type& type);
    static void Detach(const Type& type, void* copy);

    std::vector<std::unique_ptr<Opened>> records;
};

}
