#pragma once

#include <optional>

#include "zp/jobs/JobRecords.h"

namespace velmora {

// The job that a recruiter has begun and not published. It stands among the drafts of his posts, under a type of its
// own.
namespace ZPPublishProxy {

std::optional<ZPPublishJobVO> selecteData(const QString& uid);
// Takes the place of the former one.
[[nodiscard]] bool insertData(const ZPPublishJobVO& job, const QString& uid);
void deleteAllData(const QString& uid);

}  // namespace ZPPublishProxy

}  // namespace velmora
