#pragma once

#include "ui/tabs/IMTabItem.h"

namespace velmora {

// The tabs above the listings, all equally wide.
class HouseListTab : public HGroup {
 public:
  static constexpr double HEIGHT = 80;

  explicit HouseListTab(const QStringList& captions);

  std::function<void(int index)> onTap;  // on the selected one too

  void setSelectIndex(int index);

 protected:
  void drawBackground(double width, double height) override;

 private:
  std::vector<std::shared_ptr<IMTabItem>> items_;
  int selectIndex_ = 0;
};

}  // namespace velmora
