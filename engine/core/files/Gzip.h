#pragma once
#include <string>
#include <string_view>

namespace Com::Velquor::Gzip {

// Levels go from 1 (fastest) to 9 (smallest). The same bytes always give the same result.
std::string Compress(std::string_view bytes, int level = 6);
// Throws std::runtime_error when the input is corrupt, cut short or unpacks to more than `limit` bytes.
std::string Decompress(std::string_view bytes, std::size_t limit = std::size_t{1} << 30);
bool HasSignature(std::string_view bytes);

}
