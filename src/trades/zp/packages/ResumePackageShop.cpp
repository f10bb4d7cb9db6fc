#include "zp/packages/ResumePackageShop.h"

#include "events/RechargeEvent.h"
#include "events/Reports.h"
#include "runtime/DLogger.h"
#include "services/membership/AccountBalance.h"
#include "ui/alerts/AlertView.h"
#include "ui/alerts/Hints.h"
#include "ui/alerts/UserActivity.h"
#include "zp/Reports.h"

namespace velmora {
namespace {

constexpr char RECRUITMENT_MER_ID[] = "1104";

constexpr char BOUGHT[] = "购买简历包成功，点击查看联系方式，立即获得这份简历吧！";

}  // namespace

// Defines the purchase of a package. If a purchase had no answer, the recruiter is asked before the next one, because
// they could pay twice. The app cannot find out by itself whether the first purchase was made.
ResumePackageShop::ResumePackageShop()
    : unpaid_({.name = "resume_package",
               .sell = [this](const Json& initnum) { takePaidOne(initnum.wholeNumber().value_or(0), false); },
               .paymentFailed = [] { AlertView::say("抱歉，支付失败，请稍后再试"); }}) {
  Changes::instance()
      .define(ZPResumeEvent::PAY_RESUME_PACKAGE_EVENT,
              [this](const RechargeMoneyVO& wanted, const Reply<Nothing>& reply) {
                const qint64 initnum = wanted.iniNum;
                unpaid_.spend({}, initnum);
                DLogger::log(QString("购买简历包：%1,uid%2").arg(initnum).arg(userInfo->selfUid));
                hire_.command(ZPInterfaceConfig::PAY_INFO, {{"uid", userInfo->selfUid}, {"initnum", initnum}})
                    .changing()
                    .confirm(reply);
                ZPReport::withKindField(ReportLogData::ZP_GET_PHONE);
              })
      // The target has no id, so Changes cannot tell one package from another. After a purchase without an answer, it
      // therefore asks the recruiter before the purchase of any package: they may have one already.
      .to([](const RechargeMoneyVO& wanted) { return ChangeTarget{.price = wanted.price}; })
      .payingFirst(std::bind_front(&ResumePackageShop::findShortfall, this))
      .reporting([this](const RechargeMoneyVO& wanted, bool isDone) {
        // Drop all orders that are still open: the recruiter has a package now. If one of them is paid later, or has
        // just been, the money stays in the balance.
        if (isDone) unpaid_.drop({});
        if (isDone) unpaid_.ended({}, wanted.iniNum, true);
        if (isDone) ZPReport::withKind(ReportLogData::ZP_PAY_RESUME_PACKAGE_SUCCESS);
        broadcast(ZPResumeEvent::PURCHASE_ENDED);
      })
      .saying([](auto&, auto&) { return BOUGHT; })
      .orSaying("购买简历包失败，请稍后再试");
}

// Checks whether the balance is too low for the package. If so, replies with a function that opens the pay page; if
// not, or if a payment has come in meanwhile, with an empty function. If the balance cannot be read, uses the amount
// that was missing when the package was offered.
void ResumePackageShop::findShortfall(const RechargeMoneyVO& wanted, const Reply<ChangeKind::Opening>& reply) {
  if (wanted.price == Money()) return reply(ChangeKind::Opening());
  const auto take = [=, this, paymentsKnown = unpaid_.payments()](const Outcome<std::optional<Money>>& balance) {
    if (paymentsKnown != unpaid_.payments()) return reply(ChangeKind::Opening());
    const Money due = balance && *balance ? wanted.price - **balance : wanted.aboutToRechargeMoney;
    const ChangeKind::Opening pay = [=, this] {
      const QString number = unpaid_.add(wanted.identifyID, {.price = wanted.price, .wish = wanted.iniNum});
      if (number.isEmpty()) return showWarning("存储空间不足，无法充值");
      broadcast(BusinessPayEvent::SHOW_RECHARGE, RechargeOrder{due.fen(), number, RECRUITMENT_MER_ID});
    };
    reply(due > Money() ? pay : ChangeKind::Opening());
  };
  getAccountBalance(line_, take, LineCalls::ANSWER_MS);
}

void ResumePackageShop::takePaidOne(qint64 initnum, bool reBuy) {
  const auto tell = [=, this](const ChangeEnd& end) {
    const bool isUnknown = end.failure && end.failure->code == ResultCode::TIMEOUT;
    if (!end.answer.has_value()) unpaid_.ended({}, initnum, false);
    if (end.words.isEmpty())  // only a purchase that was never sent ends without a text
      return showPassingHint("购买简历包没有发出，您已支付的金额不会丢失。", false);
    if (!end.failure || isUnknown) return end.isTold ? void() : AlertView::say(end.words);
    // The recruiter has paid, so tell them at once that the purchase has failed and the money is safe. If they are
    // busy, do not offer to buy again, not even later: by then, they may have bought another package, and would pay for
    // two.
    const QString reason = end.failure->text.trimmed();
    if (!reBuy && !isUserBusy()) return offerToBuyAgain(initnum, reason);
    AlertView::say((reason.isEmpty() ? "网络不稳定，请在电脑上再次尝试购买简历包。" : reason + '\n') +
                   "您已支付的金额不会丢失。");
  };
  const ChangeWatchPtr buyer = makeChangeWatch(bound(tell));
  buyer->isPaid = true;
  Changes::instance().make(ZPResumeEvent::PAY_RESUME_PACKAGE_EVENT, RechargeMoneyVO{.iniNum = initnum}, buyer);
}

void ResumePackageShop::offerToBuyAgain(qint64 initnum, const QString& reason) {
  ZPReport::withKind(ReportLogData::ZP_PAY_RESUME_PACKAGE_FAULT);
  const auto again = [this, initnum] {
    ZPReport::withKind(ZPReportLogData::ZP_REY_BUY_BUTTON_CLICK);
    takePaidOne(initnum, true);
  };
  AlertView::ask((reason.isEmpty() ? reason : reason + '\n') +
                     "已充值成功，但未能成功购买简历包。点击\"再次购买\"重新购买简历包，不会重复计费",
                 UserSession::instance().bound(bound(again)), "再次购买");
}

}  // namespace velmora
