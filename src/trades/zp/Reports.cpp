/*
 * Sends the recruiter's usage reports through ReportLog, adding the recruiter's type in one of
 * three ways.
 */
#include "zp/Reports.h"

#include "events/Reports.h"
#include "model/ZPUserInfo.h"
#include "mvc/Framework.h"
#include "utils/ReportLog.h"

namespace velmora {
namespace {

// Looks the type up again for each report, so a report carries the type that the bean holds at
// that moment.
int kindOfRecruiter() {
  return Framework::getInstance().bean<ZPUserInfo>("zpUserInfo")->userType;
}

}  // namespace

void ZPReport::withKind(const QString& key, const QStringList& names, const QStringList& values) {
  ReportLog::report(ReportLogData::withType(key, kindOfRecruiter()), names, values);
}

// Appends to both lists, so that names and values still match by position.
void ZPReport::withKindField(const QString& key, const QStringList& names, const QStringList& values) {
  ReportLog::report(key, names + QStringList{ReportLogData::ZP_USER_TYPE},
                    values + QStringList{QString::number(kindOfRecruiter())});
}

void ZPReport::withVip(const QString& key) {
  ReportLog::report(key + (kindOfRecruiter() == ZPUserType::ZPUserVIP ? "_true" : "_false"));
}

}  // namespace velmora
