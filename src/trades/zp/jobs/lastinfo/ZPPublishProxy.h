#pragma once

#include <optional>

#include "zp/jobs/JobRecords.h"

namespace velmora {

// Stores the draft of a job. The draft is in the same database table as the drafts of posts, with a type of its own.
namespace ZPPublishProxy {

std::optional<ZPPublishJobVO> selecteData(const QString& uid);
// Replaces the stored draft. Returns false if that fails.
[[nodiscard]] bool insertData(const ZPPublishJobVO& job, const QString& uid);
void deleteAllData(const QString& uid);

}  // namespace ZPPublishProxy

}  // namespace velmora
