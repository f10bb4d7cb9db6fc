#pragma once

#include "model/PostForm.h"
#include "mvc/BeanBase.h"
#include "ui/component/CheckBox.h"
#include "ui/component/Group.h"

namespace velmora {

using CheckItems = std::vector<std::shared_ptr<CheckListRenderLabelAndSelectedVo>>;

// A pop-up that fills the screen, in which any number of items are ticked. It ticks the caller's own records, and tells
// him when one of its two buttons has closed it.
class PostHouseFurnitureWindow : public Group {
 public:
  PostHouseFurnitureWindow(CheckItems items, std::function<void()> closed);

 private:
  std::shared_ptr<CheckBox> addRow(VGroup& rows, const QString& label, std::function<void()> tapped);
  void showTicks();
  void onClose(EventObject&);

  const CheckItems items_;
  const std::function<void()> closed_;
  std::shared_ptr<CheckBox> allItemStatusCheckBox_;
  std::vector<std::shared_ptr<CheckBox>> boxes_;  // one for each item
};

class PostHouseFurnitureWindowController : public AbstractController {
 public:
  void show(const std::function<void()>& closed, const CheckItems& items);
};

}  // namespace velmora
