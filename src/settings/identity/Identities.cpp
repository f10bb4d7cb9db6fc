#include "settings/identity/Identities.h"

#include "events/Reports.h"
#include "events/SessionEvents.h"
#include "sql/proxy/UserinfoProxy.h"
#include "ui/alerts/Hints.h"
#include "utils/ReportLog.h"

namespace velmora {

QString identityText(int identity) {
  const auto found = UserinfoProxy::getInstance().getIndustryData()->find(
      [identity](const BaseIdentityChooseVO& one) { return one.id == identity; });
  return found ? found->displayText : QString();
}

IdentityModel::IdentityModel() {
  serve(IdentityEvent::GET_IDENTITY, [this] { return userInfo->industryId.value(); });
}

void IdentityModel::switchTo(int identity) {
  ReportLog::report(ReportLogData::CHOOSEVIEW_SHENGFEN_CONFIRM_CLICK);
  // Stop if the new trade is not stored: the login reads the stored one, and would use the old trade again.
  if (!UserinfoProxy::getInstance().updateChooseIndustry(userInfo->account, identity))
    return showWarning("保存失败，请重试");
  UserinfoProxy::getInstance().resetIndustryData();
  userInfo->industryId = identity;
  broadcast(IMEvent::CHANGE_INDUSTRY_AND_LOGIN);
}

}  // namespace velmora
