#pragma once

#include <memory>

#include "chat/message/BaseChatVo.h"

namespace velmora {

struct ChatVoFactory {
  // An empty card of the kind that fits a message's type, a BELL_TYPE; for any other text one of another post.
  static std::shared_ptr<BaseChatVo> createChatVo(const QString& type = "0");
};

}  // namespace velmora
