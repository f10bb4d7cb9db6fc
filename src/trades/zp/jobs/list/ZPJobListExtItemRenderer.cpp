/*
 * Shows a job as a row with a title line, three facts and, while isShowMenu is set, a menu below
 * them. show() fills the parts from the record and hands the flag to showMenu(), which creates the
 * menu when it is first needed. measure() reads the same flag to make the row higher, so a change
 * of isShowMenu needs both a new show() and a new measurement. layoutContents() then divides the
 * line of facts between visits and state.
 */
#include "zp/jobs/list/ZPJobListExtItemRenderer.h"

#include "model/ZPUserInfo.h"

namespace velmora {
namespace {

constexpr int BIG_TEXT_SIZE = 34, SMALL_TEXT_SIZE = 30, MOST_UNREAD_SHOWN = 99;
constexpr QRgb TITLE_TEXT_COLOR = 0x292929, OTHER_TEXT_COLOR = 0x8A8A8A, STATE_TEXT_COLOR = 0x777777;
constexpr double JOB_TITLE_TOP = 18, JOB_TITLE_HEIGHT = 48, JOB_TITLE_GAP = 10, JOB_ARROW_ROOM = 76, JOB_ARROW_TOP = 52;
constexpr double JOB_FACTS_TOP = 76, JOB_VIEWS_LEFT = 114, JOB_STATE_LEFT = 330;

constexpr Style jobText(QRgb color, int size) {
  return {.color = color, .size = size, .fontName = fonts::LIGHT, .maxLines = 1};
}
constexpr Style ACTIVE_JOB_TITLE = jobText(TITLE_TEXT_COLOR, BIG_TEXT_SIZE);
constexpr Style RESTING_JOB_TITLE = jobText(OTHER_TEXT_COLOR, BIG_TEXT_SIZE);
constexpr Style JOB_FACT = jobText(OTHER_TEXT_COLOR, SMALL_TEXT_SIZE);
constexpr Style JOB_STATE = jobText(STATE_TEXT_COLOR, SMALL_TEXT_SIZE);

// Other job types leave the label empty.
QString kindText(int jobtype) {
  return jobtype == ZPUserJobType::FULLTIME_JOB ? "全职" : jobtype == ZPUserJobType::PARTTIME_JOB ? "兼职" : "";
}

QString stateText(const ZPJobDataVo& job) {
  switch (job.standing()) {
    case ZPJobDataVo::UNDER_REVIEW:
      return "审核中";
    case ZPJobDataVo::CLOSED:
      return "已关闭";
    case ZPJobDataVo::REJECTED:
      return "未通过审核";
    case ZPJobDataVo::RETURNED:
      return "返回修改";
    // This is an open job, which shows when it was updated and not a state.
    default:
      return job.updatetime + "更新";
  }
}

}  // namespace

// The job's title, and behind it the premium flag and the unread count. The title is cut to leave them room.
class ZPJobListExtItemRenderer::TitleLine : public Component {
 public:
  void show(const ZPJobDataVo& job) {
    title_->setText(job.jobtitle);
    title_->setStyle(job.jobstate == ZPJobDataVo::ACTIVE ? ACTIVE_JOB_TITLE : RESTING_JOB_TITLE);
    flag_->setVisible(job.jobclass == ZPJobDataVo::PREMIUM);
    // Higher counts are shown as 99, so 150 unread résumés appear as 99. This limits the width
    // that the count takes from the title.
    unread_->setCount(std::min(job.unreadnum, MOST_UNREAD_SHOWN));
    invalidateDisplayList();
  }

 private:
  void layoutContents(double width, double height) override {
    // The order is the order on the screen, from left to right.
    const std::array<Element*, 3> parts{title_.get(), flag_.get(), unread_.get()};
    // What is left for the title once each visible part behind it has its width and a gap.
    // Example: with a width of 500, a flag of 40 and no count, it is 500 - 40 - 10 = 450.
    double room = width;
    for (Element* const part : parts)
      if (part != title_.get() && part->visible()) room -= getElementPreferredWidth(*part) + JOB_TITLE_GAP;
    // Cut a long title, so that the premium flag and the unread count behind it have room.
    title_->setMaxSize(room, height);
    double left = 0;
    for (Element* const part : parts) {
      if (!part->visible()) continue;
      // A title that wants 600 gets the 450 from the example above, and the flag follows at 460. A
      // title of 300 keeps its width, and the flag moves up to 310.
      const double wide = std::min(getElementPreferredWidth(*part), room), high = getElementPreferredHeight(*part);
      setElementSize(*part, wide, high);
      setElementPosition(*part, left, (height - high) / 2);
      left += wide + JOB_TITLE_GAP;
    }
  }

