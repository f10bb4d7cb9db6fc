#pragma once

#include "zp/jobs/JobRecords.h"

namespace velmora {

// The place of a company or a shop, as their forms judge it.
namespace CompanyPlace {

struct Complaints {
  const char *noAddress, *wrongLength, *noBusinessArea;
};

// Empty when the place will do.
QString complaintAbout(const ZPWorkAreaVo& place, const Complaints& complaints);
bool isLineOf(const QString& text, int fewestCharacters, int mostCharacters);

}  // namespace CompanyPlace

}  // namespace velmora
