#include "tools/cook/art/Formula.h"

#include <cctype>
#include <charconv>
#include <cmath>
#include <numbers>

namespace Com::Velquor::Cook {

using Kind = ArtValue::Kind;

double ArtValue::AsNumber() const {
    if (kind != Kind::Number) throw ArtError("\"" + AsText() + "\" is not a number");
    return number;
}

std::string ArtValue::AsText() const {
    if (kind == Kind::Text) return text;
    if (kind == Kind::Number) {
        if (!std::isfinite(number)) throw ArtError("a formula has no finite value");
        char digits[32];
        return {digits, std::to_chars(digits, std::end(digits), std::round(number * 1000) / 1000 + 0.0).ptr};
    }
    std::string joined;
    for (const ArtValue& item : items) joined += (joined.empty() ? "" : " ") + item.AsText();
    return joined;
}

bool ArtValue::IsTrue() const { return number != 0 || !text.empty() || !items.empty(); }

const ArtValue& ArtValue::At(double index) const {
    if (!(index >= 0 && index < double(items.size()))) throw ArtError("\"" + AsText() + "\" has no item " + ArtValue(index).AsText());
    return items[std::size_t(index)];
}

const ArtValue* ArtValue::Find(std::string_view name) const {
    for (std::size_t i = names.size(); i-- > 0;)
        if (names[i] == name) return &items[i];
    return nullptr;
}

void ArtValue::Add(std::string name, ArtValue value) {
    names.push_back(std::move(name));
    items.push_back(std::move(value));
}

namespace {

// Computes a formula while it reads it. So in `a ? b : c` both b and c are computed.
class FormulaReader {
public:
    FormulaReader(std::string_view formula, const FormulaScope& scope) : whole(formula), rest(formula), scope(scope) {}

    ArtValue Read() {
        ArtValue value = Choice();
        SkipSpaces();
        if (!rest.empty()) Fail();
        return value;
    }

private:
    ArtValue Choice() {
        ArtValue condition = Comparison();
        if (!Take("?")) return condition;
        ArtValue yes = Choice();
        Expect(":");
        ArtValue no = Choice();
        return condition.IsTrue() ? yes : no;
    }

    ArtValue Comparison() {
        ArtValue left = Sum();
        if (Take("==")) return double(left.AsText() == Sum().AsText());
        if (Take(">")) return double(left.AsNumber() > Sum().AsNumber());
        return left;
    }

    ArtValue Sum() {
        for (ArtValue value = Product();;) {
            if (Take("+")) value = value.AsNumber() + Product().AsNumber();
            else if (Take("-")) value = value.AsNumber() - Product().AsNumber();
            else return value;
        }
    }

    ArtValue Product() {
        for (ArtValue value = Factor();;) {
            if (Take("*")) value = value.AsNumber() * Factor().AsNumber();
            else if (Take("/")) value = value.AsNumber() / Factor().AsNumber();
            else if (Take("%")) value = std::fmod(value.AsNumber(), Factor().AsNumber());
            else return value;
        }
    }

    ArtValue Factor() {
        if (Take("-")) return -Factor().AsNumber();
        if (Take("!")) return double(!Factor().IsTrue());
        ArtValue made;
        for (const ArtValue* value = &Atom(made);;) {
            if (Take(".")) {
                value = &Member(*value, Word());
            } else if (Take("[")) {
                value = &value->At(Choice().AsNumber());
                Expect("]");
            } else {
                return value == &made ? std::move(made) : *value;
            }
        }
    }

    // Returns a member of `owner`, which is a record or the name of one. If a sprite says "color": "Green", `color.top` is the member `top`
    // of the record `Green`.
    const ArtValue& Member(const ArtValue& owner, std::string_view name) {
        const ArtValue* member = (owner.kind == Kind::Text ? scope.lookUp(owner.text) : owner).Find(name);
        if (!member) throw ArtError("\"" + owner.AsText() + "\" has no \"" + std::string(name) + "\"");
        return *member;
    }

