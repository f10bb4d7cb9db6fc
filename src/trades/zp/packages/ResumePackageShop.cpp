#include "zp/packages/ResumePackageShop.h"

#include "events/RechargeEvent.h"
#include "events/ReportLogData.h"
#include "screens/BusyCover.h"
#include "screens/Hints.h"
#include "ui/alerts/AlertView.h"
#include "utils/ReportLog.h"
#include "zp/ZPReportLogData.h"

namespace velmora {
namespace {

constexpr char RECRUITMENT_MER_ID[] = "1104";

}  // namespace

void ResumePackageShop::buy(const RechargeMoneyVO& purchase) {
  ZPReport::withKind(ReportLogData::ZP_PAY_LIST_OK_BUTTON_CLICK);
  if (purchase.aboutToRechargeMoney <= Money())
    return payUnderCover(purchase.iniNum,
                         [](const Failure& failure) { AlertView::say(textOf(failure, "购买简历包失败，请稍后再试")); });
  unpaid_[purchase.identifyID] = purchase.iniNum;
  broadcast(BusinessPayEvent::SHOW_RECHARGE,
            RechargeOrder{purchase.aboutToRechargeMoney.fen(), purchase.identifyID, RECRUITMENT_MER_ID});
}

void ResumePackageShop::afterPayHandler(const std::shared_ptr<RechargeInfoVO>& result) {
  if (!unpaid_.contains(result->order_id)) return;
  if (!result->succeeded()) return AlertView::say("抱歉，支付失败，请稍后再试");
  const qint64 initnum = unpaid_.take(result->order_id);
  payResumePackage(initnum, [this, initnum](const Failure&) { offerToBuyAgain(initnum); });
}

void ResumePackageShop::offerToBuyAgain(qint64 initnum) {
  ZPReport::withKind(ReportLogData::ZP_PAY_RESUME_PACKAGE_FAULT);
  const auto again = [this, initnum] {
    ZPReport::withKind(ZPReportLogData::ZP_REY_BUY_BUTTON_CLICK);
    payUnderCover(initnum, [](const Failure&) {
      AlertView::say("网络不稳定，请在电脑上再次尝试购买简历包。您已支付的金额不会丢失。");
    });
  };
  const auto alert = std::make_shared<AlertView>();
  alert->setAlertText("已充值成功，但未能成功购买简历包。点击\"再次购买\"重新购买简历包，不会重复计费");
  alert->setButtonsData({{"取消"}, {"再次购买", {UserSession::instance().bound(bound(again))}}});
  alert->show();
}

void ResumePackageShop::payResumePackage(qint64 initnum, const Failed& failed) {
  ReportLog::mtrace(QString("购买简历包：%1,uid%2").arg(initnum).arg(userInfo->selfUid));
  hire_.command(ZPInterfaceConfig::PAY_INFO, {{"uid", userInfo->selfUid}, {"initnum", initnum}})
      .confirm([this, failed](const Outcome<Nothing>& bought) {
        uncover();
        if (!bought) return failed(bought.failure());
        ZPReport::withKind(ReportLogData::ZP_PAY_RESUME_PACKAGE_SUCCESS);
        broadcast(ZPResumeEvent::PACKAGE_BOUGHT);
        AlertView::say("购买简历包成功，点击查看联系方式，立即获得这份简历吧！");
      });
  ZPReport::withKindField(ReportLogData::ZP_GET_PHONE);
}

// For a purchase that he has just asked for, and waits for.
void ResumePackageShop::payUnderCover(qint64 initnum, const Failed& failed) {
  const auto cover = std::make_shared<BusyCover>();
  cover_ = cover;
  PopUpManager::getInstance().showWindow(cover);
  payResumePackage(initnum, failed);
}

void ResumePackageShop::uncover() {
  if (const auto cover = cover_.lock(); cover && cover->parent()) PopUpManager::getInstance().cleanPool();
}

}  // namespace velmora
