#pragma once

#include "forms/dictionary/PostDisplocalManager.h"
#include "forms/dictionary/PostTempletManager.h"
#include "forms/dictionary/PublicUnitParamManager.h"
#include "forms/photos/PhotoUploads.h"
#include "forms/screen/PostEvents.h"
#include "model/UserInfo.h"
#include "services/changes/Changes.h"

namespace velmora {

// The base of the models behind template forms: it loads what a form is built from, and stores its drafts.
class BasePostViewModel : public AbstractLogicModel {
 public:
  static constexpr char NO_PARAMETERS[] = "单元参数加载失败！", NO_TEMPLET[] = "模版数加载失败！";

  std::shared_ptr<UserInfo> userInfo;
  std::shared_ptr<PostTempletManager> publicTempletManager;
  std::shared_ptr<PublicUnitParamManager> publicUnitParamManager;
  std::shared_ptr<PostDisplocalManager> cityAddressManager;

 protected:
  BasePostViewModel();

  // A failure has one of the two texts above.
  void loadPlan(const std::shared_ptr<PublicationTypeData>& type, const Reply<FormPlan>& reply);

  // Says how a post, a FinishedForm, goes to the site once its photos are there.
  template <class Post, class Answered>
  static ChangeDefinition<Post, Answered>& definePublishing(
      const Change<Post, Answered>& change,
      std::type_identity_t<
          std::function<void(const Post&, const PhotoUploads::Outcome& photos, const Reply<Answered>&)>>
          send) {
    return Changes::instance()
        .define(change,
                [send](const Post& post, const Reply<Answered>& reply) {
                  post.origin.sent();
                  send(post, post.photos->outcome(), reply);
                })
        .to([](const Post& post) {
          return ChangeTarget{post.values.msgId, post.values.title, {contentOf(post.values)}};
        })
        .publishing();
  }
};

}  // namespace velmora
