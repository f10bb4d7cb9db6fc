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

// A post on the urgent board as a card, with its text, the first picture, a line of details and a menu. Derived classes
// fill the line and the menu.
class QuickBusinessCard : public PullDropListRenderer {
 public:
  using Record = QuickBusinessListVO;
  static QString idOf(const Record& post) { return post.infoid; }
  static bool isBefore(const Record& post, const Record& other) { return post.timeStamp > other.timeStamp; }

 protected:
  enum LinePlace { ABOVE_TEXT, BELOW_TEXT };

  // `gap` is the distance to the next card.
  QuickBusinessCard(LinePlace place, double gap);

  // Fills the card's line and menu. Set everything that depends on the post, since the card may still show the details
  // of another post.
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
  double measuredAt_ = 0;  // the width for which the height was measured
};

}  // namespace velmora
