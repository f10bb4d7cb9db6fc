#include "zp/jobs/form/ZPJobPublishViewModel.h"

#include "forms/publication/PublicationData.h"
#include "zp/jobs/form/JobValues.h"
#include "zp/jobs/lastinfo/ZPPublishProxy.h"

namespace velmora {
namespace {

enum ZPPublishSourceType { ZP_USER = 0, ZP_VIP = 6 };

constexpr char PUBLISH_TRACE[] = "ZPPublish.";
constexpr char USUAL_CITY[] = "1";
// What a new job demands, since its form does not ask.
constexpr char ANY_LEVEL[] = "1";
// Far longer than a form waits: a job that is taken late must be known as taken, or it would be sent again.
constexpr int LATEST_RECEIPT_MS = 45'000;

// The first of the server's path is the root of all categories.
JobOptions categoriesOf(const Json& page) {
  return page[HIRE_ENVELOPE.data]
      .list([](const Json& step) {
        return ZPJobListItemVO{step["id"].text(), step["n"].text()};
      })
      .mid(1);
}

std::optional<QString> newJobIdOf(const Json& result) {
  return result.hasValue() ? std::optional(result["Jobid"].id()) : std::nullopt;
}

}  // namespace

ZPJobPublishViewModel::ZPJobPublishViewModel() {
  using namespace ZPJobEvent;
  serve(GET_TEMPLET, [this](JobTemplet which, auto answer) { publishManager->loadTemplet(which, answer); });
  serve(GET_PUBLISH_JOB_DATA, [this](auto answer) { zpLastInfoManager->getLastInfo(answer); });
  serve(GET_PUBLISH_JOBTYLE_DATA, &ZPJobPublishViewModel::matchJobType);
  serve(POST_PUBLISH_JOB_DATA, &ZPJobPublishViewModel::publish);
  serve(EDIT_PUBLISH_JOB_DATA, &ZPJobPublishViewModel::modify);
}

void ZPJobPublishViewModel::matchJobType(const JobTypeQuery& query, const Answer<JobOptions>& answer) {
  const QString command = ZPInterfaceConfig::MATCH_JOBTYPE_DATA;
  const Parameters asked{{"inputbox", query.jobName}, {"cityid", query.cityId.isEmpty() ? USUAL_CITY : query.cityId}};
  hire_.command(command, asked, Cookie::NONE).traced(PUBLISH_TRACE + command).readPage(categoriesOf, answer);
}

void ZPJobPublishViewModel::publish(const ZPPublishJobVO& job, const Answer<Nothing>& answer) {
  if (std::ranges::any_of(underWay_, std::bind_front(JobValues::isSameJob, job)))
    return answer(Failure{ResultCode::FAIL_CLIENT, "该职位正在发布中，请稍候"});
  ZPPublishJobVO sent = job;
  sent.eduid = sent.experienceid = ANY_LEVEL;
  sent.personnumber = JobValues::SEVERAL;
  underWay_ += sent;
  const auto formerDraft = ZPPublishProxy::selecteData(userInfo->selfUid);
  send(ZPInterfaceConfig::PUBLISH_JOBT_DATA, sent, {{"welfarestring", sent.welfarestring}})
      .within(LATEST_RECEIPT_MS)
      .read(newJobIdOf, [=, this](const Outcome<QString>& id) {
        underWay_.removeOne(sent);
        if (id) {
          // He may have gone on, and saved another job.
          const auto draft = ZPPublishProxy::selecteData(userInfo->selfUid);
          if (!draft || draft == formerDraft || JobValues::isSameJob(*draft, sent))
            zpLastInfoManager->updateLastData(sent);
          takeCompanyOf(sent);
          broadcast(ZPJobEvent::UPDATA_PUBLISH_LIST_DATA);
        }
        answer.close();
        broadcast(ZPJobEvent::PUBLISH_JOB_SETTLED, sent, id);
      });
}

void ZPJobPublishViewModel::takeCompanyOf(const ZPPublishJobVO& published) {
  if (zpUserInfo->createqy) return;
  zpUserInfo->setCompanyName(published.companyname);
  zpUserInfo->createqy = 1;
}

void ZPJobPublishViewModel::modify(const ZPPublishJobVO& job, const Answer<Nothing>& answer) {
  ZPPublishJobVO sent = job;
  sent.jobcontent.replace("\\n", "<br />", Qt::CaseInsensitive);  // the two characters, not a line feed
  send(ZPInterfaceConfig::MODIFY_JOBT_DATA, sent, {{"infoid", sent.infoid}, {"lights", sent.lights}})
      .within(LATEST_RECEIPT_MS)
      .confirm([=, this](const Outcome<Nothing>& done) {
        if (done) broadcast(ZPJobEvent::UPDATA_PUBLISH_LIST_DATA);
        answer(done);
      });
}

Call ZPJobPublishViewModel::send(const QString& command, const ZPPublishJobVO& job, const Parameters& more) {
  const Parameters values{{"jobname", job.jobname},
                          {"salaryid", job.salid},
                          {"personnumber", job.personnumber},
                          {"eduid", job.eduid},
                          {"experienceid", job.experienceid},
                          {"welfareid", job.welfareid},
                          {"circleid", job.displocalids.section(',', -1)},
                          {"address", job.address},
                          {"addressid", job.addressid},
                          {"longitude", job.longitude},
                          {"latitude", job.latitude},
                          {"jobtypeid", job.jobtypeid},
                          {"jobcontent", job.jobcontent},
                          {"companyname", job.companyname},
                          {"phone", job.phone},
                          {"contact", job.contactperson},
                          {"uid", userInfo->selfUid},
                          {"source", zpUserInfo->isVip() ? ZP_VIP : ZP_USER},
                          {"PostSourceID", PublicationDeviceTypeData::getDeviceType()}};
  return hire_.command(command, values + more).traced(PUBLISH_TRACE + command);
}

}  // namespace velmora
