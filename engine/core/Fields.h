#pragma once
#include "engine/core/Dictionary.h"
#include "engine/core/Each.h"
#include "engine/core/Enum.h"
#include "engine/core/JsonValue.h"

#include <cstddef>
#include <optional>

namespace Com::Velquor {

struct Type;

struct Field {
    std::string_view key;
    std::uint32_t offset = 0;
    const Type* type = nullptr;

    void* In(void* record) const { return static_cast<char*>(record) + offset; }
    const void* In(const void* record) const { return static_cast<const char*>(record) + offset; }
};

// The members that a class and its base classes list in their FIELDS lines.
struct Fields {
    // `own` is an array that ends with an empty Field.
    Fields(const char* className, const Fields* base, std::ptrdiff_t baseOffset, const Field* own);
    const Field* Find(std::string_view key) const;
    // The byte offset at which the part of the base class `ancestor` begins in an object of this class.
    std::ptrdiff_t OffsetOf(const Fields& ancestor) const;

    const char* className;
    const Fields* base;
    std::ptrdiff_t baseOffset;
    // The fields of the base classes, then the class's own. All offsets count from the start of this class.
    List<Field> all;
};

enum class FieldKind : std::uint8_t { Bool, Int, Unsigned, Float, Text, Enum, Record, Custom, Optional, Ptr, Ref, List, Dictionary };

// All that reading JSON, copying scene templates and writing reports need to know about the type of a value. They use this table instead of
// C++ templates, so their own code is compiled only once.
struct Type {
    FieldKind kind;
    std::uint32_t size;
    // The members below are null for all kinds of type but those that their comments name.
    const Type* element = nullptr;                                    // only for Optional, Ptr, List, Dictionary
    const std::type_info* info = nullptr;                             // only for Record, Ref (the class that it points to)
    const Fields& (*fields)() = nullptr;                              // only for Record
    const EnumNames& (*names)() = nullptr;                            // only for Enum, if it has names
    int (*count)(const void* self) = nullptr;                         // only for Optional, Ptr, Ref, List, Dictionary
    void* (*at)(const void* self, int index) = nullptr;               // only for Optional, Ptr, Ref (gives an Object*), List, Dictionary
    std::string (*keyAt)(const void* self, int index) = nullptr;      // only for Dictionary (gives a key), Ptr to an asset (gives its id)
    void* (*add)(void* self, std::string_view key) = nullptr;         // only for Optional, List, Dictionary
    void (*clear)(void* self) = nullptr;                              // only for Optional, List, Dictionary
    void (*copy)(void* to, const void* from) = nullptr;               // only for Custom, Ptr, Ref
    void* (*make)(Keeper& keeper) = nullptr;                          // only for Record, Custom
    void (*set)(void* self, void* object, Keeper keeper) = nullptr;   // only for Ptr
    void (*load)(void* self, std::string_view id) = nullptr;          // only for Ptr to an asset
    const Type* (*actual)(const void* self, void*& object) = nullptr; // only for Ptr to a record that may be a subclass
    bool (*bind)(void* self, Object* object) = nullptr;               // only for Ref
    void (*read)(void* self, const JsonValue& json) = nullptr;        // only for Custom
    JsonValue (*write)(const void* self) = nullptr;                   // only for Custom

