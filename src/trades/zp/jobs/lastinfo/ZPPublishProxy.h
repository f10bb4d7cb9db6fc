#pragma once

#include <optional>

#include "zp/jobs/JobRecords.h"

namespace velmora {

// The jobs that a recruiter has begun and not published: one, but for those that are on their way. They stand among the
// drafts of his posts, under a type of their own, each with its infoid as a number.
namespace ZPPublishProxy {

// The one that was saved last and is none of these, or the one with that number.
std::optional<ZPPublishJobVO> selecteData(const QString& uid, const QString& infoid = {},
                                          const QList<ZPPublishJobVO>& others = {});
// Takes the place of its earlier version. A new one gets its number.
[[nodiscard]] bool insertData(ZPPublishJobVO& job, const QString& uid);
void deleteData(const QString& uid, const QString& infoid);

}  // namespace ZPPublishProxy

}  // namespace velmora
