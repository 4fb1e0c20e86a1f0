#pragma once

namespace Com::Velquor {

namespace Pelmont {}

namespace Corvane {

// The records that travel between client and backend.
namespace Backend {}

using namespace Pelmont;
using namespace Backend;

}

}
