/*
 * Serves the inbox's requests for pages and marks résumés read. The constructor ties each pair of
 * first and next requests to a shelf, and both lead to screeningResumeData(), which turns the
 * filter into parameters and flags the résumés by shelf. Phone records come through the web server
 * instead, and chats are passed to zpFeedbackModel. setRead() changes a résumé at once and takes
 * that back if the server doesn't confirm.
 */
#include "zp/resumes/ZPResumeModel.h"

#include "events/Reports.h"
#include "zp/Reports.h"
#include "zp/stream/Stream.h"

namespace velmora {
namespace {

constexpr int VISITOR_NAME_LENGTH = 6;

// The server's names for the filters, in the order in which they are sent.
constexpr std::pair<ResumeCriterion, const char*> FILTER_PARAMETERS[] = {{ResumeCriterion::AGE, "age"},
                                                                         {ResumeCriterion::EXPERIENCE, "exper"},
                                                                         {ResumeCriterion::EDUCATION, "edu"},
                                                                         {ResumeCriterion::JOB, "pid"},
                                                                         {ResumeCriterion::GROUP, "gid"}};

// Parses the phone records. The web server's answer contains a text, which is the answer of the recruitment server. If
// the web server reports an error, drops its message, which is not meant for the user.
Outcome<Page<ZPJobseekerPhoneVo>> phoneRecordsOf(const Json& answer) {
  const Outcome<Json> text = WEB_ENVELOPE.open(answer);
  if (!text) return Failure{ResultCode::FAIL_NETWORK};
  // The inner text is parsed and opened as an answer of its own. Its failure is passed on
  // unchanged, unlike that of the web server.
  const Outcome<Json> rows = HIRE_ENVELOPE.open(Json::parse(text->text()));
  if (!rows) return rows.failure();
  // An answer without a value gives an empty page, but a value that isn't a list is an error in
  // the data.
  if (rows->hasValue() && !rows->isList()) return Failure{ResultCode::FAIL_SERVER_DATA};

  Page<ZPJobseekerPhoneVo> page;
  for (const Json& row : rows->items()) {
    const ZPResumePtr seeker = parseResume(row);
    seeker->name = shortVisitorName(seeker->name);
    // Some rows may spell the key with a capital I, so that is read when the usual one is missing.
    if (row["ruserid"].isMissing()) seeker->ruserId = row["ruserId"].id();
    page.rows.emplace_back(std::make_shared<ZPJobseekerPhoneVo>())->seeker = seeker;
  }
  return page;
}

}  // namespace

QString shortVisitorName(const QString& name) {
  // The prefix counts as two of the six characters, so "访客12345678" becomes "访客1234".
  return name.startsWith("访客") ? name.left(VISITOR_NAME_LENGTH) : name;
}

ZPResumeModel::ZPResumeModel() {
  servePages(ZPResumeListEvent::GET_RESUME_DATA, ZPResumeListEvent::GET_MORE_RESUME, RECEIVED,
             ReportLogData::ZPRESUMELIST_MORE);
  servePages(ZPResumeListEvent::GET_RESUME_DATA_BY_JOBID, ZPResumeListEvent::GET_MORE_RESUME_JOBID, RECEIVED,
             ReportLogData::ZPRESUMELISTBYJOBID_MORE);
  servePages(ZPResumeDownloadedEvent::GET_DOWNLOEDED_DATA, ZPResumeDownloadedEvent::GET_MORE_DATA, DOWNLOADED,
             ReportLogData::ZPRESUMEDOWNLOAD_MORE);
  servePages(ZPResumeGroupEvent::GET_RESUME_DATA, ZPResumeGroupEvent::GET_MORE_DATA, GROUPED,
             ReportLogData::ZPRESUMEGROUP_MORE);
  // Both requests share one handler, since the page number alone tells them apart. The web call
  // for later pages thus also uses the time limit of the first request.
  for (const auto& request : {ZPJobseekerPhoneEvent::GET_DOWNLOEDED_DATA, ZPJobseekerPhoneEvent::GET_MORE_DATA})
    serve(request, [this](const PageQuery<>& page, auto answer) {
      web_.post(ZPInterfaceConfig::GET_PHONE_LIST, {{"p", page.number}})
          .within(ZPJobseekerPhoneEvent::GET_DOWNLOEDED_DATA.timeoutMs)
          .readPage(phoneRecordsOf, answer);
    });
  serve(ZPJobseekerPhoneEvent::TO_CHAT_VIEW_FROM_RECENT_MESSAGE,
        [this](const ZPChatVO& chat, auto answer) { zpFeedbackModel->begin(chat, answer); });
}

// Only requests for further pages send nextReport. The pointer is kept in the handler, so the text
// must live as long as the model.
void ZPResumeModel::servePages(const ResumePageRequest& first, const ResumePageRequest& next, Shelf shelf,
                               const char* nextReport) {
  serve(first,
        [=, this](const PageQuery<ResumeFilter>& page, auto answer) { screeningResumeData(shelf, page, answer); });
  serve(next, [=, this](const PageQuery<ResumeFilter>& page, auto answer) {
    ZPReport::withKindField(nextReport);
    screeningResumeData(shelf, page, answer);
  });
}

void ZPResumeModel::screeningResumeData(Shelf shelf, PageQuery<ResumeFilter> page,
                                        const Reply<Page<ZPResumeVo>>& reply) {
  // The groups shelf always names a group: without a choice gid=0 is sent, while a filter that
  // already has GROUP keeps its value. The page is taken by value so that it can be changed here.
  if (shelf == GROUPED) page.filter.try_emplace(ResumeCriterion::GROUP, 0);
  // The Shelf value itself is sent as type: GROUPED is 0, DOWNLOADED 1 and RECEIVED 2. Reordering
  // the enum would therefore request the wrong lists.
  Parameters parameters{{"uid", userInfo->selfUid}, {"ps", page.size}, {"type", shelf}, {"p", page.number}};
  // A negative id, such as the default -1 of ResumeOption, means no restriction and isn't sent.
  // From AGE 3 and JOB -1 only age=3 goes out.
  for (const auto& [criterion, name] : FILTER_PARAMETERS)
    if (const auto chosen = page.filter.find(criterion); chosen != page.filter.end() && chosen->second >= 0)
      parameters.append({name, chosen->second});

  // Runs when the answer arrives, so it holds its own copy of shelf. The two flags follow from the
  // list that was requested, not from the rows.
  const auto resumesOf = [shelf](const Json& rows) {
    const auto resumes = parseResumes(rows);
    if (!resumes) return resumes;
    for (const ZPResumePtr& resume : resumes->rows) {
      resume->isDownload = shelf == DOWNLOADED;
      resume->isGroup = shelf == GROUPED;
    }
    return resumes;
  };
  hire_.command(ZPInterfaceConfig::RESUME_LIST, parameters).readPage(whateverTheCode(resumesOf), reply);
}

void ZPResumeModel::setRead(const ZPResumePtr& resume) {
  if (!resume || resume->id == 0) return;
  // Remembered before the change, so that a failed request can't turn a résumé that was already
  // read back to unread.
  const bool wasRead = resume->isRead;
  mark(resume, true);
  broadcast(ZPMessageEvent::STORE_READ_CARD, resume);
  // If an unread résumé isn't confirmed, told || wasRead is false and mark() makes it unread
  // again, with a second READ_CHANGED.
  hire_.command(ZPInterfaceConfig::RESUME_READ, {{"uid", userInfo->selfUid}, {"rid", resume->id}})
      .confirm([=, this](const Outcome<Nothing>& told) { mark(resume, told || wasRead); });
}

void ZPResumeModel::mark(const ZPResumePtr& resume, bool isRead) {
  // Broadcasts only a real change, so a confirmation of what is already shown causes no further
  // event.
  if (std::exchange(resume->isRead, isRead) != isRead) broadcast(ZPResumeListEvent::READ_CHANGED, resume);
}

}  // namespace velmora
