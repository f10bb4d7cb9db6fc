/*
 * Builds a banner with an icon and a text, and translates a user status into online or offline.
 * The platform decides the wording, what a tap does and how an offline status is read.
 */
#include "ui/widgets/NetStateTip.h"

#include "model/UserInfo.h"
#include "platform/PlatformConstant.h"
#include "platform/PlatformManager.h"
#include "ui/component/ViewNavigator.h"

namespace velmora {
namespace {

constexpr Style TEXT{.color = 0xFFFFFF, .size = 28, .fontName = fonts::LIGHT};

bool onIOS() {
  return PlatformManager::instance().platformType() == PlatformConstant::TYPE_IOS;
}

}  // namespace

NetStateTip::NetStateTip()
    : label_(std::make_shared<Label>(
          TEXT, onIOS() ? "网络目前不可用，请检查您的网络设置。" : "网络连接失败，请检查您的网络设置。")) {
  fillWidth(95);
  setBackgroundColor(0x807873);
  addEventListener(TouchEvent::CLICK, listener(this, &NetStateTip::onTap));
}

std::optional<bool> NetStateTip::isOnline(int status) {
  // This test must come first: the line below would turn the same status into false. While the app
  // is active, or on another platform, OFFLINE does give false.
  if (status == UserInfo::OFFLINE && onIOS() && !ViewNavigator::instance().appIsActivate) return std::nullopt;
  return status == UserInfo::ONLINE || status == UserInfo::INVISIBLE;
}

void NetStateTip::createChildren() {
  Group::createChildren();
  const auto icon = add<BitmapImage>("resource3_0/icon/netOff.png");
  icon->setMiddleLeft(24);
  label_->setLeft(92);
  // With both sides fixed, the label's width follows the banner's: 640 leaves 528.
  label_->setRight(20);
  label_->setVerticalCenter(0);
  addElement(label_);
}

void NetStateTip::onTap(EventObject&) {
  if (!onIOS()) PlatformManager::instance().netWorkManager().set();
}

}  // namespace velmora
