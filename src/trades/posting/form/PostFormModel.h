#pragma once

#include "forms/places/CommunityAssociativeManager.h"
#include "forms/screen/BasePostViewModel.h"
#include "posting/form/PostFormEvents.h"
#include "runtime/EventDispatcher.h"
#include "services/calls/WebCalls.h"
#include "services/membership/VipInfoManager.h"

namespace velmora {

// Loads what the form for a house post needs, such as its template and the merchant's contact, and publishes the post.
class PostFormModel : public BasePostViewModel {
 public:
  PostFormModel();

  std::shared_ptr<VipInfoManager> vipInfoManager;

 private:
  void publish(const FinishedPost& post, const PhotoUploads::Outcome& photos, const Reply<TakenPost>& reply);
  void follow(const FinishedPost& post, const TakenPost& taken);
  void loadContact(const Answer<PostContact>& answer);
  PostContact contact() const;
  void locate(int cityId, const Answer<PostSurroundings>& answer);
  void onLocated(EventObject&) { lookAround(); }
  void lookAround();
  void findArea(const CommunityQuery& query, const Answer<PostArea>& answer);
  void namePlace(int id, const Reply<DispLocal>& reply);

  PostContact remembered_;
  // The city and the callback of a GET_SURROUNDINGS request that waits for the device's position.
  std::optional<std::pair<int, Reply<PostSurroundings>>> locating_;
  WebCalls web_;
  LineCalls line_;
  CommunityAssociativeManager communities_;
  PostPublishManger publisher_;
  Subscription merchantGone_;
};

}  // namespace velmora
