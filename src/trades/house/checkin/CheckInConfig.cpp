/*
 * Ties the check-in screens to the events that open them. The registration screen opens on its own
 * event or on a tapped push message, and its rows then broadcast the event that leads to the
 * ranking of a community. The controller holds the model that requests the data, while the screens
 * themselves are created only when an event asks for one.
 */
#include "events/NotificationEvents.h"
#include "house/HouseStartConfig.h"
#include "house/checkin/BrokerRankView.h"
#include "house/checkin/BrokerRegistrationModel.h"
#include "house/checkin/BrokerRegistrationView.h"
#include "house/checkin/CheckInRows.h"
#include "platform/PlatformManager.h"
#include "screens/PagedList.h"
#include "screens/ScreenOpener.h"

namespace velmora {
namespace {

class BrokerHistoryView : public Screen {
 public:
  BrokerHistoryView() : Screen("签到记录") {
    const QString failed = "网络不给力哦～～";
    body->add<PagedList<BrokerHistoryListRenderer>>(
        HouseEvent::GET_REGISTRATION_HISTORY_DATA,
        Paging{.pageSize = 20, .empty = "暂无签到信息，快去签到吧！", .failed = failed, .failedHint = failed});
  }
};

class BrokerRegistrationViewController : public ScreenOpener {
 public:
  void showRegistrationView() {
    openOnce<BrokerRegistrationView>();
    // The view at first only listens for a position and calls getNowLocation() itself only on a
    // retry. Without this call, its first watch could run out with nothing found.
    PlatformManager::instance().locationManager().getNowLocation();
  }
  void checkMiPush(const QString& source, const QString& type) {
    // Both values must match. A push message of another source or type opens nothing here.
    if (source == "mipush" && type == "fc_sign") showRegistrationView();
  }
};

}  // namespace

void HouseStartConfig::declareCheckIn() {
  using namespace HouseEvent;
  using Controller = BrokerRegistrationViewController;
  // The controller below gets this bean by its name, so the two strings must stay equal.
  bean<BrokerRegistrationModel>("brokerRegistrationModel").with(&BrokerRegistrationModel::checkInCalls, "checkInCalls");
  bean<Controller>("brokerRegistrationViewController")
      .with(&Controller::model, "brokerRegistrationModel")
      .on(SHOW_BROKER_REGISTRATION_EVENT, &Controller::showRegistrationView)
      .on(IMEvent::MIPUSH_CLICK, &Controller::checkMiPush)
      .on(SHOW_REGISTRATION_RANK_EVENT, &Controller::open<BrokerRankView, CommunityPtr>)
      .on(SHOW_REGISTRATION_HISTORY_EVENT, &Controller::open<BrokerHistoryView>);
}

}  // namespace velmora
