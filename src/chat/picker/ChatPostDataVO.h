#pragma once

#include "chat/cards/Concession.h"
#include "model/PullDropListDataItem.h"

namespace velmora {

// One of the merchant's posts, in the list from which the merchant picks one to send as a card.
struct ChatPostDataVO : PullDropListDataItem {
  enum Category : int { WHOLE_RENT = 8, SHARED_RENT = 10, SECOND_HAND_HOUSE = 12 };

  QString postID;
  QString postTitle;
  QString postDate;  // "MM-DD"
  int cateID = 0;
  int concession = Concession::NOT_CHOSEN;

  bool isRental() const { return cateID == WHOLE_RENT || cateID == SHARED_RENT; }
};

}  // namespace velmora
