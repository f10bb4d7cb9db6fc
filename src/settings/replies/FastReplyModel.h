#pragma once

#include "sql/SQLManager.h"

namespace velmora {

namespace FastReplyEvent {
inline constexpr ReadRequest<Nothing, std::vector<ChatFastReplyRow>> GET_REPLIES{"get_fast_replies"};
inline constexpr Request<QStringList> ADD_REPLIES{"add_fast_replies"};
inline constexpr Request<qint64> DELETE_REPLY{"delete_fast_reply"};
}  // namespace FastReplyEvent

// Serves the merchant's quick replies. They are stored in the merchant's database, so this needs no connection. The
// first row of their table is a marker, which GET_REPLIES leaves out. Never delete it: if the table is empty, the next
// login stores the default replies again.
class FastReplyModel : public AbstractLogicModel {
 public:
  static constexpr int MAX_ITEMS_NUMBER = 4;

  FastReplyModel();

  std::shared_ptr<SQLManager> sqlManager;
};

}  // namespace velmora
