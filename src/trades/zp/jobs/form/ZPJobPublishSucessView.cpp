/*
 * Builds the screen that follows a successful publication and leads on from it. The origin given
 * to the constructor steers both leave() and manageJobs(), while the résumé search is the same for
 * every origin.
 */
#include "zp/jobs/form/ZPJobPublishSucessView.h"

#include "events/Reports.h"
#include "screens/Columns.h"
#include "ui/component/BitmapImage.h"
#include "ui/component/ViewNavigator.h"
#include "ui/styles/LabelStyles.h"
#include "zp/Reports.h"
#include "zp/ZPEvents.h"
#include "zp/ZPStyles.h"
#include "zp/jobs/ZPJobEvent.h"

namespace velmora {
namespace {

constexpr double SUCCESS_TOP = 90, SUCCESS_MARGIN = 60, SUCCESS_GAP = 24, STEPS_GAP = 70;
constexpr Style ZPYellowButton_34 = buttonStyle(0xFFAF24, 0xD6931E, styles::WhiteText_34);
constexpr Style YellowText_34{.color = 0xFFAF24, .size = 34, .fontName = fonts::LIGHT, .maxLines = 1};
constexpr Style ZPWhiteButton_34 = buttonStyle(0xFFFFFF, 0xB2ACA8, YellowText_34);

}  // namespace

ZPJobPublishSucessView::ZPJobPublishSucessView(int origin) : Screen("发布成功"), origin_(origin) {
  const auto column = body->add<VGroup>();
  column->setTop(SUCCESS_TOP);
  column->setSides(SUCCESS_MARGIN);
  column->setGap(SUCCESS_GAP);
  column->setHorizontalAlign(BoxLayout::MIDDLE);
  column->add<BitmapImage>("resource3_0/post/published.png");
  column->add<Label>(styles::BlackLabel_40_center_wrap, "恭喜，职位发布成功！")->setPercentWidth(100);
  for (const char* line : {"求职者的简历会第一时间送到消息里", "想更快招到人，可以主动搜索简历"})
    column->add<Label>(styles::GrayLabel_28_center_wrap, line)->setPercentWidth(100);
  // The buttons get a column of their own, so that STEPS_GAP can set them apart from the text
  // above.
  const auto steps = addColumn(*column, SUCCESS_GAP);
  steps->setPaddingTop(STEPS_GAP);
  addWideButton(*steps, ZPYellowButton_34, "搜索简历", [this] { searchResumes(); });
  addWideButton(*steps, ZPWhiteButton_34, "管理职位", [this] { manageJobs(); });
}

void ZPJobPublishSucessView::leave() {
  // After a batch, the navigator goes back to the first view, and no update of the list is
  // broadcast.
  if (origin_ == PublishOrigin::BATCH) return ViewNavigator::instance().popToFirstView(MotionType::SLIDE_TO_RIGHT);
  close();
  // For origins other than the desk and a batch, tells listeners that the list of published jobs
  // has changed.
  if (origin_ != PublishOrigin::DESK) Framework::getInstance().broadcast(ZPJobEvent::UPDATA_PUBLISH_LIST_DATA);
}

void ZPJobPublishSucessView::searchResumes() {
  // Keeps this screen alive until the method ends, even if the broadcast or close() drops the last
  // other reference.
  const auto held = shared_from_this();
  ZPReport::withKind(ReportLogData::SHOW_RESUME_SEARCH_VIEW_CLICK);
  ZPReport::withKindField(ReportLogData::ZP_SEARCH_RESUME_NOW);
  Framework::getInstance().broadcast(ZPEvent::SHOW_RESUME_SEARCH_VIEW_EVENT);
  close();
}

void ZPJobPublishSucessView::manageJobs() {
  ZPReport::withKind(ReportLogData::SHOW_JOBMANAGER_CLICK);
  // Going back also broadcasts the update of the list. For other origins the list is opened by an
  // event, and this method does not close the screen.
  if (origin_ == PublishOrigin::JOB_LIST) return leave();  // the job list is the screen below
  Framework::getInstance().broadcast(ZPEvent::SHOW_JOB_LIST_VIEW);
}

}  // namespace velmora
