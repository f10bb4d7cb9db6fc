/*
 * Shows today's ranking for one zone and lets the broker offer or raise a price in it. The state
 * is read as a whole into stage_, which is emptied at the start of each reading, so no offer can
 * be sent until the answer arrives. The input holds the broker's own price as a prefix, which is
 * cut off again before an offer is sent. After the answer to an offer, successful or not, the
 * state is read afresh.
 */
#include "house/bidding/AuctionStageView.h"

#include "events/BusinessPayEvent.h"
#include "events/NewDay.h"
#include "events/Reports.h"
#include "house/listings/HousePostLstData.h"
#include "model/VipBrokerData.h"
#include "runtime/BusyIndicator.h"
#include "screens/Columns.h"
#include "services/passport/PPUManager.h"
#include "ui/alerts/Hints.h"
#include "ui/component/TextInput.h"
#include "ui/styles/ButtonStyles.h"
#include "utils/ReportLog.h"

namespace velmora {
namespace {

constexpr int PLACES = 5, PLACES_IN_A_LINE = 3, LONGEST_OFFER = 20;
constexpr double CARD_PADDING = 30, CARD_GAP = 20, LINE_GAP = 26, PLACE_HEIGHT = 40, PLACE_GAP = 10;
constexpr double FIELD_HEIGHT = 80, SEND_WIDTH = 160;
constexpr QRgb OWN_PLACE = 0x0091DC, OTHER_PLACE = 0x9D9D9D, STAGE_GROUND = 0xF5F2F0, CARD_COLOR = 0xFFFFFF;
constexpr Style PLACE_NUMBER{.color = 0xFFFFFF, .size = 34, .fontName = fonts::MEDIUM, .bold = true};
constexpr Style OWN_PRICE{.color = OWN_PLACE, .size = 34, .fontName = fonts::MEDIUM, .bold = true};
constexpr Style OTHER_PRICE{.color = OTHER_PLACE, .size = 34, .fontName = fonts::MEDIUM, .bold = true};
constexpr Style AuctionTextInputStyle{
    .fontFamily = fonts::LIGHT, .fontSize = 34, .fontColor = 0x40352D, .backgroundColor = STAGE_GROUND};

constexpr char REFRESHING[] = "努力刷新中>﹏<";
constexpr char tiaoKuanText[] =
    "● 出价/加价不低于2元\n\n"
    "● 竞价金额不超过第一名5元\n\n"
    "● 竞价失败将向您返还相应的金额\n\n"
    "● 竞价成功的信息将于明天优先展示24小时";

VGroup& addCard(VGroup& cards) {
  VGroup& card = *addColumn(cards, LINE_GAP, CARD_PADDING);
  card.setBackgroundColor(CARD_COLOR);
  return card;
}

}  // namespace

// One place of the ranking: its number on a disc, and its price.
class CirecleIndexAndLableRenderer : public Component {
 public:
  explicit CirecleIndexAndLableRenderer(int rankIndex) : number_(add<Label>(PLACE_NUMBER, QString::number(rankIndex))) {
    setHeight(PLACE_HEIGHT);
    setPercentWidth(100.0 / PLACES_IN_A_LINE);
  }
  // A price of zero stands for an empty place and shows as "无". The disc's colour is only stored
  // here; drawBackground() applies it at the next drawing.
  void show(Money price, bool myRank) {
    color_ = myRank ? OWN_PLACE : OTHER_PLACE;
    price_->setStyle(myRank ? OWN_PRICE : OTHER_PRICE);
    price_->setText(price == Money() ? "无" : price.text() + "元");
    invalidateDisplayList();
  }

 protected:
  void layoutContents(double width, double height) override {
    setElementSize(*number_, NONE, NONE);
    setElementCenter(*number_, height, height - PLACE_GAP / 2);
    setElementSize(*price_, width - height - PLACE_GAP, NONE);
    // At a height of 40, the price starts at x = 50 and its middle is at 17.5, a little above that
    // of the disc. Its size must be set first, since the position depends on its height.
    setElementPosition(*price_, height + PLACE_GAP, (height - PLACE_GAP / 2 - price_->height()) / 2);
  }
  void drawBackground(double, double height) override {
    graphics().clear();
    graphics().beginFill(color_);
    graphics().drawCircle(height / 2, height / 2, height / 2);
  }

