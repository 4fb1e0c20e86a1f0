#pragma once
#include "engine/core/Dictionary.h"
#include "engine/core/JsonValue.h"

namespace Com::Velquor {

// The members of a JSON object, each as unread text, for callers that need only a few of them. The texts are parts of `json`, which must
// outlive them.
Dictionary<std::string, std::string_view> SplitJson(std::string_view json);

// Reads JSON text value by value: into a JsonValue, or straight into the fields of a record.
class JsonScanner {
public:
    // A bool, number or text. The text is valid until the next read.
    struct Scalar {
        JsonKind kind = JsonKind::Null;
        std::int64_t whole = 0;
        double real = 0;
        std::string_view text;
    };

    // If a file name is given, the text may have comments and trailing commas, as the project's own files do.
    explicit JsonScanner(std::string_view text, std::string_view fileName = {});

    // The kind of the next value. It is Real for every number, even a whole one.
    JsonKind Peek();
    Scalar ReadScalar();
    JsonValue ReadValue();
    void Skip();
    // Skips one value and returns its text.
    std::string_view ReadRaw();
    void ExpectEnd();
    [[noreturn]] void Fail(const std::string& problem) const;

    // Both functions call `read` for each value, and `read` must read or skip that value. `ForEachMember` also passes the key, which is
    // valid only until the value is read.
    template <class F> void ForEachItem(F read) {
        for (bool more = Open(']'); more; more = Next(']')) read();
    }
    template <class F> void ForEachMember(F read) {
        for (bool more = Open('}'); more; more = Next('}')) read(ReadKey());
    }

private:
    static constexpr int MaxDepth = 96;

    char Current();
    bool SkipComment();
    bool Open(char closer);
    bool Next(char closer);
    bool Close(char closer);
    void ExpectWord(std::string_view word);
    std::string_view ReadKey();
    std::string_view ReadText();
    void ReadEscape();
    char32_t ReadHex();
    Scalar ReadNumber();

    const char* at;
    const char* end;
    const char* file = nullptr;
    int line = 1;
    int depth = 0;
    std::string unescaped;
};

// Builds JSON text, compact or indented.
class JsonPrinter {
public:
    explicit JsonPrinter(bool isIndented) : isIndented(isIndented) { out.reserve(UsualLength); }

    // `count` isn't used here. It is there because templates call this class and DocumentPrinter, which needs it, in the same way.
    void Open(char bracket, int count = 0);
    void Close(char bracket);
    // Call `Item` before each value in an array, and `Key` before each value in an object.
    void Item();
    void Key(std::string_view key);

    void Null() { out += "null"; }
    void Bool(bool isTrue) { out += isTrue ? "true" : "false"; }
    void Text(std::string_view text);
    void Number(std::int64_t number);
    void Number(double number);
    void Number(float number);
    void Value(const JsonValue& value);

    std::string Take() { return std::move(out); }

private:
    static constexpr int UsualLength = 500;

    template <class N> void Digits(N number);
    void NewLine();

    std::string out;
    bool isIndented;
    bool isFirst = true;
    int depth = 0;
};

}
