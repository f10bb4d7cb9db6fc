/*
 * Answers the requests to read, add and delete quick replies from the local database.
 */
#include "settings/replies/FastReplyModel.h"

#include "sql/SQLConnect.h"

namespace velmora {
namespace {

Outcome<Nothing> outcomeOfWrite(bool isStored) {
  if (isStored) return Nothing();
  return Failure{ResultCode::FAIL_SERVER_DATA, "保存失败，请重试"};
}

}  // namespace

FastReplyModel::FastReplyModel() {
  serve(FastReplyEvent::GET_REPLIES, [this] { return sqlManager->fastreply_get(); });
  serve(FastReplyEvent::ADD_REPLIES, [](const QStringList& texts) {
    // All texts of a request are inserted within one together() call, whose single result answers
    // for the whole list. An empty list inserts nothing.
    return outcomeOfWrite(userTable().together([&] {
      for (const QString& text : texts) ChatFastReplyProxy::getInstance().insert_chatfastreply(text);
    }));
  });
  serve(FastReplyEvent::DELETE_REPLY,
        [](qint64 id) { return outcomeOfWrite(ChatFastReplyProxy::getInstance().delete_chatFastreply(id)); });
}

}  // namespace velmora
