#pragma once

#include <QtCore/QProperty>

#include "runtime/ItemList.h"

namespace velmora {

// A card that introduces a feature.
struct FeaturesVO : Item {
  // The values of eventType: the feature that the card opens.
  enum : int { Registration = 1, FootPrint = 2, Recommend = 3, InviteFriend = 4 };

  QProperty<QString> name;
  QString title;  // text of the button below the help page
  QProperty<QString> listImage;
  QString url;  // address of the feature's help page; empty for the invitation of friends, which has none
  int eventType = 0;

  // Return the cards that introduce the four features. Each call creates a new card.
  static std::shared_ptr<FeaturesVO> registrationHelp();
  static std::shared_ptr<FeaturesVO> footprintHelp();
  static std::shared_ptr<FeaturesVO> recommendHelp();
  static std::shared_ptr<FeaturesVO> inviteFriendHelp();
};

}  // namespace velmora
