/*
 * Fills a column of rows with one post's click promotion and turns its buttons into changes sent
 * to the server. The constructor builds the rows; a read entry then reaches show(), which writes
 * it into them and sets status_. That field picks both the main button's text and the change its
 * tap sends. Pausing, starting and deleting share change(), which closes the screen on success.
 * The balance comes separately, from CarWorkbenchData.
 */
#include "car/promotion/JingZhunStateView.h"

#include "car/Reports.h"
#include "car/promotion/ClickPromotionStyles.h"
#include "car/promotion/JingZhunView.h"
#include "model/CarWorkbenchData.h"
#include "screens/detail/DetailRows.h"
#include "ui/alerts/AlertView.h"
#include "ui/alerts/Hints.h"
#include "ui/alerts/UserActivity.h"
#include "ui/component/ViewNavigator.h"
#include "ui/styles/LabelStyles.h"
#include "ui/styles/views/ButtonStyles.h"
#include "utils/Figure.h"

namespace velmora {
namespace {

constexpr int CREATIVE_LAPSED = 8;
constexpr double CITIES_MARGIN = 30;
constexpr Style FIGURE{.color = 0xF0A422, .size = 34, .fontName = fonts::MEDIUM};
constexpr Style LAPSED{.color = 0xF54F40, .size = 28, .fontName = fonts::LIGHT, .wordWrap = true};

// Returns just the label for the number, for the caller to keep and fill later; the caption and
// unit stay fixed.
std::shared_ptr<Label> addFigure(VGroup& block, const QString& caption, const QString& unit) {
  const auto row = block.add<DetailRow>(caption);
  const auto figure = row->add<Label>(FIGURE);
  row->add<Label>(styles::GrayLabel_30, unit);
  return figure;
}

}  // namespace

JingZhunStateView::JingZhunStateView(const MemberPost& post) : ClickPromotionScreen("精准推广", post) {
  addRows();
  // The button has no text yet, because the status is unknown until showStatus() runs.
  stateBtn_ = addButton(views::OperateJingZhunButtonStyle, {}, [this] { stopClickHandler(); });
  addButton(views::LogoutButtonStyle, "删除推广", [this] { askToDelete(); });
  addAction("修改", [this] { edit(); });

  showMoney();
  // addNotifier() reports later changes only, hence the direct showMoney() before it. The notifier
  // must stay in the member, since destroying it ends the subscription.
  followMoney_ = CarWorkbenchData::getInstance().money.addNotifier([this] { showMoney(); });
  addEventListener(TOGGLE_CURRENT_VIEW, [this](EventObject&) {
    // exchange() clears the flag, so one visit to the form causes one new read.
    if (std::exchange(isEditing_, false)) initJingZhun();
  });
  // The statuses are compared when the idle callback runs, not when the event arrives. With PAUSED
  // on screen, IN_USE closes it and PAUSED leaves it open. Before the first read status_ is empty
  // and nothing happens.
  hear(CarPostEvent::CLICK_PROMOTION_STATUS_CHANGED, [this](const QString& id, ClickPromotionStatus status) {
    if (id != ids().postID) return;
    onceUserIdle(bound([this, status] {
      if (status_ && status != status_) close();
    }));
  });
}

void JingZhunStateView::addRows() {
  const auto terms = addBlock();
  stateLabel_ = terms->add<DetailRow>("推广状态")->add<Label>(styles::GrayLabel_30);
  onePriceLabel_ = addFigure(*terms, "点击出价", "元");
  dayPriceLabel_ = addFigure(*terms, "每日预算", "元");
  terms->add<DetailRow>("推广城市");
  const auto cities = addColumn(*terms);
  cities->setPadding(CITIES_MARGIN, 0);
  cities->setPaddingBottom(CITIES_MARGIN);
  cityLabel_ = cities->add<Label>(styles::GrayLabel_28_wrap);
  cityLabel_->setPercentWidth(100);
  moneyLabel_ = addFigure(*addBlock(), "推广余额", "元");
  linkShiXiao_ = addInset<Label>(LAPSED, "推广链接已失效");
}

void JingZhunStateView::show(const CpcEntry& entry) {
  // The promotion was deleted elsewhere, for example on another phone.
  if (entry.subscribe_id == 0) {
    showWarning("该车源未在精准推广中");
    return close();
  }
  showStatus(statusOf(entry));
  // Prices arrive in fen, hundredths of the yuan named in the row: 250 is two and a half yuan.
  onePriceLabel_->setText(Money::fromFen(entry.bid).text());
  dayPriceLabel_->setText(Money::fromFen(entry.budget).text());
  QString cities;
  for (const CpcCityInfo& city : entry.city_info_list) cities += city.displocal_name + "   ";
  cityLabel_->setText(cities);
  linkShiXiao_->parent()->setShown(entry.creative_state == CREATIVE_LAPSED);
}

void JingZhunStateView::showStatus(ClickPromotionStatus status) {
  status_ = status;
  // Whatever is not PAUSED is shown as running and offers the pause button.
  const bool isStopped = status == ClickPromotionStatus::PAUSED;
  stateLabel_->setText(isStopped ? "暂停中" : "使用中");
  stateBtn_->setText(isStopped ? "开启精准" : "暂停");
}

void JingZhunStateView::showMoney() {
  const std::optional<qint64> fen = CarWorkbenchData::getInstance().money;
  // The test is for a missing balance, not for zero: a balance of 0 is shown as an amount.
  moneyLabel_->setText(fen ? Money::fromFen(*fen).text() : NOT_KNOWN);
}

void JingZhunStateView::edit() {
  ReportLog::report(CarReportLogData::CAR_CHANGE_JING_ZHUN_CLICK);
  isEditing_ = true;
  // The id and title are enough, as the base constructor reads nothing else from the post.
  const auto form = std::make_shared<JingZhunView>(MemberPost{ids().postID, ids().title});
  form->setControllerId(controllerId());
  ViewNavigator::instance().pushView(form, MotionType::SLIDE_TO_LEFT);
}

void JingZhunStateView::askToDelete() {
  AlertView::ask("删除精准推广？", bound([this] { deleteJingZhun(); }));
}

void JingZhunStateView::stopClickHandler() {
  using namespace CarReportLogData;
  using namespace VerificationEvent;
  // An empty status_ is not equal to PAUSED, so a tap before the first read takes the second
  // branch; change() then stops it through takesChanges().
  if (status_ == ClickPromotionStatus::PAUSED)
    change(JingZhunEvent::BEGIN_JING_ZHUN, CAR_START_JING_ZHUN_CLICK, VERIFICATION_BEGIN_JINGZHUN);
  else
    change(JingZhunEvent::STOP_JING_ZHUN, CAR_STOP_JING_ZHUN_CLICK, VERIFICATION_STOP_JINGZHUN);
}

void JingZhunStateView::deleteJingZhun() {
  change(JingZhunEvent::DELETE_JING_ZHUN, CarReportLogData::CAR_DEL_JING_ZHUN_CLICK,
         VerificationEvent::VERIFICATION_DEL_JINGZHUN);
}

void JingZhunStateView::change(const Change<ClickPromotionIds>& change, const char* report, const char* operation) {
  if (!takesChanges()) return;
  ReportLog::report(report);
  // The failure handler runs later, so it captures by copy, including the Change behind the
  // reference. Of `operation` only the pointer is copied: pass a constant that outlives the
  // request.
  ask(change, ids(), Cover::BUSY, [this] { close(); }).withoutSuccessHint().orElse([=, this](const Failure& failure) {
    offersVerification(failure, operation);
    // Without an answer, show the promotion as running, since it may be running and cost money.
    if (failure.code == ResultCode::TIMEOUT && change.string() == JingZhunEvent::BEGIN_JING_ZHUN)
      showStatus(ClickPromotionStatus::IN_USE);
  });
}

}  // namespace velmora