  const std::shared_ptr<Label> title_ = add<Label>();
  const std::shared_ptr<BitmapImage> flag_ = add<BitmapImage>("resource3_0/zp/job_yan_icon.png");
  const std::shared_ptr<widgets::MessageDigital> unread_ = add<widgets::MessageDigital>();
};

ZPJobListExtItemRenderer::ZPJobListExtItemRenderer()
    : RecordRow(ITEM_HEIGHT),
      title_(content->add<TitleLine>()),
      kind_(addFact(MARGIN)),
      views_(addFact(JOB_VIEWS_LEFT)),
      state_(addFact(JOB_STATE_LEFT)),
      arrow_(content->add<BitmapImage>()) {
  title_->setLeft(MARGIN);
  title_->setRight(JOB_ARROW_ROOM);
  title_->setTop(JOB_TITLE_TOP);
  title_->setHeight(JOB_TITLE_HEIGHT);
  // With both sides set, the state reaches from its left edge to the margin. layoutContents()
  // moves only the left edge.
  state_->setRight(MARGIN);
  arrow_->setRight(MARGIN);
  arrow_->setTop(JOB_ARROW_TOP);
}

std::shared_ptr<Label> ZPJobListExtItemRenderer::addFact(double left) {
  const auto fact = content->add<Label>(JOB_FACT);
  fact->setLeft(left);
  fact->setTop(JOB_FACTS_TOP);
  return fact;
}

// Rows can be shown again with another job, so each part is set here, even if it has not changed.
void ZPJobListExtItemRenderer::show(const ZPJobDataVo& job) {
  title_->show(job);
  kind_->setText(kindText(job.jobtype));
  views_->setText(QString("浏览%1次").arg(job.looknum));
  state_->setText(stateText(job));
  state_->setStyle(job.standing() == ZPJobDataVo::OPEN ? JOB_FACT : JOB_STATE);
  showMenu(job.isShowMenu);
  invalidateDisplayList();
}

void ZPJobListExtItemRenderer::showMenu(bool open) {
  arrow_->setSource(open ? "resource3_0/zp/icon_up.png" : "resource3_0/zp/icon_down.png");
  if (open && !menu_) {
    // Most of the cost of a menu is saved for rows that are never opened. The menu takes the space
    // below the fixed part of the row, which exists only because measure() adds it.
    menu_ = content->add<JobItemMenu>();
    menu_->fillBetween(ITEM_HEIGHT, 0);
  }
  if (menu_) menu_->setVisible(open);
  // The menu keeps a shared pointer to the job for its events, while show() receives only a
  // reference. Hence the pointer comes from data().
  if (open) menu_->show(std::static_pointer_cast<ZPJobDataVo>(data()));
}

// Keeps the job's state readable in a narrow window: moves the state to the left, and cuts off the number of visits
// before it.
void ZPJobListExtItemRenderer::layoutContents(double width, double height) {
  // Example: if 600 is left after the margin, a state of 200 could start at 400 but stays at 330.
  // A state of 350 starts at 250, and the visits get 250 - 114 - 10 = 126. The state never starts
  // left of 114, where the visits have no width at all.
  const double left = std::clamp(width - MARGIN - state_->preferredWidth(), JOB_VIEWS_LEFT, JOB_STATE_LEFT);
  state_->setLeft(left);
  views_->setWidth(std::max(0.0, left - JOB_VIEWS_LEFT - JOB_TITLE_GAP));
  // Comes last, so that it already works with the new left edge and width.
  RecordRow::layoutContents(width, height);
}

void ZPJobListExtItemRenderer::measure() {
  RecordRow::measure();
  // The row can be measured before it has a record. With an open menu of 5 entries the height is
  // 133 + 256 = 389.
  if (data() && record<ZPJobDataVo>().isShowMenu)
    setMeasuredSize(measuredWidth(), ITEM_HEIGHT + JobItemMenu::heightFor(record<ZPJobDataVo>()));
}

}  // namespace velmora
