#pragma once

#include <QtCore/QString>

// How much anybody may send. What is longer, larger or slower is refused at the door through which it comes, before it
// is taken apart. Each limit is many times what the site, its phones and this app make.
namespace velmora::limits {

// A picture from outside. This app sends 1024 pixels a side, which is half a megabyte at most; what a phone's camera
// makes has some megabytes.
inline constexpr qint64 PICTURE_BYTES = 8 << 20;
inline constexpr qint64 PICTURE_MS = 120'000;  // on its way, from the question to the last byte
inline constexpr qint64 DECODING_MS = 10'000;  // of a processor; a photo of 100 megapixels takes two seconds

// A voice has 30 seconds, which is half a megabyte at most. All that are in sight are fetched at one time.
inline constexpr qint64 VOICE_BYTES = 8 << 20;

// The bodies of notices on the line, by what they tell.
inline constexpr size_t SIGN_BYTES = 4 << 10;       // somebody types, has read or has received: a number or a word
inline constexpr size_t NOTICE_BYTES = 16 << 10;    // a visit or a friend request: a title, an address, some words
inline constexpr size_t MESSAGE_BYTES = 256 << 10;  // all others: a message has 380 characters, or a card
inline constexpr size_t STRANGER_BYTES = 16 << 10;  // the same from somebody who is no friend

// What comes at one time is taken in portions, between which the window can draw. This one ends with the message that
// exceeds it: to store a long one may take 50 ms.
inline constexpr qint64 PORTION_BYTES = 64 << 10;

// Notices that wait until the merchant has logged in, as they lie in memory: some hundred messages, which then come at
// one time.
inline constexpr size_t WAITING_BYTES = 1 << 20;

// Records in one answer, those within others included. The profiles of ten thousand friends are fifty thousand.
inline constexpr qint64 RECORDS = 100'000;

// Rows of one answer that a screen builds all at once; they take a tenth of a second.
inline constexpr int ROWS = 500;

// The groups into which a merchant has put his friends: he makes each by hand.
inline constexpr qsizetype TEAMS = 1000;

// Alerts and questions of a web page, until the merchant touches it again.
inline constexpr int PAGE_ALERTS = 3;

// Friend requests of one person that the merchant has not opened: the answer to one answers all.
inline constexpr int UNREAD_REQUESTS = 20;

// A text of somebody else's that stays in memory: his name, or what he says of himself.
inline constexpr qsizetype TEXT_LENGTH = 1000;
inline constexpr qsizetype LOG_LINE_LENGTH = 4000;

// The beginning of a text that is longer, without half a character at its end.
inline QString cut(const QString& text, qsizetype length) {
  if (text.size() <= length) return text;
  return text.left(text.at(length - 1).isHighSurrogate() ? length - 1 : length);
}

}  // namespace velmora::limits
