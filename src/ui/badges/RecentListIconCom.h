#pragma once

#include "ui/badges/CountBadge.h"
#include "ui/component/BitmapImage.h"

namespace velmora {

struct HeadImage;
struct RecentMessageListVo;

// The unread count of a row in the lists of recent messages.
class ChatListMessageDigital : public CountBadge {
 public:
  ChatListMessageDigital()
      : CountBadge({.height = 30, .padding = 8, .digits = {.color = 0xFFFFFF, .size = 20, .fontName = fonts::MEDIUM}}) {
  }
};

// The picture at the head of such a row, with its unread count.
class RecentListIconCom : public Group {
 public:
  RecentListIconCom();

  const QString& imgSouce() const { return imgSouce_; }
  void setImgSouce(const QString& source) { showPicture(source, nullptr); }
  int count() const { return badge_->count(); }
  void setCount(int count) { badge_->setCount(count); }
  // The face of its partner or the sign of its feed, and its count.
  void show(const RecentMessageListVo& row);

  const std::shared_ptr<BitmapImage> btBitmapImage;  // for its filter

 private:
  void showPicture(const QString& source, const std::shared_ptr<const HeadImage>& look);

  const std::shared_ptr<ChatListMessageDigital> badge_;
  std::shared_ptr<const HeadImage> look_;  // null for a picture in its own colours
  QString imgSouce_ = "";
};

}  // namespace velmora