    // Reads one value of a formula. If it is a name, returns the value of that name without copying it. Anything else, such as a number, is
    // stored in `made`, which is then returned.
    const ArtValue& Atom(ArtValue& made) {
        if (Take("(")) {
            made = Choice();
            Expect(")");
            return made;
        }
        if (Take("[")) return made = ArtValue(Items("]"));
        if (Take("#")) return made = "#" + std::string(Word());
        if (Take("'")) {
            std::string text(rest.substr(0, rest.find('\'')));
            rest.remove_prefix(text.size());
            Expect("'");
            return made = text;
        }
        if (!rest.empty() && !std::isalpha(static_cast<unsigned char>(rest[0]))) {
            double number = 0;
            auto [end, error] = std::from_chars(rest.data(), rest.data() + rest.size(), number);
            if (error != std::errc()) Fail();
            rest.remove_prefix(std::size_t(end - rest.data()));
            return made = number;
        }
        std::string_view name = Word();
        return Take("(") ? made = Call(name, Items(")")) : scope.lookUp(name);
    }

    ArtValue Call(std::string_view name, const std::vector<ArtValue>& arguments) {
        constexpr double degree = std::numbers::pi / 180;
        if (arguments.size() == 1) {
            const ArtValue& a = arguments[0];
            if (name == "sin") return std::sin(a.AsNumber() * degree);
            if (name == "cos") return std::cos(a.AsNumber() * degree);
            if (name == "floor") return std::floor(a.AsNumber());
            if (name == "count") return double(a.items.size());
        } else if (arguments.size() == 2) {
            const ArtValue &a = arguments[0], &b = arguments[1];
            if (name == "min") return std::min(a.AsNumber(), b.AsNumber());
            if (name == "max") return std::max(a.AsNumber(), b.AsNumber());
            if (name == "pow") return std::pow(a.AsNumber(), b.AsNumber());
        }
        return scope.call(name, arguments);
    }

    std::vector<ArtValue> Items(std::string_view closing) {
        std::vector<ArtValue> items;
        if (Take(closing)) return items;
        do items.push_back(Choice());
        while (Take(","));
        Expect(closing);
        return items;
    }

    std::string_view Word() {
        std::size_t length = 0;
        while (length < rest.size() && std::isalnum(static_cast<unsigned char>(rest[length]))) ++length;
        if (length == 0) Fail();
        std::string_view word = rest.substr(0, length);
        rest.remove_prefix(length);
        return word;
    }

    void SkipSpaces() {
        while (!rest.empty() && rest[0] == ' ') rest.remove_prefix(1);
    }

    bool Take(std::string_view sign) {
        SkipSpaces();
        if (rest.empty() || rest[0] != sign[0] || !rest.starts_with(sign)) return false;
        rest.remove_prefix(sign.size());
        return true;
    }

    void Expect(std::string_view sign) {
        if (!Take(sign)) Fail();
    }

    [[noreturn]] void Fail() const { throw ArtError("cannot read {" + std::string(whole) + "} at \"" + std::string(rest) + "\""); }

    std::string_view whole, rest;
    const FormulaScope& scope;
};

}

ArtValue FillIn(std::string_view attribute, const FormulaScope& scope) {
    double number = 0;
    auto [end, error] = std::from_chars(attribute.data(), attribute.data() + attribute.size(), number);
    if (error == std::errc() && end == attribute.data() + attribute.size()) return number;

    std::string text;
    for (std::size_t from = 0;;) {
        std::size_t open = attribute.find('{', from);
        text += attribute.substr(from, open - from);
        if (open == attribute.npos) return text;
        std::size_t close = attribute.find('}', open);
        if (close == attribute.npos) throw ArtError("a brace stays open in \"" + std::string(attribute) + "\"");
        ArtValue value = FormulaReader(attribute.substr(open + 1, close - open - 1), scope).Read();
        if (open == 0 && close + 1 == attribute.size()) return value;
        text += value.AsText();
        from = close + 1;
    }
}

}
