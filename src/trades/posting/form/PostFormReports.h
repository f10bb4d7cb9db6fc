#pragma once

#include "events/ReportLogData.h"
#include "model/PublishData.h"
#include "utils/ReportLog.h"

namespace velmora {

// A usage report that tells the post's category and whether it is a member's.
inline void reportOfPost(const PublishData& post, const char* key, std::optional<int> result = {}) {
  QStringList names{"cid", "vip"}, values{QString::number(post.type), QString::number(post.isVIP)};
  if (result) {
    names += "result";
    values += QString::number(*result);
  }
  ReportLog::startReport(post.uid, key, names, values);
}

}  // namespace velmora
