#pragma once

#include "car/board/QuickBusiness.h"
#include "car/board/QuickBusinessItemMenu.h"
#include "car/parts/ImageGroup.h"
#include "ui/lists/PullDropListRenderer.h"

namespace velmora {

// A tap on a post's picture, or on one of its buttons. It bubbles up to the screen.
struct QuickItemEvent : EventObject {
  static constexpr char ITEM_PIC_CLICK[] = "itemPicClick";
  static constexpr char VELMORA_GOUTONG_CLICK[] = "velmora_goutong_click";
  static constexpr char PHONE_GOUTONG_CLICK[] = "phone_goutong_click";
  static constexpr char FENXIANG_CLICK[] = "fenxiang_click";
  static constexpr char ITEM_DELETE_CLICK[] = "itemDeleteClick";
  static constexpr char UPDATE_CLICK[] = "update_click";

  QuickItemEvent(const char* type, std::shared_ptr<const QuickBusinessListVO> post)
      : EventObject(type, true), itemData(std::move(post)) {}

  const std::shared_ptr<const QuickBusinessListVO> itemData;
};

// A post as a card that is as high as its text needs: the text, its first picture, a line that tells more about it,
// and a menu. The rows of both lists fill that line and that menu.
class QuickBusinessCard : public PullDropListRenderer {
 public:
  using Record = QuickBusinessListVO;
  static QString idOf(const Record& post) { return post.infoid; }
  static bool isBefore(const Record& post, const Record& other) { return post.timeStamp > other.timeStamp; }

 protected:
  enum LinePlace { ABOVE_TEXT, BELOW_TEXT };

  // The gap parts it from the next card.
  QuickBusinessCard(LinePlace place, double gap);

  // Rows are used again, so it sets every part of its own.
  virtual void show(const Record& post) = 0;
  std::shared_ptr<Button> addEntry(const QString& label, const QString& icon, const char* eventType);
  void setTextColor(QRgb color);

  void commitProperties() override;
  void measure() override;
  void layoutContents(double width, double height) override;
  void drawBackground(double width, double height) override;

  const std::shared_ptr<HGroup> line = add<HGroup>();
  const std::shared_ptr<QuickBusinessItemMenu> menu = add<QuickBusinessItemMenu>();
  const double gap;

 private:
  void tell(const char* eventType);
  double textLeft() const;
  double textHeight(double width) const;

  const LinePlace place_;
  const std::shared_ptr<ImageGroup> picture_ = add<ImageGroup>();
  const std::shared_ptr<TextLabel> text_ = add<TextLabel>();
  double measuredAt_ = 0;  // a width
};

}  // namespace velmora
