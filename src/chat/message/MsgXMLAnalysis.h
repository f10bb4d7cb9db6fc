#pragma once

#include "chat/message/MsgItem.h"

namespace velmora {

// Writes and reads the body of a chat message: a small XML document that other clients write and read too.
struct MsgXMLAnalysis {
  // Face codes in the text become faces.
  static QString createMsgXml(const QString& text, const QString& senderName, const ImageUploadData* picture = nullptr,
                              const BaseChatVo* card = nullptr);
  // The status stands only in stored copies.
  static QString createVoiceMsgXml(const QString& md5, const QString& senderName, qint64 durationMs,
                                   std::optional<int> status = {});

  // The uid is the user's own: pictures are fetched under it.
  static std::shared_ptr<MsgItem> getMsgItem(const ChatMsgData& record, const QString& uid, bool isSelf);
  static QString getContentByMsgData(const QString& body);
  // The names of what may stand in a body. All else is passed over.
  static QStringList elements();

  // Reads a body. False when it is not XML with one root element, or is nested too deeply: then it is text.
  static bool parse(const QString& body, pugi::xml_document& document);
  static QString write(const pugi::xml_document& document);
};

}  // namespace velmora
