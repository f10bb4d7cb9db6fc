/*
 * Takes a résumé through its download: start() asks the server for a verdict, follow() opens the
 * dialog that fits it, and download() or sell() acts on the recruiter's choice. The verdict's
 * dialog and the success message wait until the user is idle, and are dropped if another screen is
 * in front by then. Both the verdict and the download are requested under the busy cover.
 */
#include "zp/detail/ResumeDownloader.h"

#include "events/Reports.h"
#include "ui/alerts/UserActivity.h"
#include "ui/component/ViewNavigator.h"
#include "zp/Reports.h"
#include "zp/packages/ZPPackageSale.h"

namespace velmora {
namespace {

void reportButton(const QString& key) {
  if (!key.isEmpty()) ZPReport::withKind(key);
}

}  // namespace

void sayOfResume(const QString& words) {
  AlertView::say(words.trimmed().isEmpty() ? ZPResumeEvent::SERVER_FAILED : words);
}

ResumeDownloader::ResumeDownloader(Host host) : host_(std::move(host)) {
  setControllerId(ZPResumeEvent::INFO_CONTROLLER);
  fillParent();
  // Close the offer of packages: it was calculated with the balance before the purchase.
  hear(ZPResumeEvent::PURCHASE_ENDED, [this] {
    // The reference is weak, so nothing happens if the offer is already closed and gone.
    if (const auto sale = sale_.lock()) sale->removeFromParent();
  });
}

void ResumeDownloader::start(const ZPResumePtr& resume) {
  question_.dropCallbacks();
  ask(ZPResumeEvent::DOWNLOAD_CONFIRM_EVENT, resume, Cover::BUSY, [this, resume](const DownloadVerdict& verdict) {
    // The callback has two guards: question_ lets the next start() drop it, and onceFreeHere()
    // ties it to this downloader.
    onceFreeHere(question_.bound([=, this] { follow(resume, verdict); }));
  }).orElse([](const Failure& failure) { sayOfResume(failure.text); });
}

// Calls `show`, which opens a dialog, once the user is not busy, for example with typing. If another screen is in front
// then, `show` is not called: the dialog would seem to belong to that screen.
void ResumeDownloader::onceFreeHere(std::function<void()> show) {
  onceUserIdle(bound([this, show = std::move(show)] {
    if (ViewNavigator::instance().isInFront(*this)) show();
  }));
}

void ResumeDownloader::follow(const ZPResumePtr& resume, const DownloadVerdict& verdict) {
  switch (verdict.type) {
    case ZPDownloadconfirmType::ANSWERED:
      // Without a downType there is nothing to confirm, so the server's explanation is shown
      // instead of a question.
      if (!verdict.downType) return sayOfResume(verdict.msgContent);
      AlertView::ask(verdict.msgContent,
                     bound([this, order = DownloadOrder{resume, *verdict.downType}] { download(order); }), "下载简历");
      return;
    case ZPDownloadconfirmType::DOWNLOADED:
      return sayOfResume(verdict.msgContent);
    case ZPDownloadconfirmType::HAVE_NO_JOB:
      AlertView::ask(verdict.msgContent, bound([this] { ask(ZPResumeEvent::HAVE_NO_JOB); }));
      return;
    case ZPDownloadconfirmType::INSUFFICIENT_BALANCE:
      return sell(verdict.offer);
  }
}

void ResumeDownloader::download(const DownloadOrder& order) {
  ask(ZPResumeEvent::DOWN_RESUME_EVENT, order, Cover::BUSY,
      [this, order](const DownloadReceipt& receipt) {
        onceFreeHere([=, this] { host_.showDownloadResumeMsg(order.value, receipt.msgContent); });
      })
      .withoutSuccessHint()
      .withFailureAlert();
  // This reports the tap, not the outcome, so it does not wait for the receipt.
  reportButton(host_.downloadKey);
}

void ResumeDownloader::sell(const PackageOffer& offer) {
  const auto buy = [this](Money lacking, const ResumePackage& package) {
    reportButton(host_.buyKey);
    ZPReport::withKind(ReportLogData::ZP_PAY_LIST_OK_BUTTON_CLICK);
    ask(ZPResumeEvent::PAY_RESUME_PACKAGE_EVENT,
        RechargeMoneyVO{lacking, package.initnum, host_.orderId, package.money});
  };
  // The cancel callback copies its key instead of capturing this, so it needs no bound(). The
  // purchase uses host_ and ask(), and must not run after the downloader is gone.
  const auto sale = std::make_shared<ZPPackageSale>(offer, bound(buy), [key = host_.cancelKey] { reportButton(key); });
  sale->show();
  sale_ = sale;
}

}  // namespace velmora
