/*
 * Creates an entry for each line of JOB_ENTRIES once and then reuses them for whichever job is
 * shown. show() takes the offered actions from the job, sets what is visible and requests a
 * layout, in which layoutContents() places the offered entries two to a line. A tap becomes a
 * ZPObjectEvent that carries the job of the last show(), so show() has to come before the first
 * tap. heightFor() uses the same measures as the layout, and both must change together.
 */
#include "zp/jobs/list/JobItemMenu.h"

#include "ui/component/Button.h"
#include "ui/styles/views/ButtonStyles.h"

namespace velmora {
namespace {

constexpr int ENTRIES_IN_A_LINE = 2;
constexpr double ENTRY_HEIGHT = 80, ENTRY_MARGIN = 30, ENTRY_GAP = 14, ENTRY_DOT = 25, JOB_MENU_PADDING = 8;
constexpr double ENTRY_PRESSED_ALPHA = 0.5;
constexpr QRgb JOB_MENU_GROUND = 0x485A68, ENTRY_DOT_COLOR = 0xFF5A00;

// The order here does not decide the order on the screen, which follows ZPJobDataVo::actions().
// Each action that actions() can offer needs a line here, because the layout looks it up with
// at(), which throws if it is absent.
constexpr struct {
  JobAction action;
  const char *label, *icon;
} JOB_ENTRIES[] = {
    {JobAction::RESUMES, "应聘简历", "resource3_0/zp/job_resume.png"},
    {JobAction::LOOK, "查看", "resource3_0/zp/job_look.png"},
    {JobAction::REFRESH, "刷新", "resource3_0/zp/job_update.png"},
    {JobAction::PROMOTE, "设置精品", "resource3_0/zp/job_set_jing_pin.png"},
    {JobAction::DEMOTE, "下架", "resource3_0/zp/job_delete_jing_zhun.png"},
    {JobAction::CLOSE, "关闭", "resource3_0/zp/job_close.png"},
    {JobAction::RECOVER, "恢复", "resource3_0/zp/job_open.png"},
    {JobAction::EDIT, "修改", "resource3_0/zp/modify.png"},
    {JobAction::SHARE, "分享", "resource3_0/zp/share.png"},
};

}  // namespace

JobMenuDot::JobMenuDot() {
  setSize(ENTRY_DOT, ENTRY_DOT);
  graphics().beginFill(ENTRY_DOT_COLOR);
  graphics().drawCircle(ENTRY_DOT / 2, ENTRY_DOT / 2, ENTRY_DOT / 2);
}

class JobItemMenu::Entry : public HGroup {
 public:
  Entry(const QString& icon, const QString& label) {
    // Touches on the icon, the label or the dot count as touches on the whole entry.
    mouseChildren = false;
    setBackgroundColor(JOB_MENU_GROUND);
    setPaddingLeft(ENTRY_MARGIN);
    setGap(ENTRY_GAP);
    setVerticalAlign(BoxLayout::MIDDLE);
    add<BitmapImage>(icon);
    add<Label>(*views::BackButtonStyle.textStyle, label);
    dot = add<JobMenuDot>();
    addEventListener(TouchEvent::DOWN, [this](EventObject&) { setAlpha(ENTRY_PRESSED_ALPHA); });
    // A finger that slides off the entry sends OUT and not UP to it, so both have to end the
    // pressed look.
    for (const char* type : {TouchEvent::UP, TouchEvent::OUT})
      addEventListener(type, [this](EventObject&) { setAlpha(1); });
  }

  std::shared_ptr<JobMenuDot> dot;
};

JobItemMenu::JobItemMenu() {
  setBackgroundColor(JOB_MENU_GROUND);
  for (const auto& kind : JOB_ENTRIES) {
    entries_[kind.action] = add<Entry>(kind.icon, kind.label);
    if (kind.action != JobAction::REFRESH)
      entries_[kind.action]->tapGuardMs = kind.action == JobAction::PROMOTE ? LOOK_MS : DOUBLE_TAP_MS;
    // `kind` is captured by reference, which stays valid because JOB_ENTRIES exists as long as the
    // program. jobItemData is read at the tap and not here, where it is still null.
    entries_[kind.action]->addEventListener(TouchEvent::CLICK, [this, &kind](EventObject& tap) {
      tap.stopPropagation();  // the row must not react to the tap, too
      dispatchEvent(ZPObjectEvent(kind.action, jobItemData));
    });
  }
}

double JobItemMenu::heightFor(const ZPJobDataVo& job) {
  // Rounds up to whole lines: 5 actions give 5 / 2 = 2.5, so 3 lines, and 3 * 80 + 2 * 8 = 256.
  // Without the cast the integer division would drop the last, half-filled line.
  return std::ceil(double(job.actions().size()) / ENTRIES_IN_A_LINE) * ENTRY_HEIGHT + 2 * JOB_MENU_PADDING;
}

void JobItemMenu::show(const JobPointer& job) {
  jobItemData = job;
  offered_ = job->actions();
  for (const auto& [action, entry] : entries_) {
    entry->setVisible(offered_.contains(action));
    entry->dot->setVisible((action == JobAction::RESUMES && job->unreadnum > 0) ||
                           (action == JobAction::SHARE && job->firstShare));
  }
  // The offered entries may have changed, and with them their places.
  invalidateDisplayList();
}

void JobItemMenu::layoutContents(double width, double) {
  const double column = width / ENTRIES_IN_A_LINE;
  // All entries get the same left margin. In a narrow window it shrinks, so that the widest entry is not cut. Each
  // entry ends with a JobMenuDot, which counts as a part of its width even while it is hidden.
  double margin = ENTRY_MARGIN;
  for (const JobAction action : offered_) {
    const Entry& entry = *entries_.at(action);
    // Preferred width less padding is what the entry needs without a margin. Example: in a column
    // of 200, an entry of 220 with a padding of 30 leaves 200 - 220 + 30 = 10, so the margin of
    // all entries falls to 10. The result does not depend on the padding set by an earlier layout,
    // so the margin can grow again in a wider window.
    margin = std::clamp(column - entry.preferredWidth() + entry.paddingLeft(), 0.0, margin);
  }
  for (int place = 0; place < offered_.size(); ++place) {
    Entry& entry = *entries_.at(offered_[place]);
    const int line = place / ENTRIES_IN_A_LINE, across = place % ENTRIES_IN_A_LINE;
    if (margin != entry.paddingLeft()) entry.setPaddingLeft(margin);
    setElementSize(entry, column, ENTRY_HEIGHT);
    setElementPosition(entry, across * column, JOB_MENU_PADDING + line * ENTRY_HEIGHT);
  }
}

}  // namespace velmora
