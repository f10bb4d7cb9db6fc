#include "events/IMEvent.h"
#include "events/OwnPostsEvents.h"
#include "posting/PostingConfig.h"
#include "posting/result/PostResultView.h"

namespace velmora {
namespace {

class PostPushModel : public AbstractLogicModel {
 public:
  std::shared_ptr<MemberPosts> memberPosts;

  // A row follows by itself.
  void showInLists(const MemberPost& post, const QString& /*change*/, bool isDone) {
    if (isDone && !post.record) broadcast(OwnPostsEvent::POSTS_CHANGED);
  }
};

}  // namespace

void PostingConfig::declareResult() {
  bean<PostPushModel>("postPushModel")
      .with(&PostPushModel::memberPosts, "memberPosts")
      .on(MemberPostChange::ENDED, &PostPushModel::showInLists);
  bean<ScreenController>("postResultViewController")
      .with(&ScreenController::model, "postPushModel")
      .on(IMEvent::SHOW_ENTIRERENT_PUBLICATIONRESULT_VIEW,
          &ScreenController::open<PostResultView, std::shared_ptr<PublishedPost>, int>);
}

}  // namespace velmora
