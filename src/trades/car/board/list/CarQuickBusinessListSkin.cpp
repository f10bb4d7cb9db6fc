/*
 * Lays out one post as a card with name, city and time in its top line, two contact buttons, and a
 * veil for expired posts. The constructor creates the parts once; show() then fills them from a
 * post and must set each state anew, since nothing else resets it. The sizes that depend on the
 * card's width follow in layoutContents().
 */
#include "car/board/list/CarQuickBusinessListSkin.h"

namespace velmora {
namespace {

constexpr double POSTS_GAP = 20, NAME_SHARE = 0.47, WIDEST_TIME = 260, POSTER_HEIGHT = 48, VEIL_ALPHA = 0.8;
constexpr QRgb VEILED_INK = 0x000000;
constexpr Style POSTER{.color = 0x40352D, .size = 36, .fontName = fonts::MEDIUM};
constexpr Style REMARK{.color = 0x99928D, .size = 32, .fontName = fonts::LIGHT};
constexpr Style STAMP{.color = 0xF54F40, .size = 32, .fontName = fonts::MEDIUM};

// The veil's parts are centred on each other, and the label, added last, lies over the image.
class ShiXiaoGroup : public Group {
 public:
  ShiXiaoGroup() {
    setBackgroundColor(0xFFFFFF);
    setBackgroundAlpha(VEIL_ALPHA);
    add<BitmapImage>("resource3_0/car/quick_business_expired.png")->centerInParent();
    add<Label>(STAMP, "已失效")->centerInParent();
  }
};

}  // namespace

CarQuickBusinessListSkin::CarQuickBusinessListSkin() : QuickBusinessCard(ABOVE_TEXT, POSTS_GAP) {
  name_ = line->add<Label>(POSTER);
  city_ = line->add<Label>(REMARK);
  // The city takes the width that is left over, which pushes the time to the right edge.
  city_->setPercentWidth(100);
  time_ = line->add<Label>(REMARK);
  time_->setMaxSize(WIDEST_TIME, POSTER_HEIGHT);
  chat_ = addEntry("Velmora沟通", "resource3_0/car/quick_business_chatbox.png", QuickItemEvent::VELMORA_GOUTONG_CLICK);
  addEntry("电话联系", "resource3_0/car/quick_business_phone.png", QuickItemEvent::PHONE_GOUTONG_CLICK);
  // Added last, so that it lies in front of the texts and buttons.
  shiXiao_ = add<ShiXiaoGroup>();
}

void CarQuickBusinessListSkin::show(const Record& post) {
  name_->setText(post.name);
  // Without a city the brackets are left out too.
  city_->setText(post.city.isEmpty() ? QString() : "（" + post.city + "）");
  time_->setText(post.showTime);
  menu->offer(*chat_, !post.uid.isEmpty());

  const bool isExpired = post.state == Record::EXPIRED;
  shiXiao_->setVisible(isExpired);
  const auto inked = [isExpired](Style style) {
    // Black makes up for the veil: under white at 0.8 it appears as grey 204, since 0.2 * 0 + 0.8
    // * 255 = 204. The usual ink would come out paler still.
    if (isExpired) style.color = VEILED_INK;
    return style;
  };
  name_->setStyle(inked(POSTER));
  city_->setStyle(inked(REMARK));
  time_->setStyle(inked(REMARK));
  setTextColor(*inked(POSTER).color);
}

void CarQuickBusinessListSkin::layoutContents(double width, double height) {
  // Limits the name before the base class arranges the line: on a card 600 wide it gets at most
  // 282.
  name_->setMaxSize(width * NAME_SHARE, POSTER_HEIGHT);
  QuickBusinessCard::layoutContents(width, height);
  // The gap below the card stays uncovered: with a height of 300 and a gap of 20, the veil is 280
  // high.
  setElementSize(*shiXiao_, width, height - gap);
}

}  // namespace velmora
