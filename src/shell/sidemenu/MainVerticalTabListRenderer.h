/*
 * A menu row that takes its contents from a MainVerticalTabVO. Its width and normal colour are
 * public because the side menu uses them as well, for its list, name and background.
 */
#pragma once

#include "screens/Pressable.h"
#include "shell/sidemenu/MainVerticalTab.h"
#include "ui/component/BitmapImage.h"
#include "ui/widgets/IMMessageDigital_Big.h"

namespace velmora {

// A row of the side menu.
class MainVerticalTabListRenderer : public Pressable<Component>, public ItemRenderer {
 public:
  static constexpr double WIDTH = 380;
  static constexpr QRgb NORMAL_COLOR = 0x332D29, DOWN_COLOR = 0x1A1614;

  MainVerticalTabListRenderer();
  void setData(const std::shared_ptr<Item>& data) override;

 protected:
  void commitProperties() override;
  void measure() override;
  void layoutContents(double width, double height) override;
  void drawBackground(double width, double height) override;

 private:
  int count() const;

  std::shared_ptr<MainVerticalTabVO> data_;
  const std::shared_ptr<RichBitmapImage> icon_ = add<RichBitmapImage>();
  // Set by the constructor, yet still added between icon and badge, since members are initialised
  // in the order of their declaration.
  const std::shared_ptr<Label> label_;
  const std::shared_ptr<IMMessageDigital_Big> badge_ = add<IMMessageDigital_Big>();
};

}  // namespace velmora
