#pragma once

#include "ui/tabs/IMTabItem.h"

namespace velmora {

// The tabs above a list, all equally wide.
class TabStrip : public HGroup {
 public:
  static constexpr double HEIGHT = 80;

  explicit TabStrip(const QStringList& captions);

  std::function<void(int index)> onTap;  // also called for the selected tab

  void setSelectIndex(int index);

 protected:
  void drawBackground(double width, double height) override;

 private:
  std::vector<std::shared_ptr<IMTabItem>> items_;
  int selectIndex_ = 0;
};

}  // namespace velmora
