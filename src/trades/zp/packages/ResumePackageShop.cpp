#include "zp/packages/ResumePackageShop.h"

#include "events/RechargeEvent.h"
#include "events/Reports.h"
#include "runtime/DLogger.h"
#include "ui/alerts/AlertView.h"
#include "ui/alerts/Hints.h"
#include "ui/alerts/Occupied.h"
#include "zp/Reports.h"

namespace velmora {
namespace {

constexpr char RECRUITMENT_MER_ID[] = "1104";

constexpr char BOUGHT[] = "购买简历包成功，点击查看联系方式，立即获得这份简历吧！";

}  // namespace

// Nothing shows whether a package was bought: the points that are left are spent, too.
ResumePackageShop::ResumePackageShop() {
  Changes::instance()
      .define(ZPResumeEvent::PAY_RESUME_PACKAGE_EVENT,
              [this](qint64 initnum, const Reply<Nothing>& reply) {
                DLogger::log(QString("购买简历包：%1,uid%2").arg(initnum).arg(userInfo->selfUid));
                hire_.command(ZPInterfaceConfig::PAY_INFO, {{"uid", userInfo->selfUid}, {"initnum", initnum}})
                    .changing()
                    .confirm(reply);
                ZPReport::withKindField(ReportLogData::ZP_GET_PHONE);
              })
      .to([](auto&) { return Thing(); })  // one package may have been bought in place of another
      .reporting([this](auto&, bool isDone) {
        if (isDone) ZPReport::withKind(ReportLogData::ZP_PAY_RESUME_PACKAGE_SUCCESS);
        broadcast(ZPResumeEvent::PURCHASE_ENDED);
      })
      .saying([](auto&, auto&) { return BOUGHT; })
      .orSaying("购买简历包失败，请稍后再试");
}

void ResumePackageShop::buy(const RechargeMoneyVO& purchase) {
  const Money due = purchase.aboutToRechargeMoney;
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
  takePaidOne(packages.extract(paid).mapped(), false);
}

void ResumePackageShop::takePaidOne(qint64 initnum, bool reBuy) {
  const auto tell = [=, this](const ChangeEnd& end) {
    if (end.words.isEmpty()) return;  // he wanted no second one
    const bool isUnknown = end.failure && end.failure->code == ResultCode::TIMEOUT;
    if (!end.failure || isUnknown) return end.isTold ? void() : AlertView::say(end.words);
    // He has paid, and reads what becomes of the money also where he has gone on.
    if (!reBuy) return onceFree(UserSession::instance().bound(bound([=, this] { offerToBuyAgain(initnum); })));
    AlertView::say("网络不稳定，请在电脑上再次尝试购买简历包。您已支付的金额不会丢失。");
  };
  paid_ = std::make_shared<ChangeWatch>(ChangeWatch{.ended = bound(tell),
                                                    .isInFront = waitingFromNow(),
                                                    .late = [](const QString& words) { tellEnd(words, false); }});
  Changes::instance().make(ZPResumeEvent::PAY_RESUME_PACKAGE_EVENT, initnum, paid_);
}

void ResumePackageShop::offerToBuyAgain(qint64 initnum) {
  ZPReport::withKind(ReportLogData::ZP_PAY_RESUME_PACKAGE_FAULT);
  const auto again = [this, initnum] {
    ZPReport::withKind(ZPReportLogData::ZP_REY_BUY_BUTTON_CLICK);
    takePaidOne(initnum, true);
  };
  AlertView::ask("已充值成功，但未能成功购买简历包。点击\"再次购买\"重新购买简历包，不会重复计费",
                 UserSession::instance().bound(bound(again)), "再次购买");
}

}  // namespace velmora
