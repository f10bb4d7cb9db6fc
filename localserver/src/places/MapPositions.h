#pragma once

#include "localserver/calls/Terms.h"

namespace localserver {

// Accept a latitude or longitude only in the map's coordinates. A device measures positions in other coordinates, which
// clients must convert first.
Judge mapLatitude();
Judge mapLongitude();

}  // namespace localserver
