/*
 * Answers the requests of the job forms and sends new and edited jobs to the server. The
 * constructor registers three loading requests and two changes. A new job runs through publish()
 * and, once accepted, takeOver(); an edit first loads the stored job, which modify() then combines
 * with the recruiter's changes. Both end in send(), which adds the sender's data. The public
 * members are set only after construction, so the handlers read them when a request arrives.
 */
#include "zp/jobs/form/ZPJobPublishViewModel.h"

#include "forms/publication/PublicationData.h"
#include "services/changes/Changes.h"
#include "zp/jobs/form/JobValues.h"
#include "zp/jobs/list/JobList.h"

namespace velmora {
namespace {

constexpr char PUBLISH_TRACE[] = "ZPPublish.";
// Sent by matchJobType() when the form has no city yet.
constexpr char USUAL_CITY[] = "1";
// The server's id for "any". The form for a new job does not ask for education and experience, so both are sent with
// this id.
constexpr char ANY_LEVEL[] = "1";
// Together these keys describe one place, so modify() hands them to fieldsOver() as one group.
const QStringList PLACE_FIELDS{"circleid", "address", "addressid", "longitude", "latitude"};

// Returns the server's path of categories without its first step, the root of all categories.
JobOptions categoriesOf(const Json& page) {
  // A path that is empty or has only the root gives an empty list, and the form for a new job then
  // leaves the category alone.
  return page[HIRE_ENVELOPE.data]
      .list([](const Json& step) {
        return ZPJobListItemVO{step["id"].text(), step["n"].text()};
      })
      .mid(1);
}

// Works on a copy. takeOver() therefore stores the job as the form gave it, without these fixed
// values.
ZPPublishJobVO asSent(ZPPublishJobVO job) {
  job.eduid = job.experienceid = ANY_LEVEL;
  job.personnumber = JobValues::SEVERAL;
  return job;
}

// The keys are those of the request and differ in part from JOB_TEXTS, for example "salaryid" and
// "contact". "circleid" is the last item of the place: "3,8,21" sends "21", and "3,8," sends an
// empty text.
Parameters jobFieldsOf(const ZPPublishJobVO& job) {
  return {{"jobname", job.jobname},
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
          {"contact", job.contactperson}};
}

// Adds the job's id, by which an edit names its target; a new job has none yet.
Parameters editedFieldsOf(ZPPublishJobVO job) {
  job.jobcontent.replace("\\n", "<br />", Qt::CaseInsensitive);  // a backslash and an "n", not a line feed
  return jobFieldsOf(job) + Parameters{{"infoid", job.infoid}, {"lights", job.lights}};
}

std::optional<QString> newJobIdOf(const Json& result) {
  return result.hasValue() ? std::optional(result["Jobid"].id()) : std::nullopt;
}

// Removes the server's words from a failure, because they are not meant for the recruiter.
template <class Data>
Reply<Data> wordless(const Reply<Data>& reply) {
  // Keeps both codes, so that the receiver can still tell failures apart.
  return [reply](const Outcome<Data>& done) {
    done ? reply(done) : reply(Failure{done.failure().code, {}, done.failure().serverCode});
  };
}

}  // namespace

ZPJobPublishViewModel::ZPJobPublishViewModel() {
  using namespace ZPJobEvent;
  serve(GET_TEMPLET, [this](JobTemplet which, auto answer) { publishManager->loadTemplet(which, answer); });
  serve(GET_PUBLISH_JOB_DATA, [this](auto answer) { zpLastInfoManager->getLastInfo(answer); });
  serve(GET_PUBLISH_JOBTYLE_DATA, &ZPJobPublishViewModel::matchJobType);
  Changes::instance()
      .define(POST_PUBLISH_JOB_DATA, std::bind_front(&ZPJobPublishViewModel::publish, this))
      .to([](const NewJob& made) {
        // The form's id identifies the change, because the server assigns a job id only in its
        // answer.
        return ChangeTarget{made.form, made.job.jobname, {made.key()}};
      })
      .publishing()
      .then([this](const NewJob& made, auto&) { takeOver(made); })
      .orSaying("职位发布失败，请稍后重试");
  Changes::instance()
      .define(EDIT_PUBLISH_JOB_DATA)
      .to([](const Edited<ZPPublishJobVO>& job) {
        return ChangeTarget{job.edited().infoid, job.edited().jobname};
      })
      .over<ZPPublishJobVO>(
          [this](const auto& job, const auto& reply) {
            // Fetches the job as the server has it now, so that modify() can lay the edits over
            // current values.
            zpLastInfoManager->getModifyInfo(job.edited().infoid, wordless(reply), HireCalls::ANSWER_MS);
          },
          std::bind_front(&ZPJobPublishViewModel::modify, this))
      .then([this](auto&, auto&) { broadcast(JOB_CHANGED); })
      .repeatable()
      .saying([](auto&, auto&) { return "职位信息修改成功！"; })
      .orSaying("修改职位信息失败，请稍后重试");
}

void ZPJobPublishViewModel::matchJobType(const JobTypeQuery& query, const Answer<JobOptions>& answer) {
  const QString command = ZPInterfaceConfig::MATCH_JOBTYPE_DATA;
  const Parameters asked{{"inputbox", query.jobName}, {"cityid", query.cityId.isEmpty() ? USUAL_CITY : query.cityId}};
  hire_.command(command, asked, Cookie::NONE).traced(PUBLISH_TRACE + command).readPage(categoriesOf, answer);
}

void ZPJobPublishViewModel::publish(const NewJob& made, const Reply<QString>& reply) {
  const ZPPublishJobVO sent = asSent(made.job);
  send(ZPInterfaceConfig::PUBLISH_JOBT_DATA, jobFieldsOf(sent) + Parameters{{"welfarestring", sent.welfarestring}})
      .read(newJobIdOf, [reply](const Outcome<QString>& id) {
        // A success, or a failure without text, passes unchanged. A refusal with a reason gets the
        // prefix, so the recruiter reads both.
        if (id || id.failure().text.isEmpty()) return reply(id);
        Failure refusal = id.failure();
        refusal.text.prepend("职位发布失败！");
        reply(refusal);
      });
}

void ZPJobPublishViewModel::takeOver(const NewJob& made) {
  // `former` is the last data as it was when the form was submitted, not as it is now.
  zpLastInfoManager->updateLastData(made.job, made.former);
  // Only while `createqy` is 0 does the job's company name go into the user's data. Setting it to
  // 1 keeps later jobs from replacing that name.
  if (!zpUserInfo->createqy) {
    zpUserInfo->setCompanyName(made.job.companyname);
    zpUserInfo->createqy = 1;
  }
  // Comes last, so that listeners find the new data already in place.
  broadcast(ZPJobEvent::JOB_CHANGED);
}

void ZPJobPublishViewModel::modify(const Edited<ZPPublishJobVO>& job, const std::optional<ZPPublishJobVO>& stored,
                                   const Reply<Nothing>& reply) {
  // Without a stored job, the edited one serves as the base.
  ZPPublishJobVO now = stored.value_or(job.edited());
  // The form's text has no markup. The stored text is brought to the same form, or an untouched
  // description would seem to differ.
  now.jobcontent = JobValues::plainText(now.jobcontent);
  send(ZPInterfaceConfig::MODIFY_JOBT_DATA, job.fieldsOver(now, editedFieldsOf, {PLACE_FIELDS}))
      .confirm(wordless(reply));
}

// Shared by publish() and modify(). The trace name is the prefix plus the command.
Call ZPJobPublishViewModel::send(const QString& command, const Parameters& job) {
  const Parameters sender{{"uid", userInfo->selfUid},
                          {"source", zpUserInfo->isVip() ? ZP_VIP : ZP_USER},
                          {"PostSourceID", PublicationDeviceTypeData::getDeviceType()}};
  return hire_.command(command, job + sender).changing().traced(PUBLISH_TRACE + command);
}

}  // namespace velmora
