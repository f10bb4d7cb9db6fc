#pragma once

#include <QtCore/QString>
#include <pugixml.hpp>

namespace velmora {

// The card that a chat message can carry. ChatVoFactory makes the kind that fits a message's type.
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

}  // namespace velmora
