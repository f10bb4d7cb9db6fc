#include "sql/proxy/GuideInfoProxy.h"

#include "sql/SQLConnect.h"

namespace velmora {

namespace {
// The key of the only row, on every platform.
constexpr char TYPE[] = "android";

struct GuideInfoRow {
  QString version;
  SQL_ROW("guideinfo", version)
};
}  // namespace

bool GuideInfoProxy::updateGuideInfo(const QString& version) {
  return publicTable().write("INSERT OR REPLACE INTO guideinfo(type, version) VALUES (?, ?)", QString(TYPE), version);
}

QString GuideInfoProxy::getGuidInfoVersion() {
  const auto row = publicTable().row<GuideInfoRow>("");
  return row && !row->version.isNull() ? row->version : QString("");
}

}  // namespace velmora
