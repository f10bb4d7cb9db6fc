/*
 * Builds the cards that introduce features: each public function hands its fixed texts to card(),
 * which fills a new object and adds the help site's address from the settings.
 */
#include "model/FeaturesVO.h"

#include "model/Settings.h"

namespace velmora {
namespace {

std::shared_ptr<FeaturesVO> card(int eventType, const char* name, const char* title, const char* listImage,
                                 const char* page) {
  auto made = std::make_shared<FeaturesVO>();
  made->eventType = eventType;
  made->name = name;
  made->title = title;
  made->listImage = listImage;
  // The address is put together when the card is made, so a later change of helpSite does not
  // reach an existing card. A null page, as for InviteFriend, leaves url empty.
  if (page) made->url = Settings::instance().helpSite + page;
  return made;
}

}  // namespace

std::shared_ptr<FeaturesVO> FeaturesVO::registrationHelp() {
  return card(Registration, "签到", "马上签到", "resource3_0/feature/registration.png", "/help/registration.html");
}

std::shared_ptr<FeaturesVO> FeaturesVO::footprintHelp() {
  return card(FootPrint, "访客足迹", "马上使用", "resource3_0/feature/footprint.png", "/help/footprint.html");
}

std::shared_ptr<FeaturesVO> FeaturesVO::recommendHelp() {
  return card(Recommend, "智能推荐", "马上设置", "resource3_0/feature/recommend.png", "/help/recommend.html");
}

std::shared_ptr<FeaturesVO> FeaturesVO::inviteFriendHelp() {
  return card(InviteFriend, "好友邀请", "好友邀请", "resource3_0/feature/invitefriend.png", nullptr);
}

}  // namespace velmora
