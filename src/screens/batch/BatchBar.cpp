/*
 * Keeps the buttons of the bar in step with a selection that it shares with the rows. A change of
 * the selection runs update(), which compares the ticks with the present candidates. The button
 * for the ticked rows uses the same comparison through ticked(), so a tick on a row that is no
 * longer a candidate does not count.
 */
#include "screens/batch/BatchBar.h"

#include "ui/alerts/Hints.h"

namespace velmora {

BatchBar::BatchBar(const QString& caption, std::shared_ptr<BatchSelection> selection, Candidates candidates)
    : selection_(std::move(selection)),
      candidates_(std::move(candidates)),
      following_(selection_->onChange([this] { update(); })) {
  operateBtn->setText(caption);
  operateDisabledBtn->setText(caption);
  allSelectBtn->addEventListener(TouchEvent::CLICK, listener(this, &BatchBar::allSelectBtnClickHandler));
  operateBtn->addEventListener(TouchEvent::CLICK, listener(this, &BatchBar::operateBtnClickHandler));
  update();
}

QStringList BatchBar::ticked() const {
  QStringList ids = candidates_();
  ids.removeIf([this](const QString& id) { return !selection_->has(id); });
  return ids;
}

void BatchBar::update() {
  setShown(selection_->areShown());
  const qsizetype count = ticked().size();
  // Without the first test, a list without candidates would count as fully ticked, since 0 == 0.
  isSelectAllStatus = count > 0 && count == candidates_().size();
  isSelected(count > 0);
}

void BatchBar::allSelectBtnClickHandler(EventObject&) {
  // Must be read before setAll(), whose callback runs update() and sets isSelectAllStatus anew.
  const bool all = !isSelectAllStatus;
  const QStringList ids = all ? candidates_() : QStringList();
  selection_->setAll({ids.begin(), ids.end()});
  // Let the button react to the tap, even if there is no row to tick.
  isSelectAllStatus = all;
  isSelected(all);
}

void BatchBar::operateBtnClickHandler(EventObject&) {
  if (ticked().isEmpty()) return showWarning("请选择信息");
  if (onOperate) onOperate();
}

}  // namespace velmora
