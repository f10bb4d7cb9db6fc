#include "zp/stream/ZPPhoneListenerModel.h"

#include "platform/PlatformManager.h"
#include "zp/Reports.h"
#include "zp/resumes/Resumes.h"

namespace velmora {
namespace {

constexpr int SHORTEST_NUMBER = 7;
constexpr char SERVICE_NUMBERS[] = "400";

}  // namespace

void ZPPhoneListenerModel::listen(bool on) {
  using This = ZPPhoneListenerModel;
  IPhoneListenerManager& phone = PlatformManager::instance().phoneListenerManager();
  const std::pair<const char*, Listener> handlers[] = {
      {PhoneListenerEvent::PHONE_HUNG_UP_EVENT, listener(this, &This::onHungUp)},
      {PhoneListenerEvent::SHOW_RESUME_INFO_VIEW, listener(this, &This::onCardTapped)},
      {PhoneListenerEvent::REMOVE_PHONE_LISTENER, listener(this, &This::onTurnedOff)}};
  for (const auto& [type, handler] : handlers)
    on ? phone.addEventListeners(type, handler) : phone.removeEventListeners(type, handler);
}

void ZPPhoneListenerModel::onHungUp(PhoneListenerEvent& event) {
  ZPReport::withKind(ZPReportLogData::PHONELISTENER_SUCESS_NUM);
  if (zpUserInfo->zpPhoneListenerSwitch != 1) return;
  if (event.number.size() < SHORTEST_NUMBER || event.number.startsWith(SERVICE_NUMBERS)) return;
  const QString imei = PlatformManager::instance().pushManager().imei();
  if (imei.isEmpty()) return;
  hire_
      .command(ZPInterfaceConfig::GET_RESUME_BY_PHONE,
               {{"uid", userInfo->selfUid}, {"phone", event.number}, {"imei", imei}})
      .read(std::identity(), [](const Outcome<Json>& card) {
        if (!card || !card->isObject()) return;
        PlatformManager::instance().phoneListenerManager().showResume(card->value().toObject());
        ZPReport::withKind(ZPReportLogData::PHONELISTENER_RESUME_POP);
      });
}

void ZPPhoneListenerModel::onCardTapped(PhoneListenerEvent& event) {
  if (event.resume.isEmpty()) return;
  const Json card(event.resume);
  const ZPResumePtr resume = parseResume(card);
  // This answer writes the key with a capital I, which parseResume() does not read.
  resume->ruserId = card["ruserId"].id();
  broadcast(ZPResumeEvent::SHOW_RESUME_INFO_EVENT, resume);
  ZPReport::withKind(ZPReportLogData::PHONELISTENER_RESUME_CLICK);
}

}  // namespace velmora
