#pragma once

#include "zp/jobs/JobRecords.h"

namespace velmora {

// What is wrong with an entry of the shop's details, in the words for the recruiter; empty when it will do.
namespace ShopChecks {
QString ofName(const QString& name);
QString ofPhone(const QString& phone);
QString ofPlace(const ZPWorkAreaVo& place);
}  // namespace ShopChecks

}  // namespace velmora
