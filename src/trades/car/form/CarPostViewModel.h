/*
 * Declares the model behind the car post form. Its handlers are private because they are reached
 * through the events registered in the constructor, not by direct calls.
 */
#pragma once

#include "car/form/CarPostEvents.h"
#include "forms/dictionary/PostTypeManager.h"
#include "forms/screen/BasePostViewModel.h"
#include "services/calls/LineCalls.h"
#include "services/calls/WebCalls.h"

namespace velmora {

// Reads what the form for a car post needs from the servers, and publishes or saves the post.
class CarPostViewModel : public BasePostViewModel {
 public:
  static constexpr char CATEGORY_NAME[] = "二手车";
  // CarPostView recognises a failed licence upload by comparing the failure's text with
  // LICENCE_FAILED, so both sides must use this constant.
  static constexpr char OFFLINE_TEXT[] = "您已经掉线", LICENCE_FAILED[] = "行驶证照片上传失败，请重试或删除后再发布";

  CarPostViewModel();

  // Has to be set before the template for a new post is requested, as initPostTemplet() looks up
  // the category in it. Editing does not use it.
  std::shared_ptr<PostTypeManager> publicCateGoryManager;

 private:
  void initPostTemplet(const CarTempletQuery& query, const Answer<FormPlan>& answer);
  void loadQuota(const PublishData& post, const Answer<CarPostQuota>& answer,
                 quint32 timeOut = ServerReqBase().timeOut);
  void checkBalance(const CarPostQuota& quota, const Answer<CarPostQuota>& answer);
  void getVipUserinfo(int cateID, const Answer<PostContact>& answer);
  void loadIdentity(const Answer<bool>& answer);
  void loadDependents(const CarCascadeQuery& query, const Answer<UnitParams>& answer);
  Call storedPost(const QString& infoId);
  void save(FinishedCarPost post, const std::optional<StoredCarPost>& now, const Reply<Nothing>& reply);
  void postData(FinishedCarPost post, const QStringList& pictures, const Reply<Nothing>& reply);
  void follow(const FinishedCarPost& post);

  WebCalls web_;
  LineCalls line_;
};

}  // namespace velmora
