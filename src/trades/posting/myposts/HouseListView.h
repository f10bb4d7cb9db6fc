#pragma once

#include "model/VipBrokerData.h"
#include "posting/myposts/NormalHouseRenderer.h"
#include "posting/myposts/OwnPostsModel.h"
#include "screens/PagedList.h"
#include "screens/Screen.h"

namespace velmora {

// The merchant's own posts of any trade. A tap on one shows what can be done to it.
class HouseListView : public Screen {
 public:
  // The channel may be null. The kind of house user decides what a refresh costs him.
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
