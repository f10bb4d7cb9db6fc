/*
 * Fills the function slots that lower modules declare, so that they can use the login cookie, the
 * user's data and the database without including those modules. The slots fetch their values at
 * each call, so a later change of the cookie or the user is seen.
 */
#include "app/ModuleWiring.h"

#include "model/UserInfo.h"
#include "platform/DeviceHint.h"
#include "services/passport/PPUManager.h"
#include "sql/SQLConnect.h"
#include "sql/proxy/CustomKeyValueProxy.h"
#include "sql/proxy/HeadImageProxy.h"
#include "ui/alerts/AlertView.h"
#include "ui/alerts/Hints.h"
#include "ui/widgets/ListButtons.h"
#include "utils/RandomImage.h"
#include "utils/ReportLog.h"
#include "utils/URLLoaderAutoOperatePPU.h"

namespace velmora {

Subscription wireModules() {
  URLLoaderAutoOperatePPU::readPPU = [] { return PPUManager::getinstance().ppuValue(); };
  URLLoaderAutoOperatePPU::storePPU = [](const QString& ppu) { PPUManager::getinstance().replaceCookie(ppu); };
  ReportLog::industryId = [] { return UserInfo::getInstance().industryId.value(); };
  RandomImage::newestChoices = [](int count) {
    std::vector<RandomImage::Choice> choices;
    for (const HeadImageRow& row : HeadImageProxy::getInstance().select_headImageByLen(count))
      choices.push_back({row.uid, row.urlIndex, row.matrixIndex});
    return choices;
  };
  RandomImage::store = [](const std::vector<RandomImage::Choice>& choices) {
    // The inserts run inside one call of together() on the user table. Its result ends here, as
    // the slot returns nothing.
    std::ignore = userTable().together([&] {
      for (const RandomImage::Choice& choice : choices)
        HeadImageProxy::getInstance().insert_HeadImage(choice.uid, choice.urlIndex, choice.matrixIndex);
    });
  };
  ListItemButton::storedValue = [](const QString& key) { return CustomKeyValueProxy::getInstance().select(key); };
  // Only this handler ends with the returned subscription; the functions assigned above stay set.
  // A kind other than TO_NOTE and DONE is shown as a warning.
  return DeviceHint::onHint([](const QString& text, DeviceHint::Kind kind) {
    if (kind == DeviceHint::TO_NOTE) return AlertView::say(text, "知道了");
    kind == DeviceHint::DONE ? showSuccess(text) : showWarning(text);
  });
}

}  // namespace velmora
