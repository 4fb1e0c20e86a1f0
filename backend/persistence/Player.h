#pragma once
#include "backend/Registered.h"
#include "engine/core/Json.h"
#include "engine/core/TypeName.h"
#include <map>
#include <memory>
#include <vector>

namespace Com::Velquor::Server {

// A class whose records are stored as players' documents. A StartCheck makes sure that no two have the same name.
struct DocumentClass : Registered<DocumentClass> {
    explicit DocumentClass(const std::type_info& type) : name(TypeName(type)) {}
    const std::string name; // the name of the class without its namespace, under which its documents are stored
};

// What the backend keeps of one player: a record per feature, named after its class.
class Player {
public:
    Player(std::string id, std::int64_t secret) : id(std::move(id)), secret(secret) {}

    const std::string& Id() const { return id; }
    std::int64_t Secret() const { return secret; }

    // The player's document of class T, created when it is first needed. Change it in place: it is stored before the batch is answered, and
    // restored if the method throws. `key` tells several documents of one class apart, such as a machine's name. Don't keep the pointer
    // beyond the call.
    template <class T> Ptr<T> Get(std::string_view key = {}) {
        Document& document = Touch(NameOf<T>(key));
        auto* typed = dynamic_cast<Typed<T>*>(document.record.get());
        if (!typed) {
            document.record = std::make_unique<Typed<T>>(document.text.empty() ? Create<T>() : FromJson<T>(document.text));
            typed = static_cast<Typed<T>*>(document.record.get());
        }
        return typed->value;
    }
    // Like `Get`, but only for reading, and cheaper: a document from `Get` is written as JSON afterwards, changed or not.
    template <class T> const T& Peek(std::string_view key = {}) {
        const auto found = key.empty() ? documents.find(classOf<T>.name) : documents.find(NameOf<T>(key));
        const auto* typed = found == documents.end() ? nullptr : dynamic_cast<const Typed<T>*>(found->second.record.get());
        return typed ? *typed->value : *Get<T>(key);
    }
    template <class T> bool Has(std::string_view key = {}) const { return HasDocument(NameOf<T>(key)); }
    template <class T> std::vector<std::string> Keys() const { return KeysAfter(classOf<T>.name + ":"); }
    template <class T> void Remove(std::string_view key = {}) { SetText(NameOf<T>(key), {}); }

    // The documents as JSON texts by name. Setting the empty text removes one.
    std::map<std::string, std::string> Texts() const;
    void SetText(const std::string& name, std::string json);

private:
    friend class PlayerStore;

    struct Record {
        virtual ~Record() = default;
        virtual std::string Write() const = 0;
    };
    template <class T> struct Typed : Record {
        explicit Typed(Ptr<T> value) : value(std::move(value)) {}
        std::string Write() const override { return ToJson(*value); }
        Ptr<T> value;
    };
    struct Document {
        // The document as JSON: as it is in the database, as it was at the last `Accept`, and as it is now. If there is a `record`, that is
        // newer than `text`.
        std::string stored, accepted, text;
        std::unique_ptr<Record> record;
        bool isTouched = false;
    };
    using NamedDocument = std::pair<const std::string, Document>;

    template <class T> static inline const DocumentClass classOf{typeid(T)};
    template <class T> static std::string NameOf(std::string_view key) {
        const std::string& name = classOf<T>.name;
        return key.empty() ? name : name + ":" + std::string(key);
    }
    Document& Touch(const std::string& name);
    bool HasDocument(const std::string& name) const;
    std::vector<std::string> KeysAfter(const std::string& prefix) const;

    std::string id;
    std::int64_t secret;
    bool isStored = false;
    std::map<std::string, Document> documents;
    std::vector<NamedDocument*> touched; // the documents that were used since the last Accept or Undo
    std::vector<NamedDocument*> news;    // the documents that were changed and accepted since the last Commit, some perhaps twice
};

}
