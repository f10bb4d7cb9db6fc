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

  // Reads the card from a message's "bell" element. Returns false and changes nothing if the element contains no
  // readable card.
  virtual bool xmlToVo(const pugi::xml_node& /*bell*/) { return false; }
  // Adds the card's "bell" element to the message.
  virtual void voToXml(pugi::xml_node /*message*/) const {}
};

struct ChatVoFactory {
  // Returns an empty card for a message of this type, which is a BELL_TYPE of ChatTypeDatas. Unknown types, and types
  // without a card, get the same card as BELL_TYPE_OTHER.
  static std::shared_ptr<BaseChatVo> createChatVo(const QString& type);
};

}  // namespace velmora
