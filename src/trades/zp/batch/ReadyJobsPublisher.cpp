/*
 * Sends a request to publish jobs and handles both outcomes: the ids of the new jobs lead on to
 * the invitations, while a failure shows a warning and is reported under the key given by the
 * screen.
 */
#include "zp/batch/ReadyJobsPublisher.h"

#include "ui/alerts/Hints.h"
#include "zp/ZPReportLogData.h"
#include "zp/talent/AutoInvitation.h"

namespace velmora {

// The screen is kept by reference, so it must outlive this panel.
ReadyJobsPublisher::ReadyJobsPublisher(Screen& screen, int origin, const QString& failureKey)
    : screen_(screen), origin_(origin), failureKey_(failureKey) {
  setControllerId(ZPBatchEvent::CONTROLLER);
  setPercentWidth(100);
  setPercentHeight(100);
}

void ReadyJobsPublisher::publish(const PublishRequest& request, const QList<QuickJobVo>& jobs) {
  ask(request, jobs, Cover::BUSY, [this](const QStringList& jobIds) {
    inviteAfterPublishing(screen_, jobIds, origin_);
  }).orElse([this](const Failure& failure) { failed(failure); });
}

void ReadyJobsPublisher::failed(const Failure& failure) {
  showWarning(textOf(failure, ZPBatchEvent::PUBLISH_FAILED));
  ZPReport::withKind(failureKey_);
}

}  // namespace velmora
