#pragma once

#include "ui/component/Label.h"

namespace velmora {

// One filter in the bar above the cars: its name or the chosen value, and a chevron that points up while its panel is
// open.
class CollectCarFilterItem : public Component {
 public:
  explicit CollectCarFilterItem(const QString& label);

  void setLabel(const QString& label);
  bool extend() const { return extend_; }
  void setExtend(bool extend);

 protected:
  void layoutContents(double width, double height) override;
  void drawBackground(double width, double height) override;

 private:
  const std::shared_ptr<Label> label_;
  bool extend_ = false;
};

}  // namespace velmora
