#pragma once

#include "screens/batch/BatchSelection.h"
#include "ui/widgets/BatchOperateGroup.h"

namespace velmora {

// The bar below a list whose rows can be ticked. It has a button "全选" (select all), and one that does something to
// the ticked rows, such as refresh them. The bar is shown only in batch mode (BatchSelection).
class BatchBar : public BatchOperateGroup {
 public:
  // Returns the ids of the rows that can be ticked now, in their order. Ticks on other rows are ignored.
  using Candidates = std::function<QStringList()>;

  BatchBar(const QString& caption, std::shared_ptr<BatchSelection> selection, Candidates candidates);

  std::function<void()> onOperate;  // only called if a row is ticked

  QStringList ticked() const;
  // Call it when `candidates` returns other rows than before.
  void update();

 private:
  void allSelectBtnClickHandler(EventObject&);
  void operateBtnClickHandler(EventObject&);

  const std::shared_ptr<BatchSelection> selection_;
  const Candidates candidates_;
  const Subscription following_;
};

}  // namespace velmora
