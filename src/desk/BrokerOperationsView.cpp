/*
 * Builds the check-in pop-ups on a common panel, whose constructor sets up a padded block of
 * lines, starting with the title, above a row of buttons. The derived constructors then append
 * pictures, text and buttons, and the lines appear in the order in which they are added. The
 * result pop-up reads one digit per day from the server's answer and turns it into a picture, in
 * rows whose cell width and gap follow from the window's width. A tapped button first closes the
 * pop-ups and then runs its own function.
 */
#include "desk/BrokerOperationsView.h"

#include "screens/Columns.h"
#include "ui/core/ApplicationInfo.h"
#include "ui/core/PopUpManager.h"
#include "ui/styles/CentredText.h"
#include "ui/styles/LabelStyles.h"
#include "utils/ReportLog.h"

namespace velmora {
namespace {

constexpr Style NEAR_LINE = centredText({.color = 0x40352D, .size = 32, .maxLines = 2});
constexpr Style DAY_NAME = centredText({.color = 0xFFFFFF, .size = 30});
constexpr double PANEL_PERCENT = 80, PANEL_PADDING = 32, PANEL_GAP = 14;
constexpr double DAY_WIDTH = 100, DAY_HEIGHT = 170, DAY_TOP = 6, STRIP_PADDING = 14;
constexpr QRgb STRIP_GROUND = 0x66452E;
constexpr const char* DAY_NAMES[] = {"第一天", "第二天", "第三天", "第四天", "第五天", "第六天", "第七天"};
constexpr int DAYS_A_ROW = 4, LAST_DAY = 6;
// A day's digit in SignInResp::award_day: 0 means no reward, 1 a received reward, any other digit a reward to come.
enum Award { NO_AWARD, RECEIVED };

// A day beyond the end of the string yields a null character, which is no digit and so counts as
// NO_AWARD. With "102", day 0 gives 1, day 2 gives 2, and days 1 and 5 give 0.
int awardOn(const SignInResp& answer, int day) {
  const QChar digit = day < answer.award_day.size() ? answer.award_day[day] : QChar();
  return digit >= u'0' && digit <= u'9' ? digit.digitValue() : NO_AWARD;
}

// Returns the width of one day's cell and the gap between two cells. Both shrink in a narrow window, so that a row of
// four cells fits into the panel.
std::pair<double, double> dayAndGap() {
  const double panel = ApplicationInfo::appWidth() * PANEL_PERCENT / 100, room = panel - 2 * PANEL_PADDING;
  // In a window 750 wide, the panel is 600 and the room 536, so a day keeps its full 100. At 500
  // the room is 336 and a day shrinks to 84.
  const double day = std::clamp(std::floor(room / DAYS_A_ROW), 0.0, DAY_WIDTH);
  // The first term shares the spare width among three gaps and two edges; the second keeps the row
  // inside the padding. At 750 they are 40 and 45.3, so the gap is 40; at 600 they are 16 and 5.3,
  // so it is 5.
  const double gap = std::min((panel - DAYS_A_ROW * DAY_WIDTH) / 5, (room - DAYS_A_ROW * day) / (DAYS_A_ROW - 1));
  return {day, std::max(0.0, std::floor(gap))};
}

// One of the seven days in the pop-up after a check-in: its name, and a picture that shows whether a reward was
// received, is still to come, or does not exist.
class BrokerOperationsRenderer : public Group {
 public:
  BrokerOperationsRenderer(const QString& day, int award, double width) {
    setSize(width, DAY_HEIGHT);
    const auto label = add<Label>(DAY_NAME, day);
    label->setTop(DAY_TOP);
    label->setPercentWidth(100);
    const auto picture = add<BitmapImage>(award == NO_AWARD   ? "resource3_0/house/brokerGift_1.png"
                                          : award == RECEIVED ? "resource3_0/house/brokerMoney.png"
                                                              : "resource3_0/house/brokerGift.png");
    picture->setBottom(DAY_TOP);
    picture->setHorizontalCenter(0);
  }
};

}  // namespace

BrokerOperationsPanel::BrokerOperationsPanel(const QString& title) {
  setPercentWidth(PANEL_PERCENT);
  const auto column = addColumn(*this, 1);
  lines_ = addColumn(*column, PANEL_GAP, PANEL_PADDING);
  lines_->setHorizontalAlign(BoxLayout::MIDDLE);
  lines_->add<Label>(styles::BlackLabel_34_title, title);
  buttons_ = column->add<AlertButtonRow>();
}

// The text is read as markup, so the caller must escape whatever comes from data, such as a
// community's name.
void BrokerOperationsPanel::addLine(const Style& style, const QString& html) {
  const auto line = std::make_shared<Label>(style);
  line->hasHtmlText = true;
  line->setHtmlText(html);
  line->setPercentWidth(100);
  lines_->addElement(line);
}

void BrokerOperationsPanel::addButton(const QString& caption, bool first, bool last, std::function<void()> tapped) {
  const auto button = std::make_shared<Button>(AlertButtonRow::buttonStyle(first, last), caption);
  button->addEventListener(TouchEvent::CLICK, [this, tapped = std::move(tapped)](EventObject&) {
    // Closing the pop-ups may release the last reference to this panel, and with it the button and
    // this very function. `held` keeps them alive until tapped() has returned.
    const auto held = shared_from_this();
    PopUpManager::getInstance().cleanPool();
    tapped();
  });
  buttons_->addButton(button);
}

BrokerOperationsView::BrokerOperationsView(const VilageInfo& community, std::function<void()> accepted)
    : BrokerOperationsPanel("每日签到") {
  lines_->add<BitmapImage>("resource3_0/house/brokerGift.png");
  addLine(NEAR_LINE, "附近小区：<font color='#0FB3EA'>" + community.vilage_name.toHtmlEscaped() + "</font>");
  addLine(styles::GrayLabel_28_center_wrap, "连续签到，让更多客户看到您");
  addButton("以后再说", true, false,
            [] { ReportLog::report(HouseReportLogData::HOUSE_BROKER_REGISTRATION_OPERATIONS_CLOSE_CLICK); });
  addButton("立即签到", false, true, std::move(accepted));
}

BrokerOperationsResultView::BrokerOperationsResultView(const SignInResp& answer) : BrokerOperationsPanel("签到成功") {
  addLine(NEAR_LINE, QString("<font color='#FFAF24'>获得%1元推广费用</font>").arg(answer.cur_money));
  const auto dayGroup = lines_->add<VGroup>();
  dayGroup->setPercentWidth(100);
  dayGroup->setBackgroundColor(STRIP_GROUND);
  dayGroup->setHorizontalAlign(BoxLayout::MIDDLE);
  dayGroup->setPadding(0, STRIP_PADDING);
  const auto [width, gap] = dayAndGap();
  std::shared_ptr<HGroup> row;
  for (int day = 0; day <= LAST_DAY; ++day) {
    // Days 0 and 4 start a row, which gives a row of four and a row of three; the group's
    // alignment centres the shorter one.
    if (day % DAYS_A_ROW == 0) (row = dayGroup->add<HGroup>())->setGap(gap);
    row->add<BrokerOperationsRenderer>(DAY_NAMES[day], awardOn(answer, day), width);
  }
  // The invitation to come back tomorrow is left out once the seventh day's reward is received, as
  // the strip shows no later day.
  addLine(styles::GrayLabel_28_center_wrap,
          awardOn(answer, LAST_DAY) == RECEIVED ? "今日礼包已领取" : "今日礼包已领取，明日再来");
  addButton("确定", true, true,
            [] { ReportLog::report(HouseReportLogData::HOUSE_BROKER_REGISTRATION_OPERATIONS_OK_CLICK); });
}

}  // namespace velmora