    // The type of a polymorphic class with FIELDS, or null if this program never uses the class's fields.
    static const Type* Find(const std::type_info& info);
    static bool Register(const std::type_info& info, const Type& type);
};

// Copies field by field. What a Ptr points to isn't copied, but shared.
void CopyValue(const Type& type, void* to, const void* from);

// A type that defines its own JSON form, such as Color.
template <class T>
concept HasJsonForm = requires(T value, const JsonValue& json) {
    value.ReadJson(json);
    value.ToJsonValue();
};
// A type of asset that a template names by its id, such as a sprite.
template <class T>
concept IsAsset = requires(std::string_view id) { T::Load(id); };
template <class T>
concept HasFields = requires { typename T::FieldsOwner; };

template <class T> struct TypeFor;
template <class T> constexpr const Type& TypeOf() { return TypeFor<std::remove_const_t<T>>::type; }

namespace FieldOps {

template <class T> T& As(const void* self) { return *static_cast<T*>(const_cast<void*>(self)); }
template <class T> void Copy(void* to, const void* from) { As<T>(to) = As<T>(from); }
template <class T> void Clear(void* self) { As<T>(self) = T(); }
template <class T> int CountItems(const void* self) { return As<T>(self).Count(); }
template <class T> int CountOne(const void* self) { return bool(As<T>(self)); }
template <class T> void* Make(Keeper& keeper) {
    if constexpr (std::is_default_constructible_v<T>) {
        const Ptr<T> made = Create<T>();
        keeper = made.GetKeeper();
        return made.Get();
    } else {
        return nullptr;
    }
}
std::int64_t WholeKey(std::string_view key, const Type& type);

// The JSON key of a member: its name without the underscore at the end that some members need to differ from a function.
constexpr std::string_view KeyOf(std::string_view member) { return member.substr(0, member.size() - member.ends_with('_')); }

template <class Class, class Base> const Fields& NewFields(const char* className, const Field* own) {
    if constexpr (std::is_void_v<Base>) {
        return *new Fields(className, nullptr, 0, own);
    } else {
        alignas(Class) static char place[1];
        const auto* base = reinterpret_cast<char*>(static_cast<Base*>(reinterpret_cast<Class*>(place)));
        return *new Fields(className, &Base::template FieldsOf<>(), base - place, own);
    }
}

}

template <class T> struct TypeFor {
    static_assert(std::is_same_v<typename T::FieldsOwner, T>, "the class needs a FIELDS line of its own");
    static const bool isRegistered;
    static const Fields& GetFields() {
        (void)isRegistered;
        return T::template FieldsOf<>();
    }
    static constexpr Type type{
        .kind = FieldKind::Record, .size = sizeof(T), .info = &typeid(T), .fields = GetFields, .make = FieldOps::Make<T>};
};
template <class T> const bool TypeFor<T>::isRegistered = std::is_polymorphic_v<T> && Type::Register(typeid(T), type);

template <HasJsonForm T> struct TypeFor<T> {
    static void Read(void* self, const JsonValue& json) { FieldOps::As<T>(self).ReadJson(json); }
    static JsonValue Write(const void* self) { return FieldOps::As<T>(self).ToJsonValue(); }
    static void Copy(void* to, const void* from) {
        if constexpr (std::is_copy_assignable_v<T>) FieldOps::Copy<T>(to, from);
    }
    static constexpr Type type{
        .kind = FieldKind::Custom, .size = sizeof(T), .copy = Copy, .make = FieldOps::Make<T>, .read = Read, .write = Write};
};

template <> struct TypeFor<JsonValue> {
    static const Type type;
};

template <class T> requires std::is_enum_v<T> struct TypeFor<T> {
    static constexpr auto Names() -> const EnumNames& (*)() {
        if constexpr (NamedEnum<T>) return []() -> const EnumNames& { return NamesOf(T()); };
        else return nullptr;
    }
    static constexpr Type type{.kind = FieldKind::Enum, .size = sizeof(T), .names = Names()};
};

template <class T> requires std::is_arithmetic_v<T> struct TypeFor<T> {
    static constexpr Type type{std::is_same_v<T, bool>       ? FieldKind::Bool
                               : std::is_floating_point_v<T> ? FieldKind::Float
                               : std::is_signed_v<T>         ? FieldKind::Int
                                                             : FieldKind::Unsigned,
                               sizeof(T)};
};

template <> struct TypeFor<std::string> {
    static constexpr Type type{FieldKind::Text, sizeof(std::string)};
};

template <class T> struct TypeFor<std::optional<T>> {
    using Self = std::optional<T>;
    static void* At(const void* self, int) { return &*FieldOps::As<Self>(self); }
    static void* Add(void* self, std::string_view) { return &FieldOps::As<Self>(self).emplace(); }
    static constexpr Type type{.kind = FieldKind::Optional,
                               .size = sizeof(Self),
                               .element = &TypeFor<T>::type,
                               .count = FieldOps::CountOne<Self>,
                               .at = At,
                               .add = Add,
                               .clear = FieldOps::Clear<Self>};
};

template <class T> struct TypeFor<List<T>> {
    using Self = List<T>;
    static void* At(const void* self, int index) { return FieldOps::As<Self>(self).data() + index; }
    static void* Add(void* self, std::string_view) { return &FieldOps::As<Self>(self).Add(); }
    static void Clear(void* self) { FieldOps::As<Self>(self).Clear(); }
    static constexpr Type type{.kind = FieldKind::List,
                               .size = sizeof(Self),
                               .element = &TypeFor<T>::type,
                               .count = FieldOps::CountItems<Self>,
                               .at = At,
                               .add = Add,
                               .clear = Clear};
};

// The type of a dictionary. In JSON it is an object whose keys are texts, whole numbers or enums.
template <class K, class V> struct TypeFor<Dictionary<K, V>> {
    using Self = Dictionary<K, V>;
    static constexpr bool hasTextKeys = std::is_same_v<K, std::string>;
    static void* At(const void* self, int index) { return &FieldOps::As<Self>(self).begin()[index].value; }
    static std::string KeyAt(const void* self, int index) {
        const K& key = FieldOps::As<Self>(self).Entries()[index].key;
        if constexpr (hasTextKeys) return key;
        else return std::to_string(std::int64_t(key));
    }
    static void* Add(void* self, std::string_view key) {
        if constexpr (hasTextKeys) return &FieldOps::As<Self>(self).Ensure(key);
        else return &FieldOps::As<Self>(self).Ensure(K(FieldOps::WholeKey(key, TypeOf<K>())));
    }
    static constexpr Type type{.kind = FieldKind::Dictionary,
                               .size = sizeof(Self),
                               .element = &TypeFor<V>::type,
                               .count = FieldOps::CountItems<Self>,
                               .at = At,
                               .keyAt = KeyAt,
                               .add = Add,
                               .clear = FieldOps::Clear<Self>};
};

template <class T> struct TypeFor<Ptr<T>> {
    using Self = Ptr<T>;
    using Plain = std::remove_const_t<T>;
    static_assert(sizeof(T) > 0, "include the class of this field where the fields are used");
    static void* At(const void* self, int) { return const_cast<Plain*>(FieldOps::As<Self>(self).Get()); }
    static void Set(void* self, void* object, Keeper keeper) {
        FieldOps::As<Self>(self) = Self(static_cast<T*>(object), std::move(keeper));
    }
    static constexpr Type Describe() {
        Type type{.kind = FieldKind::Ptr,
                  .size = sizeof(Self),
                  .count = FieldOps::CountOne<Self>,
                  .at = At,
                  .copy = FieldOps::Copy<Self>,
                  .set = Set};
        if constexpr (!IsAsset<Plain> || HasFields<Plain> || HasJsonForm<Plain>) type.element = &TypeFor<Plain>::type;
        if constexpr (IsAsset<Plain>) type.load = [](void* self, std::string_view id) { FieldOps::As<Self>(self) = T::Load(id); };
        if constexpr (IsAsset<Plain> && requires(Plain asset) { std::string(asset.Id()); })
            type.keyAt = [](const void* self, int) { return std::string(FieldOps::As<Self>(self)->Id()); };
        if constexpr (std::is_polymorphic_v<Plain> && HasFields<Plain>)
            type.actual = [](const void* self, void*& object) {
                Plain* record = static_cast<Plain*>(At(self, 0));
                object = dynamic_cast<void*>(record);
                return Type::Find(typeid(*record));
            };
        return type;
    }
    static constexpr Type type = Describe();
};

template <class T> struct TypeFor<Ref<T>> {
    using Self = Ref<T>;
    static void* At(const void* self, int) { return const_cast<Object*>(&ObjectOf(*FieldOps::As<Self>(self))); }
    static bool Bind(void* self, Object* object) {
        T* found = dynamic_cast<T*>(object);
        FieldOps::As<Self>(self) = found ? Self(found, object->GetWatch()) : Self();
        return found;
    }
    static constexpr Type type{.kind = FieldKind::Ref,
                               .size = sizeof(Self),
                               .info = &typeid(T),
                               .count = FieldOps::CountOne<Self>,
                               .at = At,
                               .copy = FieldOps::Copy<Self>,
                               .bind = Bind};
};

}

// FIELDS(Class, Base, a, b, c) is the last line of a record or component and lists its members for JSON, templates and reports. Base is
// void if the class has none. The line also declares the alias `Base`. A file that only includes the class doesn't compile the list, so it
// needn't include the headers of the listed types.
#define FIELDS(Class, BaseClass, ...)                                                                                                      \
public:                                                                                                                                    \
    template <class FieldsSelf = Class> static const ::Com::Velquor::Fields& FieldsOf() {                                                  \
        static constexpr ::Com::Velquor::Field ownFields[] = {__VA_OPT__(EACH(FIELDS_ONE, __VA_ARGS__)){}};                                \
        static const auto& allFields = ::Com::Velquor::FieldOps::NewFields<FieldsSelf, BaseClass>(#Class, ownFields);                      \
        return allFields;                                                                                                                  \
    }                                                                                                                                      \
    using FieldsOwner = Class;                                                                                                             \
                                                                                                                                           \
private:                                                                                                                                   \
    using Base = BaseClass;

#define FIELDS_ONE(member)                                                                                                                 \
    {::Com::Velquor::FieldOps::KeyOf(#member), offsetof(FieldsSelf, member), &::Com::Velquor::TypeFor<decltype(FieldsSelf::member)>::type},
