/*
 * Sends a publish check and, if it succeeds, either hands the proposed jobs to onQuickJobs or
 * broadcasts the event for the job form with the gate's origin.
 */
#include "zp/jobs/permission/PublishGate.h"

#include "ui/component/ViewNavigator.h"
#include "zp/ZPEvents.h"

namespace velmora {

PublishGate::PublishGate(int origin) : origin_(origin) {
  // Has to equal the name under which the controller is declared.
  setControllerId(CONTROLLER);
  fillParent();
}

PendingRequest& PublishGate::check(const PublishCheck& request) {
  const auto pass = [this](const QuickJobs& jobs) {
    // The recruiter may have opened another screen meanwhile.
    if (!ViewNavigator::instance().isSeen(*this)) return;
    if (!jobs.isEmpty() && onQuickJobs) return onQuickJobs(jobs);
    Framework::getInstance().broadcast(ZPDeskEvent::SHOW_PUBLISH_VIEW_EVENT, origin_);
  };
  return ask(request, {}, Cover::BUSY, pass).orSay(NO_ANSWER);
}

}  // namespace velmora
