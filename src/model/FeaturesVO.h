#pragma once

#include <QtCore/QProperty>

#include "runtime/ItemList.h"

namespace velmora {

// A card that introduces a feature.
struct FeaturesVO : Item {
  // What the card opens.
  enum : int { Registration = 1, FootPrint = 2, Recommend = 3, InviteFriend = 4 };

  QProperty<QString> name;
  QString title;  // on the card's button
  QProperty<QString> listImage;
  QString url;  // the feature's help page
  int eventType = 0;

  // Each call makes a new card.
  static std::shared_ptr<FeaturesVO> registrationHelp();
  static std::shared_ptr<FeaturesVO> footprintHelp();
  static std::shared_ptr<FeaturesVO> recommendHelp();
  static std::shared_ptr<FeaturesVO> inviteFriendHelp();
};

}  // namespace velmora
