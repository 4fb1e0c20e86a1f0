#pragma once

#include "tools/cook/Bytes.h"

#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <sys/types.h>
#include <vector>

namespace Com::Velquor::Cook {

// Draws pictures for the cook with the program `painter`. Each object is one running `painter`, which is used again, as starting it takes
// as long as drawing a small sprite. Any thread may call the static functions. They return PNGs, and throw an ArtError.
class Painter {
public:
    // Draws the SVG document. `pictures` has the pictures in it, by the names that the document uses.
    static std::string Draw(std::string_view svg, int width, int height, int detail, const std::map<std::string, Bytes>& pictures = {});
    // The picture blurred by fast movement up and down, by `reach` times its height.
    static std::string Smear(std::string_view picture, int width, int height, double reach);

    struct Piece {
        int x, y;
        std::string_view picture;
    };
    // Puts the pieces on one picture. Repeats the edge pixels of each piece `bleed` times around it, so that they never blend with those of
    // its neighbours.
    static std::string PutTogether(int width, int height, int bleed, const std::vector<Piece>& pieces);

    Painter();
    Painter(const Painter&) = delete;
    Painter& operator=(const Painter&) = delete;
    ~Painter();

private:
    static std::string Order(const std::vector<std::string_view>& order);
    void Send(std::string_view part) const;
    void Receive(void* to, std::size_t size) const;
    std::uint32_t ReceiveNumber() const;
    std::string ReceiveText() const;

    int line = -1; // the socket that serves the `painter` program as standard input and output
    pid_t process = 0;
};

}
