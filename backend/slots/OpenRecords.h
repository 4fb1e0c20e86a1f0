#pragma once
#include "engine/core/Json.h"

#include <memory>
#include <vector>

namespace Com::Velquor::Server {

// Lets hooks read and change JSON as a record of a class. Only the fields that a hook has changed are written back. All others stay in the
// JSON as they are, or absent.
class OpenRecords {
public:
    // `Read` and `Change` return the JSON as a record of class `T`: always the same object, so that earlier references show later changes.
    template <class T> const T& Read(const JsonValue& json) { return Open<T>(json).now; }
    template <class T> T& Change(JsonValue& json) {
        OpenedAs<T>& opened = Open<T>(json);
        if (!opened.before) opened.Remember();
        return opened.now;
    }
    // Makes sure that the JSON gets this field. Otherwise a value that hasn't changed, such as 0, isn't written. The field must be a member
    // of a record that `Change` has returned.
    void Insist(const void* field);

    // Returns the JSON, in which fields can then be changed by their names. Afterwards call `Read` or `Change` again, as earlier references
    // are out of date.
    JsonValue& ByName(JsonValue& json);
    void Save();
    // Saves all changes and closes the records. Changes that are made later through old references to them are lost.
    void Close();

private:
    struct Opened {
        virtual ~Opened() = default;
        virtual void* Now() = 0;
        virtual void* Before() = 0; // the record as it was last saved; null if it is only read
        virtual void Remember() = 0;
        virtual void Close() = 0;
        // Writes what has changed since the last save into `json`. Returns whether anything has.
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
    // `PartsOf` lists the fields that contain a Ptr. A copied record shares the objects in them with the original, until `Detach` gives it
    // its own.
    static List<Field> PartsOf(const Type& type);
    static void Detach(const Type& type, void* copy);

    std::vector<std::unique_ptr<Opened>> records;
};

}
