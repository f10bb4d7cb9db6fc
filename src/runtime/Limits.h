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
