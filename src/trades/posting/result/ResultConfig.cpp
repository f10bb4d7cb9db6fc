#include "events/OwnPostsEvents.h"
#include "posting/PostingConfig.h"
#include "posting/PostingPages.h"
#include "posting/Reports.h"
#include "posting/result/PostResultView.h"

namespace velmora {
namespace {

class PostPushModel : public AbstractLogicModel {
 public:
  std::shared_ptr<MemberPosts> memberPosts;

  void remember(const std::shared_ptr<PublishedPost>& post, int cateID) { categories_[post->infoid] = cateID; }
  // Call it when a request to change a member's post has ended. After a success, lets the lists of posts load again.
  // Sends a usage report about the end of a push or of its cancellation. Does nothing if `post.record` is set: then the
  // post is a row of a list, and that list updates itself.
  void follow(const MemberPost& post, const QString& change, bool isDone) {
    if (post.record) return;
    if (isDone) broadcast(OwnPostsEvent::POSTS_CHANGED);
    // The report of a push tells of a failure only if no answer has come, not after a refusal. The report of a
    // cancellation says whether it has succeeded.
    const bool isAnswered = isDone || !Changes::instance().isOpen(MemberPostChange::PUSH, post.id);
    if (change == MemberPostChange::PUSH) report(ReportLogData::POST_PUSH_VIPPOST_OVER, post, isAnswered);
    if (change == MemberPostChange::CANCEL_PUSH) report(ReportLogData::POST_PUSH_VIPPOST_CANCEL, post, isDone);
  }

 private:
  void report(const char* key, const MemberPost& post, bool succeeded) const {
    const auto category = categories_.find(post.id);
    if (category == categories_.end()) return;
    ReportLog::report(key, {"cid", "result"}, {QString::number(*category), ReportLogData::resultOf(succeeded)});
  }

  QHash<QString, int> categories_;  // category ids by post id, for posts whose result screen was shown
};

}  // namespace

void PostingConfig::declareResult() {
  bean<PostPushModel>("postPushModel")
      .with(&PostPushModel::memberPosts, "memberPosts")
      .on(IMEvent::SHOW_ENTIRERENT_PUBLICATIONRESULT_VIEW, &PostPushModel::remember)
      .on(MemberPostChange::ENDED, &PostPushModel::follow);
  bean<ScreenController>("postResultViewController")
      .with(&ScreenController::model, "postPushModel")
      .on(IMEvent::SHOW_ENTIRERENT_PUBLICATIONRESULT_VIEW,
          &ScreenController::open<PostResultView, std::shared_ptr<PublishedPost>, int>);
}

}  // namespace velmora
