#pragma once

#include "model/SystemMessage.h"

namespace velmora {

// The full text of a system message. All fields are empty if the message's type is unknown.
struct SystemMessageText {
  enum Offer { NOTHING, AGREE_OR_REFUSE, ADD_AS_FRIEND };

  static SystemMessageText of(const SystemMessage& message, bool fromFriend);
  // Inserts a line break wherever a line reaches the limit. Characters above U+00C0, such as Chinese ones, count twice.
  static QString judgeChartLenHandler(const QString& text, int limit);

  QString heading = {}, title = {};
  QString html = {};  // other users' texts are escaped, the server's notices are not
  Offer offer = NOTHING;
};

}  // namespace velmora
