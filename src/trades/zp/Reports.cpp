#include "zp/Reports.h"

#include "events/Reports.h"
#include "model/UserInfo.h"
#include "model/ZPUserInfo.h"
#include "mvc/Framework.h"
#include "utils/ReportLog.h"

namespace velmora {
namespace {

int kindOfRecruiter() {
  return Framework::getInstance().bean<ZPUserInfo>("zpUserInfo")->userType;
}

void reportAsRecruiter(const QString& key, const QStringList& names, const QStringList& values) {
  ReportLog::startReport(Framework::getInstance().bean<UserInfo>("userInfo")->selfUid, key, names, values);
}

}  // namespace

void ZPReport::plain(const QString& key) {
  reportAsRecruiter(key, {}, {});
}

void ZPReport::withKind(const QString& key, const QStringList& names, const QStringList& values) {
  reportAsRecruiter(ReportLogData::withType(key, kindOfRecruiter()), names, values);
}

void ZPReport::withKindField(const QString& key, const QStringList& names, const QStringList& values) {
  reportAsRecruiter(key, names + QStringList{ReportLogData::ZP_USER_TYPE},
                    values + QStringList{QString::number(kindOfRecruiter())});
}

void ZPReport::withVip(const QString& key) {
  reportAsRecruiter(key + (kindOfRecruiter() == ZPUserType::ZPUserVIP ? "_true" : "_false"), {}, {});
}

}  // namespace velmora
