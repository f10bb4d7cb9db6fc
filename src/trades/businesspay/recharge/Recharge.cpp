#include "businesspay/BusinesspayStartConfig.h"
#include "events/ChatEvent.h"
#include "events/RechargeEvent.h"
#include "model/Config.h"
#include "model/RechargeInfoVO.h"
#include "model/UserInfo.h"
#include "runtime/DLogger.h"
#include "screens/Screen.h"
#include "screens/web/PageFrame.h"
#include "services/passport/PPUManager.h"
#include "utils/Money.h"

namespace velmora {
namespace {

constexpr ReadRequest<RechargeOrder, QString> GET_RECHARGEURL{"get_rechargeurl"};

class RechargeModel : public AbstractLogicModel {
 public:
  RechargeModel() { serve(GET_RECHARGEURL, &RechargeModel::req_RechargeURL); }

  std::shared_ptr<UserInfo> userInfo;

 private:
  static constexpr int PAYFROM = 3, MONEYREAD = 1;

  // Returns the address of the pay page. Never log this address: it contains the merchant's cookie, which the page
  // needs.
  QString req_RechargeURL(const RechargeOrder& order) {
    const QString orderMoney = Money::fromFen(order.fen).text();
    DLogger::log("订单标识：" + order.orderId + ",充值金额：" + orderMoney);
    QString parameters =
        QString("out_user=%1&payfrom=%2&moneyread=%3&orderMoney=%4&orderId=%5")
            .arg(userInfo->selfUid, QString::number(PAYFROM), QString::number(MONEYREAD), orderMoney, order.orderId);
    if (!order.merId.isEmpty()) parameters += "&merId=" + order.merId;
    const QString cookie = PPUManager::getinstance().ppu.section('"', 1, 1);
    return Config::APP_SERVER() + "/pay/recharge.html?cookiestr@" + cookie + "#paramstr@" + parameters;
  }
};

// The server's pay page. It closes when the IM server reports the result of the payment. If a link in the page fails,
// the page stays open, since the merchant may be in the middle of paying.
class RechargeView : public Screen {
 public:
  explicit RechargeView(const RechargeOrder& order) : Screen("账户充值") {
    const auto page = body->add<PageFrame>();
    page->onEnd = [this](bool hasCome) { hasPage_ = hasCome; };
    page->addEventListener(
        WebPage::FAILED,
        [this](EventObject& event) {
          if (hasPage_) event.stopPropagation();
        },
        true);
    ask(GET_RECHARGEURL, order, Cover::NONE, [page](const QString& address) { page->load(address); });
    hear(IMEvent::RECHARGE_RESULT_CALLBACK, [this, id = order.orderId](const std::shared_ptr<RechargeInfoVO>& result) {
      if (result->order_id == id) close();
    });
  }

 private:
  bool hasPage_ = false;
};

class RechargeController : public ScreenController {
 public:
  void reviceSystemRechargeInfo(const std::shared_ptr<RechargeInfoVO>& result) {
    framework->broadcast(IMEvent::RECHARGE_RESULT_CALLBACK, result);
  }
};

}  // namespace

void BusinesspayStartConfig::declareRecharge() {
  bean<RechargeModel>("rechargeModel").with(&RechargeModel::userInfo, "userInfo");
  bean<RechargeController>("rechargeController")
      .with(&RechargeController::model, "rechargeModel")
      .on(BusinessPayEvent::SHOW_RECHARGE, &RechargeController::open<RechargeView, RechargeOrder>)
      .on(ChatEvent::RECHARGE_MESSAGE_REVICE, &RechargeController::reviceSystemRechargeInfo);
}

}  // namespace velmora
