#pragma once

#include "imsocket/client/Service.h"
#include "imsocket/ershouche/ErShouCheItems.h"

namespace velmora {

// The "ershouche" service: a car dealer's own posts.
class IErShouChe : public Service {
 public:
  Operation<ErShouCheGetPostCountReq, ErShouCheGetPostCountResp> getChePostCount{
      this, "get_post_count", "CErShouCheGetPostCountReq", "CErShouCheGetPostCountResp"};
  Operation<ErShouCheGetPostListReq, ErShouCheGetPostListResp> getChePostList{
      this, "get_post_list", "CErShouCheGetPostListReq", "CErShouCheGetPostListResp"};
  Operation<ErShouCheGetFreeCountReq, ErShouCheGetFreeCountResp> getFreePublishCount{
      this, "get_free_publish_count", "CErShouCheGetFreeCountReq", "CErShouCheGetFreeCountResp"};
  Operation<ErShouChePostOperatorReq, ErShouChePostOperatorResp> postOperator{
      this, "post_operator", "CErShouChePostOperatorReq", "CErShouChePostOperatorResp"};

 protected:
  using Service::Service;
};

class ErShouCheManager : public IErShouChe {
 public:
  static constexpr char CMD[] = "ershouche";

  ErShouCheManager();
};

}  // namespace velmora
