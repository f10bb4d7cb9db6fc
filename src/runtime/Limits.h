#pragma once

#include <QtCore/QString>

// Limits for data from other people and servers. Except for PORTION_BYTES, data that exceed a limit are refused or cut,
// most of them before the app processes them. Normal data stay far below the limits.
namespace velmora::limits {

// The size of a picture from outside. A photo from a phone's camera has some megabytes, a picture that this app sends
// mostly less than half a megabyte.
inline constexpr qint64 PICTURE_BYTES = 8 << 20;
inline constexpr qint64 PICTURE_MS = 120'000;  // from the request to the last byte
inline constexpr qint64 DECODING_MS = 10'000;  // of processor time; a photo of 100 megapixels takes two seconds

// The size of a voice message. A normal one has half a megabyte at most. Several are downloaded at the same time, so
// their sizes add up in memory.
inline constexpr qint64 VOICE_BYTES = 8 << 20;

// The body of a notification from the IM server. Each kind of notification has its own limit.
inline constexpr size_t SIGN_BYTES = 4 << 10;       // "received", "read" or "typing", with just a number or a word
inline constexpr size_t NOTICE_BYTES = 16 << 10;    // a visit to a post, or a friend request, with a URL and a text
inline constexpr size_t MESSAGE_BYTES = 256 << 10;  // all others, such as a chat message or the card of a post
inline constexpr size_t STRANGER_BYTES = 16 << 10;  // a message from somebody who is not a friend

// After this many received bytes, the app lets the window be painted before it handles more. Handling takes time:
// storing a long message may take 50 ms.
inline constexpr qint64 PORTION_BYTES = 64 << 10;

// The memory for notifications that arrive before the login is complete and must wait for it. Some hundred messages fit
// in.
inline constexpr size_t WAITING_BYTES = 1 << 20;

// Records in one answer, including nested ones. The profiles of 10,000 friends have 50,000.
inline constexpr qint64 RECORDS = 100'000;

// Rows of one answer that a screen builds all at once; they take a tenth of a second.
inline constexpr int ROWS = 500;

// The user's groups of friends. The user creates each group by hand, so nobody has a thousand.
inline constexpr qsizetype TEAMS = 1000;

// Alerts and questions that a web page can show before the user touches it again.
inline constexpr int PAGE_ALERTS = 3;

// Unopened friend requests from one person. More are not stored: the user's answer to one of them answers all.
inline constexpr int UNREAD_REQUESTS = 20;

// The greatest length, in characters, of a text that somebody else has written and that stays in memory, such as a
// name.
inline constexpr qsizetype TEXT_LENGTH = 1000;
inline constexpr qsizetype LOG_LINE_LENGTH = 4000;

// Returns the text, or its beginning if it has more than `length` code units. A character of two code units is not
// split.
inline QString cut(const QString& text, qsizetype length) {
  if (text.size() <= length) return text;
  return text.left(text.at(length - 1).isHighSurrogate() ? length - 1 : length);
}

}  // namespace velmora::limits
