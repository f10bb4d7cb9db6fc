#pragma once

#include "ui/component/BitmapImage.h"
#include "ui/component/Label.h"

namespace velmora {

// The banner that a screen shows while the user is offline. On Android a tap opens the device's network settings.
class NetStateTip : public Group {
 public:
  NetStateTip();

  // Whether a user with this status is online. Returns nullopt if the banner must stay as it is: iOS has suspended the
  // app in the background, so that the status OFFLINE says nothing.
  static std::optional<bool> isOnline(int status);
  const QString& text() const { return label_->text(); }
  void setOnline(bool online) { setShown(!online); }

 protected:
  void createChildren() override;

 private:
  void onTap(EventObject&);

  const std::shared_ptr<Label> label_;
};

}  // namespace velmora
