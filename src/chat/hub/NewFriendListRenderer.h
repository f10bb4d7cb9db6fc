#pragma once

#include "model/Friend.h"
#include "runtime/ListBase.h"
#include "screens/Pressable.h"
#include "ui/badges/RowIcons.h"
#include "ui/widgets/IMMessageDigital_Big.h"

namespace velmora {

// A row of the contact tree: a group, with the number of its members who are online, or a single contact. The row
// updates itself when its data changes.
class NewFriendListRenderer : public Pressable<Component>, public ItemRenderer {
 public:
  static constexpr double GROUP_HEIGHT = 88, MEMBER_HEIGHT = 108;

  NewFriendListRenderer();
  void setData(const std::shared_ptr<Item>& data) override;

  const std::shared_ptr<Label> category, info;
  const std::shared_ptr<IMNextIcon> disclosure;
  const std::shared_ptr<IMFriendStateIcon> presence;
  const std::shared_ptr<IMMessageDigital_Big> unread;

 protected:
  void commitProperties() override;
  void measure() override { setMeasuredSize(0, isGroup() ? GROUP_HEIGHT : MEMBER_HEIGHT); }
  void layoutContents(double width, double height) override;
  void drawBackground(double width, double height) override;

 private:
  bool isGroup() const { return data_ && data_->uid.isEmpty(); }

  std::shared_ptr<Friend> data_;
  std::vector<QPropertyNotifier> follow_;
};

}  // namespace velmora
