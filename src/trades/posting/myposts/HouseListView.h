#pragma once

#include "model/VipBrokerData.h"
#include "posting/myposts/NormalHouseRenderer.h"
#include "posting/myposts/OwnPostsModel.h"
#include "screens/PagedList.h"
#include "screens/Screen.h"

namespace velmora {

// The screen of the merchant's own posts of any trade. A tap on a post shows buttons for what can be done to it.
class HouseListView : public Screen {
 public:
  // `channel` selects a category of a member's posts; null means all posts. The price of a refresh depends on
  // `houseUserType`.
  HouseListView(const std::shared_ptr<VipBrokerData>& channel, int houseUserType);

 private:
  using Post = std::shared_ptr<OwnPost>;

  void toggle(const Post& post);
  void onAction(OwnPostAction& action);
  void confirm(const QString& question, const Change<OwnPostsEvent::Chosen, QString>& action, const Post& post);
  QString refreshQuestion(const OwnPost& post) const;
  void beginPost(const std::optional<int>& trade);

  const int houseUserType_;
  std::shared_ptr<PagedList<NormalHouseRenderer, QString>> normalList_;
  Post open_;
};

}  // namespace velmora
