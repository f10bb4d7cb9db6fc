#pragma once

#include "model/Friend.h"
#include "runtime/ListBase.h"
#include "ui/component/Group.h"
#include "ui/component/Label.h"
#include "ui/widgets/IMMessageDigital_Big.h"

namespace velmora {

// A white row that darkens under the finger. Its parts stand in the middle of its height.
class PressableRow : public Group {
 protected:
  // The line below it begins so far from the left.
  PressableRow(double height, double lineLeft);

  template <class Part, class... Made>
  std::shared_ptr<Part> addPart(const Made&... made) {
    const auto part = add<Part>(made...);
    part->setVerticalCenter(0);
    return part;
  }
  void addArrow();
  QRgb ground() const { return isDown_ ? 0xF0EBE6 : 0xFFFFFF; }
  void drawBackground(double width, double height) override;

 private:
  void onTouch(TouchEvent& event);

  const double lineLeft_;
  bool isDown_ = false;
};

// A user whom the search has found.
class AddFriendItemRenderer : public PressableRow, public ItemRenderer {
 public:
  AddFriendItemRenderer();
  void setData(const std::shared_ptr<Item>& data) override;

 private:
  std::shared_ptr<Label> account_;
};

// A recent contact: whether he is there, his name, whether something of his is unread, and when he last wrote. It
// follows the contact by itself.
class RecentContactRow : public PressableRow, public ItemRenderer {
 public:
  RecentContactRow();
  void setData(const std::shared_ptr<Item>& data) override;
  const std::shared_ptr<Friend>& contact() const { return contact_; }

 protected:
  void commitProperties() override;
  void drawBackground(double width, double height) override;

 private:
  std::shared_ptr<Friend> contact_;
  std::vector<QPropertyNotifier> follow_;
  std::shared_ptr<Label> name_, time_;
  std::shared_ptr<IMMessageDigital_Big> unread_;
};

// The way to the system messages, with how many of them are unread.
class SystemMsgClickItem : public PressableRow {
 public:
  static constexpr double HEIGHT = 98;

  SystemMsgClickItem();
  void setNewMsgNum(int count);

 protected:
  void drawBackground(double width, double height) override;

 private:
  std::shared_ptr<IMMessageDigital_Big> badge_;
};

}  // namespace velmora
