/*
 * Registers how the dealer's own posts are read, deleted and refreshed. Both changes go through
 * define(), which sends the post's id; the constructor then adds what follows an answer: a
 * broadcast with the id and the hint's text.
 */
#include "car/board/own/CarMyQuickBusinessListModel.h"

#include "car/Reports.h"

namespace velmora {

CarMyQuickBusinessListModel::CarMyQuickBusinessListModel() {
  serveList("/ershouche/jqjs/manage", "数据错误，请重试");
  using namespace CarQuickBusinessListEvent;
  define(DELETE_CLICK, "/ershouche/jqjs/del")
      .repeatable()
      .then([this](const OwnUrgentPost& post, Nothing) {
        // Announces a deletion 3000 ms after the answer, because a list that reloads sooner could
        // still receive the post. The id is copied, since `post` is only a reference and need not
        // exist by then.
        const auto announce = bound([this, id = post.id] { broadcast(POST_DELETED, id); });
        callLater(DELETED_LINGERS_MS, UserSession::instance().bound(announce));
      })
      .saying([](auto&, auto&) { return "信息删除成功"; })
      .orSaying("信息删除失败，请重试");
  define(UPDATE_JIQIU_POST, "/ershouche/jqjs/refresh")
      .then([this](const OwnUrgentPost& post, Nothing) { broadcast(UPDATE_JIQIU_POST_SUCCESS, post.id); })
      .reporting([](const OwnUrgentPost& post, bool isDone) {
        if (isDone) ReportLog::report(post.kind->updatedReport);
      })
      .saying([](auto&, auto&) { return "信息刷新成功"; })
      .orSaying("信息刷新失败，请重试");
}

// `path` is captured as a bare pointer, so it must outlive the definition, as a string literal
// does.
ChangeDefinition<OwnUrgentPost, Nothing>& CarMyQuickBusinessListModel::define(const Change<OwnUrgentPost>& change,
                                                                              const char* path) {
  return Changes::instance()
      .define(change,
              [this, path](const OwnUrgentPost& post, const auto& reply) {
                postTo(path, {{"infoid", post.id}}).changing().confirm(reply);
              })
      .to(&OwnUrgentPost::id, &OwnUrgentPost::name);
}

}  // namespace velmora
