#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <sys/types.h>

namespace Com::Velquor::Cook {

// The program `painter` at work. It draws one SVG after another, since its start takes as long as a small sprite.
class Painter {
public:
    // The PNG, drawn by a painter that is free or by a new one; from any thread. Throws an ArtError.
    static std::string Draw(std::string_view svg, int width, int height, int detail);

    Painter();
    Painter(const Painter&) = delete;
    Painter& operator=(const Painter&) = delete;
    ~Painter();

private:
    std::string Answer(std::string_view order);
    void Receive(char* to, std::size_t size) const;

    int line = -1; // to its standard input and output
    pid_t process = 0;
};

}
