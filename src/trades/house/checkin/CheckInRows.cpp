/*
 * Builds the rows of the check-in screens and the small helpers that fill and empty their columns.
 * The rows based on CheckInRow get all their data in the constructor and draw their own ground and
 * dividing line, so a change of data means destroying the rows and adding new ones. A community
 * row decides from the target of a touch whether it belongs to the button or to the rest of the
 * row, and calls the matching callback. The history row works differently: it starts without text
 * and is filled by show().
 */
#include "house/checkin/CheckInRows.h"

#include "runtime/Limits.h"
#include "ui/styles/ButtonStyles.h"
#include "utils/TimeShift.h"

namespace velmora {
namespace {

constexpr double CHECK_IN_ROW_HEIGHT = 110, HISTORY_ROW_HEIGHT = 120, HISTORY_PADDING = 16, REMARK_PADDING = 22,
                 LINES_PADDING = 10;
constexpr double SIGN_BUTTON_WIDTH = 168, SIGN_BUTTON_HEIGHT = 64, SIGN_BUTTON_FRAME = 2, SIGN_BUTTON_CORNER = 20;
constexpr double DISC_SIZE = 52, LINE_PARTS_GAP = 20;
constexpr int LONGEST_COMPANY = 10;  // characters
constexpr QRgb CHECK_IN_WHITE = 0xFFFFFF, CHECK_IN_SHADE = 0xE0DBD7, TO_DO_FRAME = 0xFFAF24, DONE_FRAME = 0xC7BFB3,
               DISC_COLOR = 0xF54F40;

constexpr Style STANDING{.color = 0x99928D, .size = 28, .fontName = fonts::LIGHT};
// Differs from STANDING only in wrapping: the sentence with both streak and rank can need a second
// line.
constexpr Style OWN_STANDING{.color = 0x99928D, .size = 28, .fontName = fonts::LIGHT, .wordWrap = true};
constexpr Style WhiteLabel_34_title{
    .color = 0xFFFFFF, .size = 34, .fontName = fonts::MEDIUM, .textfieldautosize = "center"};
constexpr Style WhiteButtonText_34_yellowText{.color = 0xF0A422, .size = 34, .fontName = fonts::LIGHT};

constexpr Style WhiteButton_34_yellowText = [] {
  Style style = styles::WhiteButton_30;
  style.textStyle = &WhiteButtonText_34_yellowText;
  return style;
}();

QString checkInTime(qint64 time) {
  constexpr int WITH_A_DATE = 8;  // a shorter text is only a time of day, such as "09:05"
  const QString text = TimeShift::ShowTime(time);
  // "09:05" has 5 characters, fewer than 8, and becomes "今天 09:05". A text of 8 or more characters
  // stays as it is.
  return text.size() < WITH_A_DATE ? "今天 " + text : text;
}

// A streak of 12 days and rank 3 give "我已连续签到12天，排第3名". Rank 0 stands for no rank, so only the
// streak is shown then.
QString standingAt(const VilageInfo& community) {
  if (community.sign_count == 0) return "我还没签到过";
  const QString streak = QString("我已连续签到%1天").arg(community.sign_count);
  return community.rank == 0 ? streak : streak + QString("，排第%1名").arg(community.rank);
}

// Returns a style in which the rank fits its disc, however many digits it has.
Style rankStyle(const QString& rank) {
  constexpr int ROOM_FOR_DIGITS = 78;
  Style style = WhiteLabel_34_title;
  // One or two digits keep size 34, since 78 / 2 is 39. Three digits get 26 and four get 19. The
  // text must not be empty, because its length is the divisor.
  style.size = std::min(*style.size, ROOM_FOR_DIGITS / int(rank.size()));
  return style;
}

// Centres the plate only vertically. The caller must set its place from left to right.
std::shared_ptr<Group> addPlate(Group& row, double width, double height, double corner, QRgb color) {
  const auto plate = row.add<Group>();
  plate->setSize(width, height);
  plate->setVerticalCenter(0);
  plate->graphics().beginFill(color);
  plate->graphics().drawRoundRect(0, 0, width, height, corner);
  plate->graphics().endFill();
  return plate;
}

}  // namespace

CheckInRow::CheckInRow() {
  setPercentWidth(100);
  // A minimum instead of a fixed height, so that a row can grow when its text wraps.
  setMinSize(0, CHECK_IN_ROW_HEIGHT);
}

std::shared_ptr<VGroup> CheckInRow::addLines(double roomAtRight) {
  const auto lines = add<VGroup>();
  lines->setLeft(TEXT_LEFT);
  lines->setRight(roomAtRight);
  lines->setVerticalCenter(0);
  lines->setGap(4);
  lines->setPadding(0, LINES_PADDING);
  return lines;
}

void CheckInRow::drawBackground(double width, double height) {
  // The row looks up its own position whenever it is drawn, so it must have a parent by then. In a
  // column of three rows, the lines of the first two start at 30 and that of the last at 0, which
  // closes the block over its full width.
  const double left = parent()->childIndex(this) == parent()->numChildren() - 1 ? 0 : MARGIN;
  graphics().drawGround(width, height, pressed_ ? CHECK_IN_SHADE : CHECK_IN_WHITE);
  graphics().beginFill(CHECK_IN_SHADE);
  graphics().drawRect(left, height - 1, width - left, 1);
}

BrokerStationRenderer::BrokerStationRenderer(const VilageInfo& community, std::function<void()> checkIn,
                                             std::function<void()> open) {
  const auto icon = add<BitmapImage>("resource3_0/icon/station_gray.png");
  icon->setMiddleLeft(MARGIN);
  // Keeps 30 + 168 + 20 = 218 free at the right, so that long names end 20 before the button.
  const auto lines = addLines(MARGIN + SIGN_BUTTON_WIDTH + LINE_PARTS_GAP);
  lines->add<Label>(styles::BlackLabel_34_title, community.vilage_name)->setPercentWidth(100);
  lines->add<Label>(OWN_STANDING, standingAt(community))->setPercentWidth(100);

  // The plate serves as the button's border. The button on top is smaller by 2 on each side, 164
  // by 60, which leaves a rim of the plate's colour visible.
  const auto frame = addPlate(*this, SIGN_BUTTON_WIDTH, SIGN_BUTTON_HEIGHT, SIGN_BUTTON_CORNER + SIGN_BUTTON_FRAME,
                              community.is_signed ? DONE_FRAME : TO_DO_FRAME);
  frame->setRight(MARGIN);
  // After the check-in there is only a label and no listener. The label still lies inside the
  // frame, so a tap on it does not open the ranking either.
  if (community.is_signed) {
    frame->add<Label>(styles::YellowButtonText_34_hiddenBg, "已签到")->centerInParent();
  } else {
    const auto button = frame->add<Button>(WhiteButton_34_yellowText, "立即签到");
    button->setSize(SIGN_BUTTON_WIDTH - 2 * SIGN_BUTTON_FRAME, SIGN_BUTTON_HEIGHT - 2 * SIGN_BUTTON_FRAME);
    button->centerInParent();
    // Listens on the frame and not on the button, so that a tap on the thin border counts too.
    frame->addEventListener(TouchEvent::CLICK, [checkIn = std::move(checkIn)](EventObject&) { checkIn(); });
  }
  // Without `open`, the row also gets no pressed shade, since it would promise a reaction that
  // does not come.
  if (!open) return;

  // Refers to the element, which the row keeps as its child, and not to the local pointer, which
  // is gone when a touch arrives.
  const auto isBeside = [&frame = *frame](EventObject& touch) {
    return !frame.contains(static_cast<Element*>(touch.target()));
  };
  for (const char* type : {TouchEvent::DOWN, TouchEvent::UP, TouchEvent::OUT})
    addEventListener(type, [this, isBeside](EventObject& touch) {
      // Only a press beside the button shades the row. UP and OUT clear the shade wherever they
      // happen, and the redraw then picks the colour in drawBackground().
      pressed_ = touch.type() == QLatin1String(TouchEvent::DOWN) && isBeside(touch);
      invalidateDisplayList();
    });
  // A tap on the button reaches this listener as well. Without the test, checking in would also
  // open the ranking.
  addEventListener(TouchEvent::CLICK, [isBeside, open = std::move(open)](EventObject& touch) {
    if (isBeside(touch)) open();
  });
}

BrokerRankListRender::BrokerRankListRender(const RankInfo& broker) {
  // A corner as large as the plate itself turns the square into a disc. It ends at 30 + 52 = 82,
  // so 18 remain before the text at TEXT_LEFT.
  const auto disc = addPlate(*this, DISC_SIZE, DISC_SIZE, DISC_SIZE, DISC_COLOR);
  disc->setLeft(MARGIN);
  const QString rank = QString::number(broker.rank);
  disc->add<Label>(rankStyle(rank), rank)->centerInParent();
  const auto lines = addLines(MARGIN);
  lines->add<Label>(styles::BlackLabel_34_title, broker.name)->setPercentWidth(100);
  const auto second = lines->add<HGroup>();
  second->setPercentWidth(100);
  // Decided on the full name: one of exactly 10 characters gets no dots, one of 11 does.
  const bool isLong = broker.company.size() > LONGEST_COMPANY;
  second->add<Label>(STANDING, limits::cut(broker.company, LONGEST_COMPANY) + (isLong ? "..." : ""))
      ->setPercentWidth(100);
  second->add<Label>(STANDING, QString("连续签到%1天").arg(broker.sign_count));
}

CheckInNoticeRow::CheckInNoticeRow(const QString& notice) {
  add<Label>(styles::GrayLabel_34, notice)->centerInParent();
}

// `content` belongs to the base class, which is constructed before the members, so the labels can
// be added to it here.
BrokerHistoryListRenderer::BrokerHistoryListRenderer()
    : RecordRow(HISTORY_ROW_HEIGHT),
      time_(content->add<Label>(styles::GrayLabel_30_number)),
      title_(content->add<Label>(styles::BlackLabel_34_title)) {
  for (const auto& line : {time_, title_}) line->setSides(MARGIN);
  time_->setTop(HISTORY_PADDING);
  title_->setBottom(HISTORY_PADDING);
}

// Sets both labels on every call and empties the time if there is none, so that no text of an
// earlier record can remain.
void BrokerHistoryListRenderer::show(const PastCheckIn& checkIn) {
  time_->setText(checkIn.time ? checkInTime(*checkIn.time) : QString());
  title_->setText(checkIn.title);
}

// Takes the first child again and again, so destroy() must remove a row from its column or the
// loop would not end. A child that is not IDestroyable makes the cast throw std::bad_cast.
void destroyRowsOf(VGroup& column) {
  while (column.numChildren() > 0) dynamic_cast<IDestroyable&>(*column.childAt(0)).destroy();
}

// The padding sits on a column around the label, so destroyRowsOf() removes the text and its space
// as one child. The label is returned so that the caller can change the text later.
std::shared_ptr<Label> addCheckInRemark(VGroup& column, const QString& html) {
  const auto air = addColumn(column);
  air->setPadding(CheckInRow::MARGIN, REMARK_PADDING);
  const auto remark = std::make_shared<Label>(styles::GrayLabel_28_wrap);
  remark->hasHtmlText = true;
  remark->setHtmlText(html);
  remark->setPercentWidth(100);
  air->addElement(remark);
  return remark;
}

}  // namespace velmora
