#include "zp/packages/ResumePackageShop.h"

#include "events/RechargeEvent.h"
#include "events/ReportLogData.h"
#include "screens/BusyCover.h"
#include "ui/alerts/AlertView.h"
#include "ui/alerts/Hints.h"
#include "utils/ReportLog.h"
#include "zp/ZPReportLogData.h"

namespace velmora {
namespace {

constexpr char RECRUITMENT_MER_ID[] = "1104";

// Without a refusal the balance may well have been spent.
void sayNotBought(const Failure& failure) {
  const bool isCertain = failure.code == ResultCode::FAIL_OTHER_SERVER || failure.code == ResultCode::FAIL_OFFLINE;
  AlertView::say(isCertain ? textOf(failure, "购买简历包失败，请稍后再试")
                           : "未能确认购买结果，请先查看简历点数，以免重复购买");
}

}  // namespace

void ResumePackageShop::buy(const RechargeMoneyVO& purchase) {
  ZPReport::withKind(ReportLogData::ZP_PAY_LIST_OK_BUTTON_CLICK);
  if (underWay_ > 0) return showWarning("正在购买简历包，请稍候");
  const Money due = purchase.aboutToRechargeMoney;
  if (due <= Money()) return payUnderCover(purchase.iniNum, sayNotBought);
  Unpaid& unpaid = unpaid_[purchase.identifyID];
  unpaid.packages[unpaid.last = due] = purchase.iniNum;
  broadcast(BusinessPayEvent::SHOW_RECHARGE, RechargeOrder{due.fen(), purchase.identifyID, RECRUITMENT_MER_ID});
}

// An amount that no order has asked for is taken for the last one, never for one that he may have given up.
void ResumePackageShop::afterPayHandler(const std::shared_ptr<RechargeInfoVO>& result) {
  const auto orders = unpaid_.find(result->order_id);
  if (orders == unpaid_.end()) return;
  auto& [packages, last] = orders->second;
  auto paid = packages.find(Money::fromYuan(result->total_fee).value_or(last));
  if (paid == packages.end()) paid = packages.find(last);
  if (paid == packages.end()) return;
  if (!result->succeeded()) return AlertView::say("抱歉，支付失败，请稍后再试");
  const qint64 initnum = packages.extract(paid).mapped();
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
  ++underWay_;
  hire_.command(ZPInterfaceConfig::PAY_INFO, {{"uid", userInfo->selfUid}, {"initnum", initnum}})
      .confirm([this, failed](const Outcome<Nothing>& bought) {
        --underWay_;
        // The cover goes, and so does an offer that still reckons with the former balance.
        PopUpManager::getInstance().cleanPool();
        broadcast(ZPResumeEvent::PURCHASE_ENDED);
        if (!bought) return failed(bought.failure());
        ZPReport::withKind(ReportLogData::ZP_PAY_RESUME_PACKAGE_SUCCESS);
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

}  // namespace velmora
