/*
 * Loads the given page, or a default one from the web server, above a search button that stays
 * hidden until the page has come. A tap is reported, closes the screen without a motion and then
 * announces the résumé search.
 */
#include "zp/desk/ZPReceiveResumeView.h"

#include "events/Reports.h"
#include "model/Settings.h"
#include "mvc/Framework.h"
#include "screens/web/PageFrame.h"
#include "ui/styles/ButtonStyles.h"
#include "zp/Reports.h"
#include "zp/ZPEvents.h"

namespace velmora {
namespace {

constexpr char USUAL_PAGE[] = "/zhaopin/freeresume";
constexpr qint64 FIRST_DEADLINE_MS = 60'000;
constexpr double SEARCH_HEIGHT = 88, SEARCH_MARGIN = 30;

}  // namespace

ZPReceiveResumeView::ZPReceiveResumeView(const QString& url) : Screen("领取简历") {
  const auto page = body->add<PageFrame>();
  // Leaves 88 + 2 * 30 = 148 at the bottom for the button and its margins.
  page->setBottom(SEARCH_HEIGHT + 2 * SEARCH_MARGIN);
  const auto getResumeButton = body->add<Button>(styles::YellowButton_34, "立即搜索简历");
  getResumeButton->setSides(SEARCH_MARGIN);
  getResumeButton->setBottom(SEARCH_MARGIN);
  getResumeButton->setHeight(SEARCH_HEIGHT);
  getResumeButton->setVisible(false);
  getResumeButton->addEventListener(TouchEvent::CLICK, [this](EventObject&) { search(); });
  page->onEnd = [getResumeButton](bool hasCome) { getResumeButton->setVisible(hasCome); };
  page->load(url.isEmpty() ? Settings::instance().webServer + USUAL_PAGE : url, FIRST_DEADLINE_MS);
}

void ZPReceiveResumeView::search() {
  // Keeps this screen alive to the end of the method, as close() may release the last other
  // reference to it.
  const auto held = shared_from_this();
  ZPReport::withKindField(ReportLogData::ZP_SEARCH_RESUME_NOW);
  closingMotion = MotionType::NONE;
  close();
  Framework::getInstance().broadcast(ZPEvent::SHOW_RESUME_SEARCH_VIEW_EVENT);
}

}  // namespace velmora
