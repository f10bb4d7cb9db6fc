#pragma once

#include "runtime/Gestures.h"
#include "screens/Pressable.h"
#include "screens/RecordRow.h"
#include "ui/badges/RecentListIconCom.h"
#include "zp/stream/StreamRequests.h"

namespace velmora {

// A row of the message stream. Shows the StreamLook of its entry, and reports taps, calls and long presses.
class ZPMessageStreamRenderer : public Pressable<RecordRow<RecentMessageListVo>> {
 public:
  using UserAction = std::function<void(const StreamEntry&)>;
  struct UserActions {
    UserAction tap, call, longPress;
  };

  explicit ZPMessageStreamRenderer(UserActions actions);

 protected:
  void createChildren() override;
  void layoutContents(double width, double height) override;
  void drawBackground(double width, double height) override;

 private:
  void show(const RecentMessageListVo& entry) override;
  void tell(const UserAction& action);

  const UserActions actions_;
  const std::shared_ptr<RecentListIconCom> icon_;
  const std::shared_ptr<Label> title_, description_, thirdLine_;
  const std::array<std::shared_ptr<Label>, 3> times_;  // the time in three forms, longest first
  const std::shared_ptr<ButtonBase> call_;
  std::optional<LongPressGesture> longPress_;
  // The entry that was touched; null once its action has run, because a tap on the call button also reaches the row.
  StreamEntry selectItem;
};

}  // namespace velmora
