/*
 * Answers one relayed call with two objects, one about pinning and one about smart promotion. Both
 * are derived from the Standing of the post at the time of the call, and nothing is kept between
 * calls.
 */
#include "localserver/people/UserService.h"
#include "localserver/posts/Posts.h"
#include "localserver/web/WebServices.h"

namespace localserver {
namespace {

// Tells a listing's detail screen whether the listing is pinned to the top, and whether it has a smart promotion.
class PromotionStates {
 public:
  explicit PromotionStates(World& world) {
    const auto page = [&posts = world.get<Posts>()](Person& broker, const HttpRequest& request) {
      // Searches the asking broker's posts, so the id of somebody else's post is refused like an
      // unknown one.
      const Post* const post = Posts::find(broker, request.value("infoid").toULongLong());
      if (!post) return refused("信息不存在或已删除").body;
      const Standing& standing = posts.standing(*post);
      return answered(QJsonObject{{"top", topOf(standing)}, {"advt", smartOf(*post, standing)}}).body;
    };
    world.get<UserService>().onRelayed("/business/getstate", page);
  }

 private:
  static constexpr int NOT_PINNED = -1;
  static constexpr quint32 SHARED_RENT = 10;

  static QJsonObject topOf(const Standing& standing) {
    // The kind of pinning is told only while it runs; otherwise stateId is -1. The texts are
    // picked by the value of the enum, so their order must follow it. value() returns an empty
    // text for a value outside the list.
    return {{"canUse", 1},
            {"stateId", standing.top == Standing::RUNNING ? standing.topKind : NOT_PINNED},
            {"state", QStringList{"未置顶", "置顶中", "已过期"}.value(standing.top)},
            {"topTipMsg", "置顶后，信息将固定显示在列表页的最前面"}};
  }

  static QJsonObject smartOf(const Post& post, const Standing& standing) {
    // A shared rent that has had a smart promotion still shows its state; one that never had any
    // is told that it cannot be used.
    if (post.category == SHARED_RENT && standing.smart == Standing::NEVER)
      return {{"canUse", 0}, {"stateId", -1}, {"state", "暂不可用"}, {"desc", "合租房源暂不支持智能推广"}};
    return {{"canUse", 1},
            {"stateId", standing.smart},
            {"state", QStringList{"未使用", "使用中", "已暂停"}.value(standing.smart)}};
  }
};

const World::Member<PromotionStates> promotionStates;

}  // namespace
}  // namespace localserver
