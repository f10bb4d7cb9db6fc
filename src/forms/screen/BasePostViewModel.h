#pragma once

#include "forms/dictionary/PostDisplocalManager.h"
#include "forms/dictionary/PostTempletManager.h"
#include "forms/dictionary/PublicUnitParamManager.h"
#include "forms/photos/PhotoUploads.h"
#include "forms/screen/PostEvents.h"
#include "model/UserInfo.h"
#include "services/changes/Changes.h"

namespace velmora {

// The base of the models behind template forms: loads a form's template and field descriptions, and stores drafts.
class BasePostViewModel : public AbstractLogicModel {
 public:
  static constexpr char NO_PARAMETERS[] = "单元参数加载失败！", NO_TEMPLET[] = "模版数加载失败！";

  std::shared_ptr<UserInfo> userInfo;
  std::shared_ptr<PostTempletManager> publicTempletManager;
  std::shared_ptr<PublicUnitParamManager> publicUnitParamManager;
  std::shared_ptr<PostDisplocalManager> cityAddressManager;

 protected:
  BasePostViewModel();

  // Loads the template and the field descriptions of a category. A failure has the text NO_TEMPLET or NO_PARAMETERS.
  void loadPlan(const std::shared_ptr<PublicationTypeData>& type, const Reply<FormPlan>& reply);

  // Defines the change that publishes a post. `send` sends the post to the site when its photos have been uploaded.
  // Call afterUploading() on the result, with the function that uploads them.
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
