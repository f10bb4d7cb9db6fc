#pragma once

#include "model/PostForm.h"
#include "mvc/BeanBase.h"
#include "ui/component/CheckBox.h"
#include "ui/component/Group.h"

namespace velmora {

using CheckItems = std::vector<std::shared_ptr<CheckListRenderLabelAndSelectedVo>>;

// A full-screen pop-up with a list of items to tick, such as furniture. It stores the ticks in the records in `items`,
// and calls `closed` when the merchant has closed it with a button.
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
