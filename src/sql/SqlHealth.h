#pragma once

#include "mvc/Event.h"

// What the databases tell beside their data.
namespace velmora::SqlHealth {

// A damaged file was replaced by one with all that could still be read. The text is where the damaged one is kept.
inline constexpr Event<QString> RESCUED{"database_rescued"};

// Whether the last statement that failed, in either database, found no room on the disk.
bool isDiskFull();

}  // namespace velmora::SqlHealth
