/*
 * Shows the résumés received for one job. The screen only wraps a ResumesOfJob page, which gives
 * the common list page its own requests and texts, adds a line with the job's title and fixes the
 * filter to that job.
 */
#include "zp/resumes/ZPResumeListViewByJobId.h"

#include "events/Reports.h"
#include "runtime/Limits.h"
#include "screens/Columns.h"
#include "ui/styles/LabelStyles.h"
#include "zp/resumes/InboxPages.h"

namespace velmora {
namespace {

constexpr int LONGEST_JOB_TITLE = 10;
constexpr double JOB_LINE_HEIGHT = 72, JOB_LINE_GAP = 10;
constexpr QRgb JOB_LINE_GROUND = 0xF5F1EB;

class ResumesOfJob : public ResumeListPage {
 public:
  ResumesOfJob(qint64 jobId, const QString& jobTitle)
      : ResumeListPage({.firstPage = ZPResumeListEvent::GET_RESUME_DATA_BY_JOBID,
                        .nextPages = ZPResumeListEvent::GET_MORE_RESUME_JOBID,
                        .empty = "还没有收到过该职位下的应聘简历哦！",
                        .callReport = ReportLogData::ZPRESUMELISTBYJOBID_CALL}) {
    const auto line = addLine(*this, JOB_LINE_GAP);
    line->setBackgroundColor(JOB_LINE_GROUND);
    line->setHeight(JOB_LINE_HEIGHT);
    line->setPaddingLeft(PlainRow::MARGIN);
    line->add<Label>(styles::GrayLabel_30, "应聘");
    // A title of 10 characters stays whole; one of 11 is cut and gets three dots.
    line->add<Label>(styles::BlackLabel_30,
                     jobTitle.size() > LONGEST_JOB_TITLE ? limits::cut(jobTitle, LONGEST_JOB_TITLE) + "..." : jobTitle);
    line->add<Label>(styles::GrayLabel_30, "的简历");
    // Moves the list down by the height of the title line, which would otherwise cover its top.
    setBodyTop(JOB_LINE_HEIGHT);
    resumes->setFilter({{ResumeCriterion::JOB, jobId}});
  }
};

}  // namespace

ZPResumeListViewByJobId::ZPResumeListViewByJobId(const QString& jobId, const QString& jobTitle) : Screen("应聘简历") {
  // A jobId that isn't a number becomes 0, which is still sent as a filter, since only negative
  // ids are left out.
  body->add<ResumesOfJob>(jobId.toLongLong(), jobTitle);
}

}  // namespace velmora
