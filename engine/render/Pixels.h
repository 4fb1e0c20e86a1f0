#pragma once
#include <cstddef>
#include <cstdint>
#include <cstdlib>
#include <memory>
#include <string_view>
#include <utility>

namespace Com::Velquor {

// The bytes of a picture: RGBA, rows from the top. A new picture isn't cleared, so write all of its bytes.
class Pixels {
public:
    // Decodes a picture. The result is empty if it is damaged or has another size. Any thread may call this.
    static Pixels Of(std::string_view pngOrJpeg, int width, int height);

    Pixels() = default;
    explicit Pixels(std::size_t size);
    Pixels(const Pixels& other);
    Pixels(Pixels&& other) noexcept { swap(other); }
    Pixels& operator=(Pixels other) noexcept { return swap(other), *this; }

    // Multiplies each colour by its alpha, as the graphics device needs it. `Divide` reverses that.
    void Multiply();
    void Divide();

    bool empty() const { return length == 0; }
    std::size_t size() const { return length; }
    std::uint8_t* data() { return bytes.get(); }
    std::uint8_t& operator[](std::size_t at) { return bytes[at]; }
    void swap(Pixels& other) noexcept { bytes.swap(other.bytes), std::swap(length, other.length); }

private:
    struct Free {
        void operator()(std::uint8_t* memory) const { std::free(memory); }
    };
    std::unique_ptr<std::uint8_t[], Free> bytes;
    std::size_t length = 0;
};

}
