#pragma once

#include "ui/component/Label.h"

namespace velmora {

// A switch between two lists. A tap anywhere on it selects the other list and sends MyClientEvent::TAB_INDEX_CHANGE,
// with the new index.
class MyClientTab : public Component {
 public:
  MyClientTab(const QString& first, const QString& second);

  int index() const { return index_; }
  // Ignores any index other than 0 and 1.
  void selectedIndex(int index, bool notify = true);

  const std::shared_ptr<Label> lab1, lab2;

 protected:
  void createChildren() override;
  void measure() override;
  void layoutContents(double width, double height) override;
  void drawBackground(double width, double height) override;

 private:
  void onTap(EventObject&) { selectedIndex(1 - index_); }

  int index_ = 0;
};

}  // namespace velmora
