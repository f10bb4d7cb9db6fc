#pragma once

#include <QtCore/QProperty>
#include <memory>

#include "chat/message/BaseChatVo.h"
#include "model/Pictures.h"
#include "runtime/ItemList.h"
#include "sql/SQLManager.h"
#include "utils/NumberDistinguish.h"

namespace velmora {

// One message as the message log stores it. isOutgoing is true for the merchant's messages, and for notes that the app
// has added in the merchant's name.
using ChatMsgData = MsglogRow;

// The web page from which a customer sent a message.
struct MsgOriginData {
  QString msgTitle;
  QString msgURL;
  QString msgId;
};

// The voice recording in a message. The message's bubble updates itself when the status changes.
struct MsgVoiceData {
  enum Type : int { OWN = 1, RECEIVED = 2 };
  enum Status : int {
    READY = 0,
    PLAYING = 1,
    SENDING = 2,
    LOADING = 3,
    NO_STORAGE = -2,
    CANNOT_PLAY = -3,
    SEND_FAILED = -4,  // a tap sends it again
    LOAD_FAILED = -5,  // a tap fetches it again
  };

  QString voiceMd5;          // the recording's MD5: key on the voice server, and file name; empty if there is no voice
  QString voiceMid;          // id of the message
  qint64 voiceDuration = 0;  // ms
  bool isDJJ = false;        // whether it belongs to a house-requirement order, a customer's request for a house
  QProperty<int> voiceType;
  QProperty<int> voiceStatus;
};

// The time that is left to answer a house-requirement order, a customer's request for a house. It runs whether it is
// shown or not.
struct DJJCountDown {
  qint64 deadline = 0;  // a time of Clock::now(), because Clock::ticks() stops while the device sleeps

  // In seconds; 0 once it has run out.
  qint64 rest() const;
};

// One message as the chat window shows it. If you change a message that is shown, call itemUpdated() of its list.
struct MsgItem : Item {
  QString msgid;
  QString type;     // a BELL_TYPE of ChatTypeDatas, or an unknown type from a newer client
  QString text;     // markup is escaped ("<" stands as "&lt;", "&" as "&amp;"), except in a tip
  qint64 time = 0;  // ms since 1970
  bool isOutgoing = false;
  bool isUnderWay = false;  // it or its picture is being sent; not used for a voice message, which has a voiceStatus
  bool isUnsent = false;    // sending had failed when the chat was opened; false if only its picture had failed
  std::vector<std::shared_ptr<PicUrlItem>> picUrl;
  std::vector<NumberLocation> numIndex;  // possible phone numbers in the text
  std::shared_ptr<MsgOriginData> msgOriginData;
  // Id of the house-requirement order (a customer's request for a house) in the message; empty if there is none. Also
  // empty in the answers to an order that the merchant sends with this app.
  QString djjOid;
  DJJCountDown djjCountDownTimerObject;
  std::shared_ptr<MsgVoiceData> msgVoiceData;
  std::shared_ptr<BaseChatVo> msgBellData;  // the message's card, for example that of a post; null if it has none
  // For a new message that was inserted above others: the id of the message below it. Otherwise empty.
  QString laterId;

  // The text as an HTML paragraph. Its phone numbers are links such as "event:2,12345", where 2 is MsgLinkType::NUM.
  // Empty if there is no text.
  const QString& htmlText() const;
  void setHtmlText(const QString& html) { htmlText_ = html; }

  // Whether this is a tip (a line from the app that is neither stored nor sent), or a note that the app has added in
  // the partner's name, for example that the partner has viewed a post.
  bool isNote() const;
  // Returns the time as the chat shows it, which depends on the current time.
  QString timeStr() const;
  // Makes a tip: a line that only the open chat window shows.
  static std::shared_ptr<MsgItem> tip(const QString& text);
  // Makes the line that is shown below a message that was not sent, or not completely. The line gets the id and the
  // time of `message`, unless that is null.
  static std::shared_ptr<MsgItem> failureTip(Unsent unsent, const MsgItem* message = nullptr);

 private:
  mutable QString htmlText_;
};

}  // namespace velmora
