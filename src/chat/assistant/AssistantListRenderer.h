#pragma once

#include "model/Pictures.h"
#include "runtime/ListBase.h"
#include "ui/component/Button.h"

namespace velmora {

// A row in the list of pictures that the merchant sends to their desktop client. It shows the picture, when its upload
// began, and whether it was sent. A tap on the picture, or on the button to send it again, sends an IMImageEvent.
class AssistantListRenderer : public Group, public ItemRenderer {
 public:
  AssistantListRenderer();
  void setData(const std::shared_ptr<Item>& data) override;
  void setItemIndex(int index) override;

 protected:
  void commitProperties() override;
  void drawBackground(double width, double height) override;

 private:
  void tellOnTap(Element& part, const char* type);

  std::shared_ptr<ImgAssistantData> data_;
  QPropertyNotifier followStatus_, followCount_;
  int index_ = 0;
  std::shared_ptr<Label> time_, status_;
  std::shared_ptr<Picture> picture_;
  std::shared_ptr<BitmapImage> icon_;
  std::shared_ptr<Button> again_;
};

}  // namespace velmora
