#pragma once

#include "localserver/calls/Terms.h"

namespace localserver {

// Where the client is, as the map has it and not as the device measured it.
Judge mapLatitude();
Judge mapLongitude();

}  // namespace localserver
