#pragma once

#include "screens/batch/BatchSelection.h"
#include "ui/widgets/BatchOperateGroup.h"

namespace velmora {

// The bar below a list in batch mode: "全选", and the button that does something to the ticked rows. It follows the
// ticks by itself, and takes no room while they are not shown.
class BatchBar : public BatchOperateGroup {
 public:
  // The ids of the rows that can be ticked now, in their order. A tick on any other counts for nothing.
  using Candidates = std::function<QStringList()>;

  BatchBar(const QString& caption, std::shared_ptr<BatchSelection> selection, Candidates candidates);

  std::function<void()> onOperate;  // with one row ticked at least

  QStringList ticked() const;
  // The candidates have changed.
  void update();

 private:
  void allSelectBtnClickHandler(EventObject&);
  void operateBtnClickHandler(EventObject&);

  const std::shared_ptr<BatchSelection> selection_;
  const Candidates candidates_;
  const Subscription following_;
};

}  // namespace velmora
