#pragma once

#include "localserver/calls/Calls.h"

namespace localserver {

// The calls of one name: what was asked, and what is to go wrong. The words are the same for an IM operation, a command
// and a page:
//
//   world["vip.get_info"].silent();                            // for good
//   world["hire.getjoblist"].with("p", "2").next().garble();   // once
//   world["/promote"].after(1).next().refuse(-1, "余额不足");  // the second of those to come
//   world["/getcost"].hold();  ...  world["/getcost"].release();
//   EXPECT_EQ(world["/list"].values("page"), QStringList({"1", "2", "2"}));
//
// A fault and a delay go together: hold() and refuse() make a refusal that comes late. A name that nobody serves
// throws.
class Route {
 public:
  Route(Calls& calls, const QString& name);

  // Only those that carry this value.
  [[nodiscard]] Route with(const QString& key, const QString& value) const;
  // Only so many of those to come; and not before so many have passed.
  [[nodiscard]] Route next(int times = 1) const;
  [[nodiscard]] Route after(int spared) const;
  // Only one in so many, by lot.
  [[nodiscard]] Route oneIn(int calls) const;

  // The work is done at once, and its answer comes after this much of the clients' time, or when it is released.
  void late(int milliseconds) const;
  void hold() const { late(Calls::UNTIL_RELEASED); }
  // Each answer takes a time of its own, up to this much: they overtake each other.
  void jumble(int milliseconds, int atLeast = 0) const;
  // The work is done, and its answer cannot be read. With a seed the answer is nonsense of some kind, often readable.
  void garble(int seed = 0) const { spoil({Fault::GARBLED, seed}); }
  // With the others nothing is done.
  void silent() const { spoil({Fault::SILENT}); }
  void hangUp() const { spoil({Fault::HUNG_UP}); }
  // The server fails, with an HTTP status (500) or the code of an IM answer (500000).
  void fail(int code = 0) const { spoil({Fault::FAILED, code}); }
  // The service says no in its own words: "respCode" and "errMsg" (-1), "resultcode" and "resultmsg" (-1), or the code
  // of an IM answer (400001).
  void refuse(int code = 0, const QString& text = {}) const { spoil({Fault::REFUSED, code, text.toUtf8()}); }
  // This page, or this serialised message, is the answer.
  void say(const QByteArray& answer) const { spoil({Fault::SCRIPTED, 0, answer.isNull() ? "" : answer}); }
  // An IM answer has no content, not even an empty message.
  void sayNothing() const { spoil({Fault::SCRIPTED}); }
  // Calls to come are answered well again. What is held stays so.
  void mend() const { calls_.dropRules(rule_.calls.name); }

  int held() const { return calls_.held(rule_.calls); }
  // All held answers, oldest first; or one, counted from the oldest. Throws when there is none.
  void release() const;
  void release(int index) const { calls_.release(rule_.calls, index); }

  // What was asked, oldest first.
  std::vector<Call> asked() const;
  int count() const { return int(asked().size()); }
  // Throws when there was none.
  Call last() const;
  // What each call carried under that key.
  QStringList values(const QString& key) const;

 private:
  void spoil(const Fault& fault) const;

  Calls& calls_;
  Calls::Rule rule_;
};

// The same in words, for the command line: "/promote after 1 next 1 refuse -1 余额不足". Throws what is wrong with
// them.
void addFault(Calls& calls, const QString& sentence);

}  // namespace localserver
