#pragma once

namespace Com::Velquor {

namespace Pelmont {}

namespace Corvane {

// The classes of the data that client and backend exchange.
namespace Backend {}

using namespace Pelmont;
using namespace Backend;

}

}
