/*
 * Shows the desk, connects its rows and requests its figures. The two figures take different
 * paths: the visit count is stored in CarWorkbenchData, from which the desk reads it, while the
 * post counts go straight to the row.
 */
#include "car/desk/CarWorkbenchControl.h"

#include "events/PostingEvents.h"
#include "model/CarWorkbenchData.h"
#include "model/DictionaryKey.h"
#include "services/passport/PPUManager.h"
#include "utils/ReportLog.h"

namespace velmora {

void CarWorkbenchControl::onCreated() {
  publishesOffline_ = true;
  // Reading the counts needs the passport cookie, which may arrive after the desk is shown.
  PPUManager::getinstance().addEventListener(PPUManager::COMPLETE, listener(this, &CarWorkbenchControl::onCookie));
}

void CarWorkbenchControl::showCarDeskView() {
  using This = CarWorkbenchControl;
  const auto desk = show<CarWorkbench>();
  if (!desk) return;
  desk->setUserName(userInfoManager->getMyShowName());
  desk->posts->addEventListener(TouchEvent::CLICK, listener(this, &This::onPosts));
  desk->board->addEventListener(TouchEvent::CLICK, listener(this, &This::onBoard));
  desk->customers->addEventListener(TouchEvent::CLICK, listener(this, &This::onCustomers));
  getTodayVisit();
  getInfoCount();
}

void CarWorkbenchControl::getTodayVisit() {
  // A failed request leaves the former visit count in place.
  askCounts([](const Outcome<GetRecommendCountResp>& counted) {
    if (counted) CarWorkbenchData::getInstance().todayVisitCount = counted->remind_count;
  });
}

// Also runs on events that can arrive while no desk is shown, such as the cookie's; it then
// requests nothing.
void CarWorkbenchControl::getInfoCount() {
  const auto desk = view<CarWorkbench>();
  if (!desk) return;
  // The callback holds a reference into the desk, so it is wrapped by the desk's own bound() and
  // not passed on bare.
  carIMSocketManager->getInfoCount(desk->bound([&posts = *desk->posts](const auto& counts) {
    if (counts) posts.setCounts(*counts);
  }));
}

void CarWorkbenchControl::publish() {
  broadcast(IMEvent::ENTER_PUBLICATIONTYPE_VIEW, true, QString(DictionaryKey::POST_TYPE_SHC));
  ReportLog::report(ReportLogData::CAR_PUBLISH_CLICK_WORKBENCH);
}

void CarWorkbenchControl::opening(Entry entry) {
  // Only the visitors' entry needs a fresh count and a report.
  if (entry != VISITORS) return;
  getTodayVisit();
  ReportLog::report(ReportLogData::CAR_CURRENT_VISIT_CLICK);
}

}  // namespace velmora
