/*
 * Joins the search bar, the start page, the result page and the quota bar into one screen.
 * searchVO holds the current search: filters and city changes write to it, and search() then
 * brings the keyword, the text field and the visible page into line and passes it to the result
 * view. Typed text, popular positions, filters and a restored search all take this path. The quota
 * bar is independent of it and is refreshed by events after which the figures may differ.
 */
#include "zp/search/ZPResumeSearchView.h"

#include "events/RechargeEvent.h"
#include "events/Reports.h"
#include "screens/Columns.h"
#include "ui/component/ViewNavigator.h"
#include "ui/styles/ButtonStyles.h"
#include "ui/widgets/NewSearchTextInput.h"
#include "zp/Reports.h"
#include "zp/cities/Cities.h"
#include "zp/packages/Packages.h"
#include "zp/resumes/Resumes.h"

namespace velmora {
namespace {

constexpr double SEARCH_BAR_HEIGHT = 104, SEARCH_MARGIN = 16, SEARCH_FIELD_HEIGHT = 72;
constexpr double CITY_WIDTH = 164, SEARCH_BUTTON_WIDTH = 120, QUOTA_HEIGHT = 64, QUOTA_MARGIN = 30;
constexpr double WIDTH_FOR_BOTH_QUOTAS = 660, QUOTA_LINE = 40;
constexpr QRgb SEARCH_GROUND = 0xF5F2F0, SEARCH_BAR_GROUND = 0xEDE8E2;

// Both texts are inserted into the HTML as they stand, so a caller must escape anything that could
// contain markup.
QString quotaText(const QString& caption, const QString& figure) {
  return "<font color='#6b6b6b'>" + caption + "</font><font  color='#7bc7eb' >" + figure + "</font>";
}

void pickSearchCity() {
  Framework::getInstance().broadcast(ZPEvent::SHOW_CITY_LIST_VIEW_EVENT, ZPCityListFromViewType::RESUME_SEARCH);
}

}  // namespace

ZPResumeSearchView::ZPResumeSearchView() : Screen("搜索简历") {
  body->setBackgroundColor(SEARCH_GROUND);
  // The pages come first because addQuotaBar() sets their lower edge through arrangeQuotas(). The
  // search bar has to exist before the last search is restored, since restore() writes to its
  // label and field.
  addPages();
  addSearchBar();
  addQuotaBar();
  ask(ZPResumeEvent::RESUME_GET_LAST_SEARCH_EVENT, {}, Cover::LOADING,
      [this](const LastResumeSearch& last) { restore(last); });
  hear(ZPEvent::CITY_CHANGE, [this](const DispLocal& city, ZPCityListFromViewType opener) {
    // The event also reports cities picked for other screens. Those must not change this search.
    if (opener == ZPCityListFromViewType::RESUME_SEARCH) setCity(city);
  });
  // Accepts any arguments, so one handler fits events that carry different data.
  const auto catchUp = [this](auto&&...) { reGetResumeRemainHandler(); };
  hear(ZPResumeEvent::PURCHASE_ENDED, catchUp);
  hear(IMEvent::RECHARGE_RESULT_CALLBACK, catchUp);
  hear(ZPResumeEvent::RESUME_DOWNLOAD_COMPLETE_EVENT, catchUp);
  hear(ZPResumeListEvent::GET_DEL_RESUME, [this](const ZPResumePtr& deleted) { resultView->remove(*deleted); });
  addEventListener(TOGGLE_CURRENT_VIEW, Listener(catchUp));
}

void ZPResumeSearchView::leave() {
  ViewNavigator::instance().popToFirstView(MotionType::SLIDE_TO_RIGHT);
}

void ZPResumeSearchView::addSearchBar() {
  const auto bar = addLine(*body, SEARCH_MARGIN);
  bar->setBackgroundColor(SEARCH_BAR_GROUND);
  bar->setHeight(SEARCH_BAR_HEIGHT);
  bar->setPadding(SEARCH_MARGIN, 0);

  cityLabel = bar->add<FilterButton>();
  cityLabel->setBackgroundColor(SEARCH_BAR_GROUND);
  cityLabel->setWidth(CITY_WIDTH);
  cityLabel->addEventListener(TouchEvent::CLICK, [](EventObject&) { pickSearchCity(); });

  searchInput = bar->add<NewSearchTextInput>();
  searchInput->setPrompt("职位或关键词");
  searchInput->setPercentWidth(100);
  searchInput->addEventListener(TouchEvent::DOWN, [this](EventObject&) { resultView->closeFilters(); });
  // The Enter key is heard on the inner text field, not on the widget around it, so the listener
  // is added only once creation is complete.
  searchInput->addEventListener(CREATION_COMPLETE, [this](EventObject&) {
    searchInput->textInput->addEventListener(TextField::ENTER, [this](EventObject&) { searchWhatIsTyped(); });
  });

  const auto searchButton = bar->add<Button>(styles::YellowButton_34, "搜索");
  searchButton->setWidth(SEARCH_BUTTON_WIDTH);
  searchButton->addEventListener(TouchEvent::CLICK, [this](EventObject&) { searchWhatIsTyped(); });
  // Has to stay last: a child added to the bar after this loop would keep its own height.
  for (int at = 0; at < bar->numChildren(); ++at) bar->childAt(at)->setHeight(SEARCH_FIELD_HEIGHT);
}

void ZPResumeSearchView::addPages() {
  startView = body->add<ZPResumeSearchStartView>([this](const QString& position) { search(position); });
  resultView = body->add<ZPResumeSearchResultView>();
  resultView->setVisible(false);
  resultView->onCity = pickSearchCity;
  // Writes the option to the field that the menu stands for, then searches again. The keyword is
  // what the text field contains now, even if it was typed after the last search.
  resultView->onOption = [this](ResumeOption ZPSearchDataVo::*field, const ResumeOption& option) {
    searchVO.*field = option;
    search(searchInput->text());
  };
  // Both pages take the same place below the search bar, and visibility decides which one is seen.
  // Their lower edge is set in arrangeQuotas(). Plain pointers let one loop handle two different
  // types.
  for (Panel* const page : std::initializer_list<Panel*>{startView.get(), resultView.get()}) {
    page->setPercentWidth(100);
    page->setTop(SEARCH_BAR_HEIGHT);
    page->setClipped(true);
  }
}

// --- Search

void ZPResumeSearchView::restore(const LastResumeSearch& last) {
  // The stored data replaces the whole search, including city and filters. The city is shown even
  // if nothing was searched yet; in that case the start page stays.
  searchVO = last.data;
  cityLabel->setLabel(searchVO.cityData.displocal_name);
  if (last.searched) search(searchVO.keyword);
}

void ZPResumeSearchView::setCity(const DispLocal& city) {
  searchVO.moveTo(city);
  cityLabel->setLabel(city.displocal_name);
  // While the start page is visible, a new city is only remembered for the next search. Once
  // results are shown, they are searched again for the new city.
  if (!startView->visible()) search(searchInput->text());
}

void ZPResumeSearchView::search(const QString& keyword) {
  searchVO.keyword = keyword;
  searchInput->setText(keyword);
  // The result page has a city button of its own in its filter row, so the one in the search bar
  // goes. Nothing in this class brings the start page back.
  cityLabel->setShown(false);
  startView->setVisible(false);
  resultView->setVisible(true);
  resultView->search(searchVO);
}

void ZPResumeSearchView::searchWhatIsTyped() {
  search(searchInput->text());
  ZPReport::withKindField(ReportLogData::ZP_SEARCH_BUTTON_CLICK);
}

// --- How many résumés can still be downloaded

void ZPResumeSearchView::addQuotaBar() {
  quotaBar_ = body->add<Group>();
  quotaBar_->setBackgroundColor(0xFFFFFF);
  quotaBar_->setPercentWidth(100);
  quotaBar_->setBottom(0);
  // The loop runs over the addresses of the members, so each new label is stored in its member.
  // Both show "--" until the first figures arrive.
  for (auto* const label : {&freeResume, &resumeCount}) {
    *label = quotaBar_->add<Label>(styles::GrayLabel_26, "--");
    (*label)->hasHtmlText = true;
  }
  freeResume->setLeft(QUOTA_MARGIN);
  arrangeQuotas();
}

void ZPResumeSearchView::layoutContents(double width, double height) {
  // std::exchange stores the new state and returns the old one, so the texts move only when the
  // width crosses the limit. From 700 to 640 they are rearranged, from 640 to 600 they are not.
  // This happens before the base class lays out, so the same pass uses the new positions.
  if (const bool isNarrow = width < WIDTH_FOR_BOTH_QUOTAS; std::exchange(isNarrow_, isNarrow) != isNarrow)
    arrangeQuotas();
  Screen::layoutContents(width, height);
}

// Places the two texts about the remaining downloads side by side or, in a narrow window, one above the other.
void ZPResumeSearchView::arrangeQuotas() {
  // In a narrow window the bar is 64 + 40 = 104 high and the texts sit 20 above and 20 below its
  // middle. Otherwise it is 64 high and both are centred.
  const double height = QUOTA_HEIGHT + (isNarrow_ ? QUOTA_LINE : 0), apart = isNarrow_ ? QUOTA_LINE / 2 : 0;
  quotaBar_->setHeight(height);
  freeResume->setVerticalCenter(-apart);
  resumeCount->setVerticalCenter(apart);
  // The second text is held on one side only. The side used by the other arrangement has to be
  // cleared, or both would apply after a change of width.
  resumeCount->setLeft(isNarrow_ ? Constraint(QUOTA_MARGIN) : std::nullopt);
  resumeCount->setRight(isNarrow_ ? std::nullopt : Constraint(QUOTA_MARGIN));
  // The pages end where the bar begins, so it does not cover the last results.
  for (Panel* const page : std::initializer_list<Panel*>{startView.get(), resultView.get()}) page->setBottom(height);
}

// Updates the points and the balance. After a failure, the last figures stay.
void ZPResumeSearchView::reGetResumeRemainHandler() {
  ask(ZPResumeEvent::GET_RESUME_REMAIN_EVENT, {}, Cover::NONE, [this](const ZPResumeRemainsVo& remains) {
    showRemains(remains);
  }).orElse([](const Failure&) {});
}

void ZPResumeSearchView::showRemains(const ZPResumeRemainsVo& remains) {
  freeResume->setHtmlText(quotaText("赠送简历点数：", QString::number(remains.freeresume)));
  // The balance is shown only when no points are left: with 3 points the text gives the points,
  // with 0 the money.
  resumeCount->setHtmlText(remains.resumeremain > 0 ? quotaText("可用简历点数：", QString::number(remains.resumeremain))
                                                    : quotaText("剩余推广金额：", remains.balanceremain.text()) +
                                                          "<font color='#6b6b6b'>元</font>");
}

}  // namespace velmora
