#pragma once

#include "zp/jobs/JobRecords.h"

namespace velmora {

// Functions that check the form for a shop's details. They return the complaint to show; empty if the value is valid.
namespace ShopChecks {
QString ofName(const QString& name);
QString ofPhone(const QString& phone);
QString ofPlace(const ZPWorkAreaVo& place);
}  // namespace ShopChecks

}  // namespace velmora
