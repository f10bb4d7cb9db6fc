#pragma once

#include "ui/component/BitmapImage.h"
#include "ui/component/Label.h"

namespace velmora {

// A caption with an arrow, which points up while the options behind it are open. A long caption is shrunk, then cut.
class FilterButton : public HGroup {
 public:
  FilterButton();

  void setLabel(const QString& lblValue) { imLabel->setText(lblValue); }
  void setSelected(bool selected);

 protected:
  void layoutContents(double width, double height) override;

 private:
  const std::shared_ptr<Label> imLabel = add<Label>();
  const std::shared_ptr<BitmapImage> image = add<BitmapImage>();
};

}  // namespace velmora
