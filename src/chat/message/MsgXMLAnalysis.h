#pragma once

#include "chat/message/MsgItem.h"

namespace velmora {

// Writes and reads the body of a chat message: a small XML document that other clients write and read too.
struct MsgXMLAnalysis {
  // Face codes (emoticons) in the text become "face" elements.
  static QString createMsgXml(const QString& text, const QString& senderName, const ImageUploadData* picture = nullptr,
                              const BaseChatVo* card = nullptr);
  // Pass a status (see MsgVoiceData) only for the copy in the message log, not for the message that is sent.
  static QString createVoiceMsgXml(const QString& md5, const QString& senderName, qint64 durationMs,
                                   std::optional<int> status = {});

  // `uid` is the merchant's own uid, which is used to fetch pictures.
  static std::shared_ptr<MsgItem> getMsgItem(const ChatMsgData& record, const QString& uid, bool isSelf);
  static QString getContentByMsgData(const QString& body);
  // Returns the names of the XML elements that are read from a body.
  static QStringList elements();

  // Parses a body. Returns false if it is not XML with one root element, or is nested too deeply. Treat it as plain
  // text then.
  static bool parse(const QString& body, pugi::xml_document& document);
  static QString write(const pugi::xml_document& document);
};

}  // namespace velmora
