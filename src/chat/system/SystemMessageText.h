#pragma once

#include "model/SystemMessage.h"

namespace velmora {

// A system message in full. All is empty for one of an unknown kind.
struct SystemMessageText {
  enum Offer { NOTHING, AGREE_OR_REFUSE, ADD_AS_FRIEND };

  static SystemMessageText of(const SystemMessage& message, bool fromFriend);
  // Breaks the line after each character that fills it; one beyond Latin counts twice.
  static QString judgeChartLenHandler(const QString& text, int limit);

  QString heading = {}, title = {};
  QString html = {};  // what other users typed is escaped; a notice stands as the server wrote it
  Offer offer = NOTHING;
};

}  // namespace velmora
