#include "car/board/own/CarMyQuickBusinessListModel.h"

namespace velmora {

CarMyQuickBusinessListModel::CarMyQuickBusinessListModel() {
  serveList("/ershouche/jqjs/manage", "数据错误，请重试");
  serve(CarQuickBusinessListEvent::DELETE_CLICK, &CarMyQuickBusinessListModel::deletePost);
  serve(CarQuickBusinessListEvent::UPDATE_JIQIU_POST, &CarMyQuickBusinessListModel::updatePost);
}

void CarMyQuickBusinessListModel::deletePost(const QString& id, const Reply<Nothing>& reply) {
  const auto announce = bound([this, id] { broadcast(CarQuickBusinessListEvent::POST_DELETED, id); });
  postTo("/ershouche/jqjs/del", {{"infoid", id}}).within(DEADLINE_MS).confirm([=](const Outcome<Nothing>& done) {
    if (done) callLater(DELETED_LINGERS_MS, UserSession::instance().bound(announce));
    reply(done);
  });
}

void CarMyQuickBusinessListModel::updatePost(const QString& id, const Reply<Nothing>& reply) {
  const auto answered = [=, this](const Outcome<Nothing>& done) {
    if (done) broadcast(CarQuickBusinessListEvent::UPDATE_JIQIU_POST_SUCCESS, id);
    reply(done);
  };
  postTo("/ershouche/jqjs/refresh", {{"infoid", id}}).within(DEADLINE_MS).confirm(answered);
}

}  // namespace velmora
