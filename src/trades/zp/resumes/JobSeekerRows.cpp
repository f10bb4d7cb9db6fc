/*
 * Turns three kinds of inbox records into rows with one layout. Each renderer condenses its record
 * into a Shown, choosing the texts, the styles and whether there is a phone number, and
 * JobSeekerLines writes that into labels that it has created once. Each call of its show()
 * replaces what the previous call has set, so nothing of an earlier record remains.
 */
#include "zp/resumes/JobSeekerRows.h"

#include "contacts/KeptMessage.h"
#include "screens/Columns.h"
#include "ui/styles/LabelStyles.h"
#include "utils/TimeShift.h"
#include "zp/resumes/SeekerCallButton.h"
#include "zp/stream/Stream.h"

namespace velmora {
namespace {

constexpr double NOTE_GAP = 16, SEEKER_LINE_GAP = 4;
// The greatest width of a name in each kind of row. The rest of the line is for the note behind it.
constexpr double RESUME_NAME_WIDTH = 270, VIEWER_NAME_WIDTH = 190, TALKER_NAME_WIDTH = 350;

QString personalLine(const ZPResumeVo& resume) {
  // An age of 0 or less counts as unknown. Empty facts are removed so that no separator is left
  // over: no district, 女, 28 and 本科 give "女 / 28岁 / 本科".
  const QString age = resume.age > 0 ? QString::number(resume.age) + "岁" : QString();
  QStringList facts{resume.district, resume.sex, age, resume.educational};
  facts.removeAll("");
  return facts.join(" / ");
}

QString jobOfInterest(const QString& job) {
  return "关注职位：" + job;
}

}  // namespace

JobSeekerLines::JobSeekerLines(double longestName) : texts_(add<VGroup>()), call_(add<SeekerCallButton>()) {
  fillParent();
  texts_->setMiddleLeft(PlainRow::MARGIN);
  texts_->setGap(SEEKER_LINE_GAP);

  const auto headline = addLine(*texts_, NOTE_GAP);
  name_ = headline->add<Label>();
  name_->setMaxSize(longestName, TextBlock::UNBOUNDED);
  note_ = headline->add<Label>();
  note_->setPercentWidth(100);
  for (auto& line : lines_) {
    line = texts_->add<Label>();
    line->setPercentWidth(100);
  }

  call_->setRight(0);
  call_->addEventListener(TouchEvent::CLICK, [this](EventObject& tap) {
    tap.stopPropagation();
    dispatchEvent(CallEvent(MESSAGE_CALL_PHONE, true, false, phone_));
  });
}

void JobSeekerLines::show(const Shown& shown) {
  // simplified() turns line feeds and runs of spaces into single spaces, so a message of several
  // lines becomes one line.
  const auto write = [](Label& label, const Style& style, const QString& text) {
    label.setStyle(style);
    label.setText(text.simplified());
  };
  write(*name_, shown.nameStyle, shown.name);
  write(*note_, shown.noteStyle, shown.note);
  // value(i) gives an empty text past the end of the list. A row with one line thus blanks its
  // second label and takes it out of the layout; a third text would not be shown.
  for (int i = 0; i < std::ssize(lines_); ++i) {
    write(*lines_[i], shown.lineStyle, shown.lines.value(i));
    lines_[i]->setIncludeInLayout(i < shown.lines.size());
  }
  phone_ = shown.phone;
  call_->setVisible(!phone_.isEmpty());
  // Depends on the visibility set just above: the texts end before the button if there is one, and
  // otherwise at the plain margin.
  texts_->setRight(call_->visible() ? SeekerCallButton::WIDTH + NOTE_GAP : PlainRow::MARGIN);
}

ZPResumeItemRenderer::ZPResumeItemRenderer() : JobSeekerRow(RESUME_NAME_WIDTH) {}

QString ZPResumeItemRenderer::idOf(const ZPResumeVo& resume) {
  // Résumé 7 with delivery 3 gives "7/3". A negative resumeID means that there is no résumé to
  // identify.
  return resume.resumeID < 0 ? QString() : QString("%1/%2").arg(resume.resumeID).arg(resume.id);
}

void ZPResumeItemRenderer::show(const ZPResumeVo& resume) {
  using namespace styles;
  if (resume.isClose)
    return lines->show({resume.name, {}, {"该求职者已关闭简历"}, GrayLabel_34, GrayLabel_30, GrayLabel_30});
  // The first flag that is set decides the word before the date, in the order given, downloaded,
  // grouped. The job's caption ignores isGive: a résumé that is both given and downloaded shows
  // "赠送：" with "求职意向：".
  const QString event = resume.isGive ? "赠送：" : resume.isDownload ? "更新：" : resume.isGroup ? "操作：" : "投递：";
  const QString job = (resume.isDownload || resume.isGroup ? "求职意向：" : "应聘职位：") + resume.applyJob;
  lines->show({.name = resume.name,
               .note = event + resume.updateDate,
               .lines = {personalLine(resume), job},
               .nameStyle = BlackLabel_34,
               .noteStyle = GrayLabel_30,
               .lineStyle = resume.isRead ? GrayLabel_30 : BlackLabel_30,
               .phone = resume.Phone});
}

ZPJobseekerPhoneRenderer::ZPJobseekerPhoneRenderer() : JobSeekerRow(VIEWER_NAME_WIDTH) {}

QString ZPJobseekerPhoneRenderer::idOf(const ZPJobseekerPhoneVo& record) {
  const ZPResumeVo& seeker = *record.seeker;
  return QString("%1/%2/%3/").arg(seeker.id).arg(seeker.resumeID).arg(seeker.sortDate) + seeker.ruserId;
}

void ZPJobseekerPhoneRenderer::show(const ZPJobseekerPhoneVo& record) {
  const ZPResumeVo& seeker = *record.seeker;
  const QString time = seeker.sortDate > 0 ? DistanceTimeNow::getFormatTime(seeker.sortDate) : QString();
  JobSeekerLines::Shown shown{.name = seeker.name,
                              .note = "查看了您的电话 (" + time + ")",
                              .lines = {jobOfInterest(seeker.applyJob)},
                              .nameStyle = styles::BlackLabel_34,
                              .noteStyle = styles::GrayLabel_30,
                              .lineStyle = styles::GrayLabel_30};
  // An anonymous viewer keeps the single job line and has no call button, because `phone` stays
  // empty. For the others the personal line goes above the job.
  if (!record.isAnonymous()) {
    shown.lines.prepend(personalLine(seeker));
    shown.phone = seeker.Phone;
  }
  lines->show(shown);
}

ZPJobseekerChatRenderer::ZPJobseekerChatRenderer() : JobSeekerRow(TALKER_NAME_WIDTH) {}

void ZPJobseekerChatRenderer::show(const RecentMessageListVo& talk) {
  // Cuts the states off the end of the title, so the title must end with them and be at least as
  // long, as chopped() requires. They are put back after the name has been shortened, which keeps
  // them whole.
  const QString name = talk.title.chopped(talk.states.size());
  QStringList said{KeptMessage::line(talk.newMessageDis)};
  if (const auto job = ZPChatVO::jobOf(talk.partner->businessData)) said.prepend(jobOfInterest(*job));
  lines->show({.name = (name.contains("访客足迹") ? name : shortVisitorName(name)) + talk.states,
               .note = "和您交谈（" + DistanceTimeNow::getFormatTime(KeptMessage::timeOf(talk)) + "）",
               .lines = said,
               .nameStyle = styles::BlackLabel_34_title,
               .noteStyle = styles::GrayLabel_30_number,
               .lineStyle = styles::GrayLabel_30});
}

}  // namespace velmora
