#pragma once

#include "mvc/Event.h"

// Tells whether a damaged database was repaired, and whether the disk is full.
namespace velmora::SqlHealth {

// Sent when a damaged database was repaired, as far as its rows could still be read. The text is the path of the
// damaged file, which is kept.
inline constexpr Event<QString> RESCUED{"database_rescued"};

// Whether the last statement that failed, in either database, found no room on the disk.
bool isDiskFull();

}  // namespace velmora::SqlHealth
