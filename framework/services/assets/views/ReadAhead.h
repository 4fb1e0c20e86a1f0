#pragma once
#include <string>

namespace Com::Velquor::Pelmont {

// To be called in the frame before a large view is instantiated: reads its template and has its pictures decoded, which takes as long as
// filling and drawing it. False when that was done before, or when nobody sees the frames.
bool ReadAhead(const std::string& templateId);

}
