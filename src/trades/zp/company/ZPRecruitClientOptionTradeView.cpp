/*
 * Lets the recruiter tick trades and hands the ticked ones to a callback. The screen and its list
 * share one collection of records: a tap flips the flag in a record, the screen counts the flags
 * and may take the tick back, and saving reads the same flags. The collection starts empty and is
 * filled when the options arrive.
 */
#include "zp/company/ZPRecruitClientOptionTradeView.h"

#include "screens/RecordRow.h"
#include "ui/alerts/Hints.h"
#include "ui/component/CheckBox.h"
#include "ui/component/List.h"
#include "ui/styles/views/CheckBoxStyles.h"
#include "zp/Reports.h"
#include "zp/parts/SubmitBar.h"

namespace velmora {
namespace {

constexpr int MOST_TRADES = 3;

class ZPRecruitClientOptionTradeListRenderer : public RecordRow<ZPRecruitClientOptionTradeListItemVO> {
 public:
  // Calls `changed` after a tap has ticked or unticked the row. `changed` may untick the row again.
  explicit ZPRecruitClientOptionTradeListRenderer(const std::function<void(Record&)>& changed) : RecordRow(HEIGHT) {
    name_->setLeft(MARGIN);
    name_->setRight(BOX_ROOM);
    name_->setVerticalCenter(0);
    box_->setMiddleRight(MARGIN);
    // The box ignores input, so the row's click handler is the one place where a tap changes the
    // tick.
    box_->mouseEnabled = false;
    addEventListener(TouchEvent::CLICK, [this, changed](EventObject&) {
      Record& shown = static_cast<Record&>(*data());
      shown.selected = !shown.selected;
      changed(shown);
      // Drawn after `changed`, so that a tick that was taken back doesn't stay on the screen.
      show(shown);
    });
  }

 private:
  static constexpr Style NAME{.color = 0x40352D, .size = 34, .fontName = fonts::LIGHT, .maxLines = 1};
  static constexpr double HEIGHT = 100, BOX_ROOM = 100;

  void show(const Record& shown) override {
    name_->setText(shown.trade.content);
    box_->setSelected(shown.selected);
  }

  const std::shared_ptr<Label> name_ = content->add<Label>(NAME);
  const std::shared_ptr<CheckBox> box_ = content->add<CheckBox>(views::CheckBoxStyle);
};

}  // namespace

ZPRecruitClientOptionTradeView::ZPRecruitClientOptionTradeView(const QStringList& selectedTrades,
                                                               OnCompanyTrades chosen)
    : Screen("所属行业"), chosen_(std::move(chosen)) {
  const auto tradeList = body->add<List>();
  tradeList->fillBetween(0, SubmitBar::HEIGHT);
  tradeList->setRenderer<ZPRecruitClientOptionTradeListRenderer>(bound([this](Trade& changed) { keepLimit(changed); }));
  tradeList->setItems(tradeListDatas);
  // selectedTrades is copied, because the caller's list may be gone when the answer arrives.
  ask(ZPEvent::GET_CLIENT_OPTION_TRADE_VIEW_DATA, {}, Cover::LOADING, [this, selectedTrades](const JobOptions& trades) {
    show(trades, selectedTrades);
  }).orSay(ZPRecruitClientOptionEvent::TROUBLE);
}

void ZPRecruitClientOptionTradeView::show(const JobOptions& trades, const QStringList& selectedTrades) {
  std::vector<std::shared_ptr<Trade>> rows;
  for (const ZPJobListItemVO& trade : trades) {
    Trade& row = *rows.emplace_back(std::make_shared<Trade>());
    row.trade = trade;
    // A selected id that the loaded list lacks gets no row, so the next save drops it.
    row.selected = selectedTrades.contains(trade.id);
  }
  tradeListDatas->setItems(rows);
  // With a button before this point, a save would hand over an empty list and wipe the trades
  // chosen earlier.
  body->add<SubmitBar>("保存", [this] { save(); });
}

void ZPRecruitClientOptionTradeView::keepLimit(Trade& changed) const {
  // The new tick is already counted here: a third one gives 3 and stays, a fourth gives 4 and is
  // undone.
  if (ticked().size() <= MOST_TRADES) return;
  changed.selected = false;
  showWarning("公司行业最多选择3项哦！");
}

JobOptions ZPRecruitClientOptionTradeView::ticked() const {
  JobOptions trades;
  for (const auto& row : tradeListDatas->toVector())
    if (row->selected) trades << row->trade;
  return trades;
}

void ZPRecruitClientOptionTradeView::save() {
  closeAfter([this] {
    ZPReport::withVip(ZPReportLogData::CLICK_COMPANY_TRADE_VIEW_SAVE_BUTTON);
    // The list follows the order of the rows, not of the taps. It may be empty; the company form
    // then refuses to save.
    chosen_(ticked());
  });
}

}  // namespace velmora
