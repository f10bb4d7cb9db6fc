/*
 * Serves the publish checks from one table, whose rows pair a request with its usage report and
 * tell whether the screen can take ready-made jobs. The constructor registers a handler per row,
 * which reports the tap and calls check(). That sends the command, and permissionOf() turns the
 * returned page into a list of jobs or a failure with a text.
 */
#include "zp/jobs/permission/ZPJobPublishJurisdictionMode.h"

#include "events/Reports.h"
#include "runtime/Limits.h"
#include "zp/Reports.h"

namespace velmora {
namespace {

constexpr int ASKED_JOB_TYPE = 574;  // the category that the server expects in this check; the job can have any other

constexpr struct {
  const PublishCheck& request;
  const char* report;
  bool takesQuickJobs;
} PUBLISH_CHECKS[] = {
    {ZPDeskEvent::SHOW_PUBLISH_VIEW_EVENT_JOB_LIST, ReportLogData::JOBMANAGER_JOBPUBLISH_CLICK, true},
    {ZPDeskEvent::SHOW_PUBLISH_VIEW_EVENT_WORKBENCH, ReportLogData::WORKBENCH_JOBPUBLISH_CLICK, true},
    {ZPDeskEvent::SHOW_PUBLISH_VIEW_EVENT_WORKBENCH_SKIP, ReportLogData::WORKBENCH_JOBPUBLISH_CLICK, false},
};

// Returns the ready-made jobs if the recruiter may publish, else the server's reason. Ignores the result code.
Outcome<QuickJobs> permissionOf(const Json& page, bool takesQuickJobs) {
  if (!page.isObject()) return Failure{ResultCode::FAIL_SERVER};
  const Json result = page[HIRE_ENVELOPE.data];
  // An empty list still means that the recruiter may publish; a refusal is a Failure. The list is
  // cut to limits::ROWS entries.
  if (result["canpublish"].flag())
    return takesQuickJobs ? result["jobdatas"].list(QuickJobVo::parse).mid(0, limits::ROWS) : QuickJobs();
  // A message that is blank or just ":" after trimming tells the recruiter nothing, so a general
  // text replaces it.
  const QString reason = page[HIRE_ENVELOPE.message].text().trimmed();
  return Failure{ResultCode::FAIL_OTHER_SERVER, reason.isEmpty() || reason == ":" ? "服务器处理失败！" : reason};
}

}  // namespace

ZPJobPublishJurisdictionMode::ZPJobPublishJurisdictionMode() {
  // The handlers keep a reference to their row. That works because the table exists as long as the
  // program runs.
  for (const auto& one : PUBLISH_CHECKS)
    serve(one.request, [this, &one](auto answer) {
      ZPReport::withKind(one.report);
      check(one.takesQuickJobs, answer);
    });
}

void ZPJobPublishJurisdictionMode::check(bool takesQuickJobs, const Reply<QuickJobs>& reply) {
  Parameters asked{{"uid", userInfo->selfUid}, {"jobtypeid", ASKED_JOB_TYPE}, {"isvip", int(zpUserInfo->isVip())}};
  if (takesQuickJobs) asked.append({"check", 0});
  hire_.command(ZPInterfaceConfig::GET_JURISDICTION_DATA, asked)
      .traced("ZPPublish.canpublishjob")
      .readPage([takesQuickJobs](const Json& page) { return permissionOf(page, takesQuickJobs); }, reply);
}

}  // namespace velmora
