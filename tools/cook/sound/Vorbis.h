#pragma once

#include <string>
#include <vector>

namespace Com::Velquor::Cook {

// An Ogg Vorbis file of these samples, in which the channels take turns. The quality is 0 to 1.
std::string PackVorbis(const std::vector<float>& samples, int channels, float quality);

}
