/*
 * Serves the requests of the job list by turning them into server commands. The constructor ties
 * requests either to a handler, whose result goes back as the answer, or to a change definition,
 * which also carries the hint for success and for failure. Commands built here go through
 * command(), which puts the user's uid in front. Changes made with defineState() broadcast
 * JOB_CHANGED afterwards, on which the job list screen reads its pages again. The stored share
 * mark links share(), which writes it, to jobsOf(), which copies it into the records.
 */
#include "zp/jobs/list/ZPJobListModel.h"

#include "events/Reports.h"
#include "model/Config.h"
#include "screens/share/ShareCom.h"
#include "sql/proxy/CustomKeyValueProxy.h"
#include "utils/ReportLog.h"
#include "zp/Reports.h"
#include "zp/ZPEvents.h"
#include "zp/optimize/Optimization.h"

namespace velmora {
namespace {

// Set once the recruiter has tapped "分享" (share) for a job. The key's name does not fit, but stored databases have
// it.
constexpr char FIRST_SHARE_KEY[] = "headerBarClickToFirstView";

}  // namespace

ZPJobListModel::ZPJobListModel() {
  using namespace ZPJobEvent;
  using namespace ZPInterfaceConfig;
  using namespace ZPOptimizedItemsType;
  // The injected pointers are still null while the constructor runs. The lambdas below may use
  // them only because they run later, when a request arrives.
  serve(LOAD_JOB_LIST_DATA, &ZPJobListModel::getJobs);
  serve(JOB_LIST_LOAD_MORE, [this](const PageQuery<JobFilter>& page, auto answer) {
    ReportLog::report(ReportLogData::ZP_JOB_LIST_LOAD_MORE);
    getJobs(page, answer);
  });
  serve(LOAD_JOB_TYPE_TAB, &ZPJobListModel::getStates);

  // Uses define() and not defineState(), so a refresh does not broadcast JOB_CHANGED and the list
  // keeps its place. The VIP status is read at the time of the tap, so a status gained meanwhile
  // counts.
  define(UPDATE_JOB_ITEM, "刷新成功！", [this](const QString& id) {
    return command(DO_OPTIMIZED, {{"type", zpUserInfo->isVip() ? Refresh : NormalRefresh}, {"ids", id}});
  });
  // Builds the call for commands that need nothing but the job's id. The inner lambda copies
  // `name`, because it outlives this constructor.
  const auto named = [this](const char* name) {
    return [=, this](const QString& id) { return command(name, {{"infoid", id}}); };
  };
  const auto makePremium = [this](const QString& id) {
    return command(DO_OPTIMIZED, {{"type", Promotion}, {"ids", id}});
  };
  defineState(SET_JOB_JING_PIN, "设置精品职位成功", makePremium).undoing(DELETE_JOB_JING_PIN);
  defineState(DELETE_JOB_JING_PIN, "下架成功！", named(CANCEL_PROMOTION)).undoing(SET_JOB_JING_PIN);
  defineState(CLOSE_JOB_ITEM, "关闭成功！", named(JOB_CLOSE)).undoing(OPEN_JOB_ITEM);
  defineState(OPEN_JOB_ITEM, "恢复成功！", named(POSITION_RECOVER)).undoing(CLOSE_JOB_ITEM);

  serve(CANDIDATES_RESUME, &ZPJobListModel::showResumes);
  serve(ZP_SHARE, &ZPJobListModel::share);
  serve(MODIFY_JOB, [this](const QString& id, auto answer) {
    ZPReport::withKind(ReportLogData::JOBMANAGER_JOBPUBLISH_EDITVIEW_CLICK);
    zpLastInfoManager->getModifyInfo(id, answer);
  });
}

Call ZPJobListModel::command(const char* name, const Parameters& parameters, Cookie cookie) {
  return hire_.command(name, Parameters{{"uid", userInfo->selfUid}} + parameters, cookie).in(LENIENT_HIRE_ENVELOPE);
}

void ZPJobListModel::getJobs(const PageQuery<JobFilter>& page, const Reply<Page<ZPJobDataVo>>& reply) {
  const JobFilter& filter = page.filter;
  Parameters fields;
  // Sends just the filters that are set. The test asks whether the optional holds a value, so a
  // filter of 0 is sent too. With jobtype 1 and nothing else set, page 2 asks for jobtype=1 and
  // p=2.
  for (const auto& [name, value] :
       {std::pair("jobstate", filter.jobstate), {"jobtype", filter.jobtype}, {"jobclass", filter.jobclass}})
    if (value) fields += Parameter(name, *value);
  fields += Parameter("p", page.number);
  command(ZPInterfaceConfig::GET_JOB_LIST, fields).read([this](const Json& rows) { return jobsOf(rows); }, reply);
}

std::optional<Page<ZPJobDataVo>> ZPJobListModel::jobsOf(const Json& rows) const {
  // A value that is not a list makes the whole answer invalid, while a missing value is let
  // through.
  if (rows.hasValue() && !rows.isList()) return std::nullopt;
  // Read once per page, since it is the same for each row. An empty value means that share() has
  // not run on this database yet.
  const bool firstShare = CustomKeyValueProxy::getInstance().select(FIRST_SHARE_KEY).isEmpty();
  Page<ZPJobDataVo> page;
  for (const Json& row : rows.items()) {
    ZPJobDataVo& job = *page.rows.emplace_back(ZPJobDataVo::parse(row));
    job.isVip = zpUserInfo->isVip();
    job.firstShare = firstShare;
  }
  return page;
}

void ZPJobListModel::getStates(const Reply<ResumeOptions>& reply) {
  // The selectid of a row becomes the option's id, which the screen later sends back as the
  // jobstate filter.
  const auto statesOf = [](const Json& rows) {
    return rows.list([](const Json& row) { return ResumeOption{row["selectid"].toInt(), row["selectname"].text()}; });
  };
  command(ZPInterfaceConfig::JOB_SELECT_TYPE, {}, Cookie::NONE).read(statesOf, reply);
}

ChangeDefinition<JobRef, Nothing>& ZPJobListModel::define(const Change<JobRef>& change, const QString& done,
                                                          std::function<Call(const QString& id)> call) {
  // The server call is built from the job's id when the change runs, not here. The definition is
  // returned so that callers can add to it, as defineState() and the undoing() calls do.
  return Changes::instance()
      .define(change,
              [call](const JobRef& job, const Reply<Nothing>& reply) { call(job.id).changing().confirm(reply); })
      .to(&JobRef::id, &JobRef::title)
      .saying([done](auto&, auto&) { return done; })
      .orSaying("网络不稳定，请稍后再试");
}

// Defines a change of a job's state. The job list shows the state, so it is read anew after the change.
ChangeDefinition<JobRef, Nothing>& ZPJobListModel::defineState(const Change<JobRef>& change, const QString& done,
                                                               std::function<Call(const QString& id)> call) {
  return define(change, done, std::move(call)).repeatable().then([this](auto&, auto&) {
    broadcast(ZPJobEvent::JOB_CHANGED);
  });
}

void ZPJobListModel::showResumes(const JobPointer& job) {
  ReportLog::report(ReportLogData::ZP_JOB_CANDIDATES_RESUME);
  // Tell the server that the recruiter has seen the new résumés. If that fails, the job list shows them as unread again
  // the next time, which does no harm.
  command(ZPInterfaceConfig::UPDATE_APPLEY_TIME, {{"infoid", job->jobid}}).confirm([](const auto&) {});
  // Does not depend on the outcome of the command above, so the résumés open even if it fails.
  broadcast(ZPEvent::SHOW_RESUME_LIST_VIEW, job->jobid, job->jobtitle);
}

void ZPJobListModel::share(const JobPointer& job) {
  ReportLog::report(ZPReportLogData::SHARE_BTN_CLICK_ZHAOPIN);
  // Written before the offer, so the mark stays whatever the recruiter does with it. Pages parsed
  // from now on have firstShare false.
  CustomKeyValueProxy::getInstance().insert(FIRST_SHARE_KEY, "userOperate");
  // "面议" (negotiable) and an empty salary get no unit. "3000-5000" becomes "3000-5000元".
  const QString salary = job->salary == "面议" || job->salary.isEmpty() ? job->salary : job->salary + "元";
  ShareCom::offer({.title = "我为大家推荐",
                   .titleLink = Config::UPDATE_LINK(),
                   .imageSource = Config::UPDATE_LINK() + "/mobile/static/invite/share.png",
                   .dis = job->jobtitle + '/' + salary + '/' + zpUserInfo->shownCompanyName(),
                   .disLink = job->murl});
}

}  // namespace velmora
