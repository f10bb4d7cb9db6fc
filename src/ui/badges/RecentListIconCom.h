#pragma once

#include "ui/component/BitmapImage.h"
#include "ui/component/Label.h"

namespace velmora {

struct HeadImage;
struct RecentMessageListVo;

// The unread count of a row in the lists of recent messages. It hides itself at 0.
class ChatListMessageDigital : public Group {
 public:
  ChatListMessageDigital();

  int count() const { return count_; }
  void setCount(int count);

 protected:
  void drawBackground(double width, double height) override;

 private:
  const std::shared_ptr<Label> caption_;
  int count_ = 0;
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
