#pragma once

#include "zp/jobs/JobRecords.h"

namespace velmora {

// Functions that check the input in two forms: that for a company and that for a shop.
namespace CompanyPlace {

struct Complaints {
  const char *noAddress, *wrongLength, *noBusinessArea;
};

// Returns the complaint to show to the recruiter; empty if the place is valid.
QString complaintAbout(const ZPWorkAreaVo& place, const Complaints& complaints);
bool isLineOf(const QString& text, int fewestCharacters, int mostCharacters);

}  // namespace CompanyPlace

}  // namespace velmora