 private:
  const std::shared_ptr<Label> number_, price_ = add<Label>();
  QRgb color_ = OTHER_PLACE;
};

AuctionStageView::AuctionStageView(const std::shared_ptr<HousePostLstData>& bid,
                                   const std::shared_ptr<VipBrokerData>& channelData)
    : Screen(bid->localName + "竞价"),
      bid_(bid),
      channelData_(channelData),
      key_{bid->dispCateId.isEmpty() ? channelData->vidAbb() : bid->dispCateId, bid->localId, bid->auctionID} {
  body->setBackgroundColor(STAGE_GROUND);
  stageinfogroup = addScrollingColumn(*body, CARD_GAP);
  addRanking(addCard(*stageinfogroup));
  addOffer(addCard(*stageinfogroup));
  addCard(*stageinfogroup).add<Label>(styles::GrayLabel_28_wrap, tiaoKuanText)->setPercentWidth(100);
  addWaitingHint();
  addAction("刷新", [this] { refreshClickHandler(); });

  // Read the broker's own price again after each success, even a late one. The next offer is calculated from it: the
  // broker types only the amount to add to this price.
  hear(EstateAuctionEvent::HANDLE_AUCTION_OPERATION_DATA, [this](const QString&) {
    // A busy screen skips this reading: an offer sent from here ends in loadAnew(), which reads
    // the state anyway.
    if (!busy()) loadStage();
  });
  hear(NEW_DAY, [this] {
    if (stage_) loadStage();
  });
  loadAnew();
  report(ReportLogData::AUCTIONVIEW_SHOW);
}

void AuctionStageView::addRanking(VGroup& card) {
  auctionDescription = card.add<Label>(styles::BlackLabel_34_title);
  auctionDescription->setPercentWidth(100);
  HGroup* line = nullptr;
  for (int i = 0; i < PLACES; ++i) {
    // Starts a line at i = 0 and i = 3. The ranking must stay in this order, because
    // updateDisplay() addresses the places by index.
    if (i % PLACES_IN_A_LINE == 0) line = addLine(card, 0).get();
    ranking.push_back(line->add<CirecleIndexAndLableRenderer>(i + 1));
  }
}

void AuctionStageView::addOffer(VGroup& card) {
  HGroup& line = *addLine(card, CARD_GAP);
  buytypelabel = line.add<Label>(styles::BlackLabel_34);
  priceInput = line.add<TextInput>(AuctionTextInputStyle, "金额（元）");
  priceInput->fillWidth(FIELD_HEIGHT);
  priceInput->setPaddingLeft(CARD_GAP);
  // The plus sign must be allowed, because the prefix, such as "12+", contains it.
  priceInput->setRestrict("0-9.+");
  priceInput->setMaxChars(LONGEST_OFFER);
  const auto sendPriceButton = line.add<Button>(styles::YellowButton_34, "提交");
  sendPriceButton->setSize(SEND_WIDTH, FIELD_HEIGHT);
  sendPriceButton->addEventListener(TouchEvent::CLICK, [this](EventObject&) { sendPriceHandler(); });

  balanceLabel = std::make_shared<Label>(styles::GrayLabel_34);
  balanceLabel->hasHtmlText = true;
  balanceLabel->setPercentWidth(100);
  card.addElement(balanceLabel);
}

void AuctionStageView::addWaitingHint() {
  waitinghint = body->add<VGroup>();
  waitinghint->centerInParent();
  waitinghint->setHorizontalAlign(BoxLayout::MIDDLE);
  waitinghint->setGap(CARD_GAP);
  waitinghint->add<BusyIndicator>();
  waitinghint->add<Label>(styles::GrayLabel_30, REFRESHING);
}

void AuctionStageView::leave() {
  Framework::getInstance().broadcast(IMEvent::REFRESH_ESTATE_DETAIL_VIEW, bid_, channelData_);
  close();
}

// Reading and showing the state of the bidding

void AuctionStageView::refreshClickHandler() {
  report(ReportLogData::AUCTIONVIEW_FRESH_BTN);
  PPUManager& passport = PPUManager::getinstance();
  if (passport.ppuValue().isNull())
    return passport.addEventListener(PPUManager::COMPLETE, listener(this, &AuctionStageView::onCookie));
  loadStage();
}

void AuctionStageView::onCookie(EventObject&) {
  // Remove the listener before the handler runs again: if the value is still null, the handler
  // adds the listener anew, and a later removal would undo that.
  PPUManager::getinstance().removeEventListener(PPUManager::COMPLETE, listener(this, &AuctionStageView::onCookie));
  refreshClickHandler();
}

void AuctionStageView::loadAnew() {
  // Hides the old state at once. A plain loadStage(), as after a refresh, leaves the old cards
  // visible until the answer.
  showStage(false);
  loadStage();
}

void AuctionStageView::loadStage() {
  stage_.reset();
  ask(EstateAuctionEvent::AUCTION_STAGE_INFO_BY_ID_REQUEST, key_, Cover::NONE,
      [this](const EstateAuctioinStageVO& stage) { updateDisplay(stage); })
      .orElse([this](const Failure&) { showStage(false); });
}

void AuctionStageView::showStage(bool isKnown) {
  stageinfogroup->setVisible(isKnown);
  waitinghint->setVisible(!isKnown);
}

void AuctionStageView::updateDisplay(const EstateAuctioinStageVO& stage) {
  stage_ = stage;
  // A place that the server did not send gets a price of zero, so a ranking of 2 prices shows "无"
  // for places 3 to 5. A position of -1 or beyond the fifth place highlights none.
  for (int i = 0; i < PLACES; ++i) ranking[i]->show(stage.rankArray.value(i), i == stage.currentRankPosition);
  balanceLabel->setHtmlText(QString(R"(余额<font color="#0091dc">%1</font>元)").arg(stage.balance.text()));
  buytypelabel->setText(stage.holdsAPlace() ? "加价" : "出价");
  // Start the input with the broker's own price, such as "12+": the broker types the amount to add. When that price has
  // changed, discard a typed amount, which was meant for the old price.
  const QString prefill = stage.holdsAPlace() ? stage.ownPrice().text() + '+' : "";
  // With "12+3" in the input, the text stays if the price is still 12, and becomes "14+" if it is
  // now 14.
  if (std::exchange(prefill_, prefill) != prefill) priceInput->setText(prefill);

  // Only the difference between two server times is added to the device's clock, so the two clocks
  // need not agree. An unknown time gives -1 and counts as ended.
  endsAt_ = Clock::instance().now() + stage.leftTime();
  // Start the timer before calling showTimeLeft(), which stops it if the bidding is over.
  countdown_.repeat(1000, [this] { showTimeLeft(); });
  showTimeLeft();
  showStage(true);
}

void AuctionStageView::showTimeLeft() {
  const qint64 seconds = (endsAt_ - Clock::instance().now()) / 1000;
  auctionDescription->setText(seconds > 0 ? "距今日竞价结束还有 " + getShowTimeStr(seconds)
                                          : "竞价已结束，明个儿早点来吧");
  if (seconds <= 0) countdown_.stop();
}

QString AuctionStageView::getShowTimeStr(qint64 seconds) {
  constexpr qint64 MINUTE = 60, HOUR = 60 * MINUTE;
  if (seconds < MINUTE) return QString("%1秒").arg(seconds);
  return seconds < HOUR ? QString("%1分").arg(seconds / MINUTE) : QString("%1小时").arg(seconds / HOUR);
}

// Sending an offer

void AuctionStageView::sendPriceHandler() {
  report(ReportLogData::AUCTIONVIEW_SUMMIT_BTN);
  if (!stage_) return showWarning(REFRESHING);
  // Brings the countdown up to date, since the last tick may be old. A stopped timer then means
  // that the bidding has ended.
  showTimeLeft();
  if (!countdown_.running()) return showWarning(auctionDescription->text());
  const QString typed = priceInput->text().trimmed();
  // Cuts "12+3" down to "3". If the broker has deleted the prefix, the whole text counts as the
  // amount to add.
  const QString added = typed.startsWith(prefill_) ? typed.mid(prefill_.size()) : typed;
  const std::optional<Money> amount = typed.isEmpty() ? Money() : Money::fromYuan(added);
  if (!amount) return showWarning("请输入金额");
  // Forgetting the prefix makes the next updateDisplay() fill it in again. Otherwise the input
  // would stay empty if the price had not changed.
  prefill_.clear();
  priceInput->setText({});
  // The own price goes along as it was shown, so that the service can compare it with the current
  // one before sending the sum.
  ask(EstateAuctionEvent::SUMMIT_AUCTIOIN_OPERATION_REQUEST, BidOffer{key_, bid_->title, stage_->ownPrice(), *amount},
      Cover::BUSY, [this] { loadAnew(); })
      .orElse([this](const Failure&) { loadAnew(); });
}

void AuctionStageView::report(const char* key) const {
  ReportLog::report(key, {"cid"}, {channelData_->vid});
}

}  // namespace velmora
