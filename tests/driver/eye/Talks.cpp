/*
 * Each look() reads the newest rows of the open message database, groups them by uid into talks
 * that run from oldest to newest, and has compare() check each talk against its former reading.
 * That reading then becomes the former one for the next look(). Known messages are kept separately
 * and across changes of the database, so one that drops out of the reading and returns is not
 * taken for new. If the connection has changed no rows since the last look(), nothing is read.
 */
#include "driver/eye/Talks.h"

#include <SQLiteCpp/SQLiteCpp.h>

#include "sql/SQLConnect.h"

namespace velmora {
namespace {

constexpr int LAST_WORDS = 300;
constexpr int TOLD_LETTERS = 40;

// Serves only to quote a message in a complaint; messages are compared by id and side.
QString wordsOf(const QString& message) {
  static const QRegularExpression text("<text c=\"([^\"]*)\"");
  const QString words = text.match(message).captured(1);
  return (words.isEmpty() ? message.simplified() : words).left(TOLD_LETTERS);
}

}  // namespace

void Talks::look() {
  SqlDatabase& database = SQLConnect::getInstance().sqlConnect_private();
  if (!database.isOpen() || database.file().isEmpty()) return;
  // Bypass SqlDatabase, and ignore errors here: the app must report them itself.
  SQLite::Database& connection = database.connection();
  // With no former talks, nothing counts as new; -1 equals no change count, so the new file is
  // read at once.
  if (std::exchange(merchant_, database.file()) != database.file()) talks_.clear(), changes_ = -1;
  if (std::exchange(changes_, connection.getTotalChanges()) == changes_) return;
  std::map<QString, Talk> now;
  try {
    // Leave out unsent messages: their place in the conversation is decided when they are sent.
    SQLite::Statement rows(connection,
                           "SELECT uid, msgid, isrecrived, content FROM msglog WHERE ifnull(reserve2, 0) = 0 "
                           "ORDER BY id DESC LIMIT ?");
    rows.bind(1, LAST_WORDS);
    while (rows.executeStep()) {
      const bool isOwn = rows.getColumn(2).getInt() != 0;
      const QString message = rows.getColumn(3).getText();
      if (!isOwn && message.contains("<bell ")) continue;  // a visit or a house order, whose id the app has made
      now[rows.getColumn(0).getText()].push_back({rows.getColumn(1).getText(), wordsOf(message), isOwn});
    }
  } catch (const SQLite::Exception&) {
    // The former talks stay, so the next successful reading is compared with them.
    return;
  }
  // Insert after comparing: otherwise each message would be known already, and none new.
  for (auto& [uid, talk] : now) {
    std::ranges::reverse(talk);
    Seen& seen = seen_[merchant_ + uid];
    compare(talks_[uid], talk, seen);
    for (const Word& word : talk) seen.insert({word.id, word.isOwn});
  }
  talks_ = std::move(now);
}

void Talks::compare(const Talk& former, const Talk& talk, const Seen& seen) {
  const auto placeIn = [](const Talk& where, const Word& word) {
    return std::ranges::find(where, word) - where.begin();
  };
  quint64 last = 0;
  QString lastText;
  for (const Word& word : talk) {
    if (word.number() == 0) continue;
    if (isStoreTrue_ && word.number() < last)
      complain_(QString("the customer wrote \"%1\" before \"%2\"").arg(word.text, lastText));
    last = word.number();
    lastText = word.text;
  }

  // Former A, B and now B, A: A is at 1, B at 0, so B is reported.
  qsizetype below = 0;
  for (const Word& word : former) {
    const qsizetype place = placeIn(talk, word);
    if (place == std::ssize(talk)) continue;
    if (place < below) complain_(QString("\"%1\" has moved up in its talk").arg(word.text));
    below = place;
  }

  // New 9 directly above an own message is reported; new 7 is not if 9 stands above that message,
  // too.
  quint64 latestAbove = 0;
  std::vector<const Word*> above;  // new messages above the current one
  for (const Word& word : talk) {
    const bool isNew = !former.empty() && !seen.contains({word.id, word.isOwn});
    if (word.number() > 0) latestAbove = std::max(latestAbove, word.number());
    if (isNew && word.number() > 0) above.push_back(&word);
    if (!word.isOwn || isNew) continue;
    for (const Word* const one : above)
      if (one->number() == latestAbove)
        complain_(QString("\"%1\" has come since, and stands above his own \"%2\"").arg(one->text, word.text));
  }
}

}  // namespace velmora
