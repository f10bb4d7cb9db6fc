/*
 * Shows quick jobs in a panel that slides down over a dimmed backdrop. check() hands a request to
 * the gate, and when the gate reports quick jobs, setData() builds the tiles and starts the slide.
 * A tap on a tile or on the button for other jobs broadcasts an event and hides the view at once,
 * while closing slides the panel up first. All movement goes through dropped_, the part of the
 * panel that is in view, from 0 to 1.
 */
#include "zp/quick/ZPQuickJobListView.h"

#include "runtime/Scroller.h"
#include "ui/styles/ButtonStyles.h"
#include "zp/Reports.h"
#include "zp/ZPEvents.h"

namespace velmora {
namespace {

constexpr Style ZPQuickJobButtonTextStyle{.color = 0x363331, .size = 28, .fontName = fonts::LIGHT, .maxLines = 1};
constexpr Style ZPQuickJobSubmitTextStyle{.color = 0x664830, .size = 28, .fontName = fonts::LIGHT, .maxLines = 1};
constexpr Style ZPQuickJobButtonStyle{
    .normalBackgroundColor = 0xF5F1EB, .downBackgroundColor = 0xCCC6BB, .textStyle = &ZPQuickJobButtonTextStyle};
constexpr Style ZPQuickJobSubmitStyle{
    .normalBackgroundColor = 0xF5F1EB, .downBackgroundColor = 0xCCC6BB, .textStyle = &ZPQuickJobSubmitTextStyle};

constexpr double STRIP_MARGIN = 25, STRIP_GAP = 20, STRIP_BACKDROP_ALPHA = 0.5, MOST_TILES_HEIGHT = 400;
constexpr double QUICK_TILE_HEIGHT = 76, STRIP_CLOSE_WIDTH = 100;
constexpr double STRIP_CLOSE_INSET = 18;  // empty space beside the close button's caption
// Three tiles and two gaps fill a row.
constexpr double QUICK_TILE_PERCENT = 100.0 * 7 / 23, QUICK_GAP_PERCENT = 100.0 / 23;
constexpr int TILES_IN_ROW = 3;
constexpr Tween::How STRIP_SLIDE{.seconds = 0.3};

}  // namespace

ZPQuickJobListView::ZPQuickJobListView(const std::shared_ptr<PublishGate>& gate) : gate_(gate) {
  fillBetween(0, 0);
  // Cuts off the part of the panel that is still above the top edge during a slide.
  setClipped(true);
  setVisible(false);
  backdrop_->fillParent();
  backdrop_->setBackgroundColor(0x000000);
  backdrop_->setBackgroundAlpha(STRIP_BACKDROP_ALPHA);
  backdrop_->addEventListener(TouchEvent::CLICK, [this](EventObject&) { closeButtonClick(); });
  addPanel();
  gate_->onQuickJobs = bound([this](const QuickJobs& jobs) { setData(jobs); });
}

// Also ignores requests while the panel slides shut, because the view stays visible until the
// slide has ended.
void ZPQuickJobListView::check(const PublishCheck& request) {
  if (!visible()) gate_->check(request);
}

void ZPQuickJobListView::addPanel() {
  listGroup->setPercentWidth(100);
  listGroup->setBackgroundColor(0xFFFFFF);
  listGroup->setGap(STRIP_GAP);
  listGroup->setPadding(STRIP_MARGIN, STRIP_GAP);
  listGroup->setPaddingBottom(STRIP_MARGIN);

  const auto head = listGroup->add<Group>();
  head->setPercentWidth(100);
  head->add<Label>(styles::BlackLabel_30, "选择一个职位，快速发布")->setVerticalCenter(0);
  const auto closeButton = head->add<Button>(styles::WhiteButtonClickStyle, "收起");
  // Pushes the button out by the empty space beside its caption, so that the caption lines up with
  // the margin.
  closeButton->setRight(-STRIP_CLOSE_INSET);
  closeButton->setSize(STRIP_CLOSE_WIDTH, QUICK_TILE_HEIGHT);
  closeButton->addEventListener(TouchEvent::CLICK, [this](EventObject&) { closeButtonClick(); });

  dataGroup->setGap(STRIP_GAP);
  const auto scroller = listGroup->add<Scroller>();
  scroller->setViewport(dataGroup);
  scroller->setPercentWidth(100);
  scroller->setMaxSize(std::numeric_limits<double>::max(), MOST_TILES_HEIGHT);

  const auto other = listGroup->add<Button>(ZPQuickJobSubmitStyle, "发布其他职位");
  other->fillWidth(QUICK_TILE_HEIGHT);
  other->addEventListener(TouchEvent::CLICK, [this](EventObject&) {
    Framework::getInstance().broadcast(ZPDeskEvent::SHOW_PUBLISH_VIEW_EVENT, gate_->origin());
    setVisible(false);
    ZPReport::withKind(ZPReportLogData::ONEBATCHPUBLISH_OTHER_CLICK);
  });
}

// Replaces the tiles of an earlier answer. The cast in the loop holds because dataGroup gets its
// children only here, and they are all HGroups.
void ZPQuickJobListView::setData(const QuickJobs& jobs) {
  while (dataGroup->numChildren() > 0) static_cast<HGroup&>(*dataGroup->childAt(0)).destroy();
  // With 8 jobs, an empty row comes before the seventh; with 7, the rows hold 3, 3 and 1 without
  // one.
  for (int first = 0; first < jobs.size(); first += TILES_IN_ROW) {
    // Separate the jobs into blocks of six by an empty row. A single last job stays in the block before it.
    if (first > 0 && first % (2 * TILES_IN_ROW) == 0 && first + 1 < jobs.size()) dataGroup->add<HGroup>();
    const auto row = dataGroup->add<HGroup>();
    row->setPercentWidth(100);
    // The gaps are children with a share of the width, see addTile(): 3 * 7/23 + 2 * 1/23 fill the
    // row, so a gap of its own would be too much.
    row->setGap(0);
    for (const QuickJobVo& job : jobs.mid(first, TILES_IN_ROW)) addTile(*row, job);
  }
  setVisible(true);
  slide(0, 1);
  ZPReport::withKind(ZPReportLogData::ONEBATCHPUBLISH_JOBITEM_SHOW);
}

void ZPQuickJobListView::addTile(HGroup& row, const QuickJobVo& job) {
  if (row.numChildren() > 0) row.add<Group>()->setPercentWidth(QUICK_GAP_PERCENT);
  const auto tile = row.add<Button>(ZPQuickJobButtonStyle, job.jobTitle);
  tile->fixLabelLength = true;
  tile->setPercentWidth(QUICK_TILE_PERCENT);
  tile->setHeight(QUICK_TILE_HEIGHT);
  tile->addEventListener(TouchEvent::CLICK, [this, job](EventObject&) {
    Framework::getInstance().broadcast(ZPEvent::SHOW_QUICK_PUBLISH_VIEW, job);
    setVisible(false);
    ZPReport::withKind(ZPReportLogData::ONEBATCHPUBLISH_JOB_SELECT);
  });
}

// Starts from the current position, so that closing during the opening slide does not make the
// panel jump: at 0.4, it goes from 0.4 to 0.
void ZPQuickJobListView::closeButtonClick() {
  slide(dropped_, 0, [this] { setVisible(false); });
}

void ZPQuickJobListView::slide(double from, double to, std::function<void()> done) {
  const auto drop = [this](double part) {
    dropped_ = part;
    invalidateDisplayList();
  };
  // Takes the start position at once, before the tween's first step.
  drop(from);
  slide_.run(from, to, STRIP_SLIDE, drop, std::move(done));
}

void ZPQuickJobListView::layoutContents(double, double) {
  // For a panel 300 high, a dropped_ of 0 gives -300, just out of view, 0.5 gives -150 and 1 gives
  // 0.
  listGroup->move(0, (dropped_ - 1) * listGroup->height());
  backdrop_->setAlpha(dropped_);
}

}  // namespace velmora
