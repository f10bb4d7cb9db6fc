#pragma once

#include <QtCore/QString>
#include <memory>
#include <pugixml.hpp>

namespace velmora {

// The card that a chat message can carry.
struct BaseChatVo {
  virtual ~BaseChatVo() = default;

  QString type;
  QString title;
  QString postID;

  // Takes the card over from a message's "bell" element. False when that is no card: then nothing has changed.
  virtual bool xmlToVo(const pugi::xml_node& /*bell*/) { return false; }
  // Adds the card's "bell" element to the message.
  virtual void voToXml(pugi::xml_node /*message*/) const {}
};

struct ChatVoFactory {
  // An empty card of the kind that fits a message's type, a BELL_TYPE; for any other text one of another post.
  static std::shared_ptr<BaseChatVo> createChatVo(const QString& type);
};

}  // namespace velmora
