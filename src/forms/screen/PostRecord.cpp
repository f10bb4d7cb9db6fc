#include "forms/screen/PostRecord.h"

#include "model/UserInfo.h"
#include "runtime/Clock.h"
#include "utils/ReportLog.h"

namespace velmora {

PublishData newPostRecord(int cateID, const QString& cateName, int cityID, bool isVip) {
  PublishData record;
  record.uid = UserInfo::getInstance().selfUid;
  record.type = cateID;
  record.msgId = record.uid + QString::number(cateID) +
                 QDateTime::fromMSecsSinceEpoch(Clock::instance().now()).toString("yyyyMMddHHmmss");
  record.cityId = cityID;
  record.isVIP = isVip;
  record.cateName = cateName;
  return record;
}

void reportOfPost(const PublishData& post, const char* key, std::optional<int> result) {
  QStringList names{"cid", "vip"}, values{QString::number(post.type), QString::number(post.isVIP)};
  if (result) {
    names += "result";
    values += QString::number(*result);
  }
  ReportLog::startReport(post.uid, key, names, values);
}

}  // namespace velmora
