#pragma once

#include <QtCore/QProperty>
#include <memory>

#include "chat/message/BaseChatVo.h"
#include "model/Pictures.h"
#include "runtime/ItemList.h"
#include "sql/SQLManager.h"
#include "utils/NumberDistinguish.h"

namespace velmora {

// One message as the log keeps it; isOutgoing is true for what the user wrote.
using ChatMsgData = MsglogRow;

// The page that a message came from.
struct MsgOriginData {
  QString msgTitle;
  QString msgURL;
  QString msgId;
};

// The voice of a message. Its bubble follows the status.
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

  QString voiceMd5;          // its key on the voice server, and its file's name; empty when there is no voice
  QString voiceMid;          // id of the message
  qint64 voiceDuration = 0;  // ms
  bool isDJJ = false;        // of a house-requirement order
  QProperty<int> voiceType;
  QProperty<int> voiceStatus;
};

// The time that is left to answer a house-requirement order. It runs whether it is shown or not.
struct DJJCountDown {
  qint64 deadline = 0;  // by Clock::now(): the ticks stand still while the device sleeps

  // In seconds; 0 once it has run out.
  qint64 rest() const;
};

// One message as the chat window shows it. Whoever changes one that is shown tells the list: itemUpdated().
struct MsgItem : Item {
  QString msgid;
  QString type;     // a BELL_TYPE of ChatTypeDatas
  QString text;     // markup is escaped: "<" stands as "&lt;", "&" as "&amp;"
  qint64 time = 0;  // ms
  bool isOutgoing = false;
  bool isUnderWay = false;  // the server has not all of it yet
  bool isUnsent = false;    // it was read from the log as one that the server does not have
  std::vector<std::shared_ptr<PicUrlItem>> picUrl;
  std::vector<NumberLocation> numIndex;  // what may be phone numbers in the text
  std::shared_ptr<MsgOriginData> msgOriginData;
  QString djjOid;  // of a house-requirement order
  DJJCountDown djjCountDownTimerObject;
  std::shared_ptr<MsgVoiceData> msgVoiceData;
  std::shared_ptr<BaseChatVo> msgBellData;  // the card
  QString laterId;                          // one that came late: of the message that it stands before

  // The text with links to its phone numbers ("event:2,12345"), in a paragraph; empty when there is no text.
  const QString& htmlText() const;
  void setHtmlText(const QString& html) { htmlText_ = html; }

  // Nobody wrote it: the app itself put it among the messages.
  bool isNote() const;
  // As seen from now.
  QString timeStr() const;
  // A line that only the open window shows.
  static std::shared_ptr<MsgItem> tip(const QString& text);
  // The one under a message of which that did not get through. It bears the id and the time of that message.
  static std::shared_ptr<MsgItem> failureTip(Unsent unsent, const MsgItem* message = nullptr);

 private:
  mutable QString htmlText_;
};

}  // namespace velmora
