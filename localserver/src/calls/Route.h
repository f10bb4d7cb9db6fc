#pragma once

#include "localserver/calls/Calls.h"

namespace localserver {

// Selects the calls of one name, to read what clients have sent and to simulate faults:
//
//   world["vip.get_info"].silent();                            // for good
//   world["hire.getjoblist"].with("p", "2").next().garble();   // once
//   world["/promote"].after(1).next().refuse(-1, "余额不足");  // only the second call from now on
//   world["/getcost"].hold();  ...  world["/getcost"].release();
//   EXPECT_EQ(world["/list"].values("page"), QStringList({"1", "2", "2"}));
//
// A fault and a delay add up: hold() and refuse() together make a refusal that is sent late. The constructor throws if
// the name is unknown (Calls::knows()).
class Route {
 public:
  Route(Calls& calls, const QString& name);

  // Selects only the calls that have this value.
  [[nodiscard]] Route with(const QString& key, const QString& value) const;
  // next() limits a fault or delay to the next `times` calls. after() lets `spared` calls pass first.
  [[nodiscard]] Route next(int times = 1) const;
  [[nodiscard]] Route after(int spared) const;
  // Selects only one in so many calls, at random.
  [[nodiscard]] Route oneIn(int calls) const;

  // Delay the answer, but not the handling of the call: late() by a time on the clients' clock, hold() until release().
  void late(int milliseconds) const;
  void hold() const { late(Calls::UNTIL_RELEASED); }
  // Delays each answer by a random time of its own, at most `milliseconds`, so that answers overtake each other.
  void jumble(int milliseconds, int atLeast = 0) const;
  // The service handles the call, but the client gets nonsense in place of the answer. Seed 0 makes the answer
  // unreadable; for other seeds, see garbledPage().
  void garble(int seed = 0) const { spoil({Fault::GARBLED, seed}); }
  // silent() sends no answer, and hangUp() breaks the connection. With these and all faults below, the service does not
  // receive the call.
  void silent() const { spoil({Fault::SILENT}); }
  void hangUp() const { spoil({Fault::HUNG_UP}); }
  // The server fails. `code` is the HTTP status of a web server or the code of an IM answer; 0 stands for 500 or
  // 500000.
  void fail(int code = 0) const { spoil({Fault::FAILED, code}); }
  // Refuses the call with this code and text, in the format of the service; an IM operation sends only the code, unless
  // it carries a call to a web server. 0 stands for the usual code, such as -1 for web pages and 400001 for IM
  // operations.
  void refuse(int code = 0, const QString& text = {}) const { spoil({Fault::REFUSED, code, text.toUtf8()}); }
  // Answers with this page, or this serialised message.
  void say(const QByteArray& answer) const { spoil({Fault::SCRIPTED, 0, answer.isNull() ? "" : answer}); }
  // Sends an IM answer without any content, not even an empty message.
  void sayNothing() const { spoil({Fault::SCRIPTED}); }
  // Removes all faults and delays that were set for this name, even if with() has limited them to calls with certain
  // values. Answers that are already held stay so until release().
  void mend() const { calls_.dropRules(rule_.calls.name); }

  int held() const { return calls_.held(rule_.calls); }
  // Sends all held answers, oldest first, or only the one at `index`, counted from the oldest. Throws if there is none.
  void release() const;
  void release(int index) const { calls_.release(rule_.calls, index); }

  // Returns the calls that were received, oldest first.
  std::vector<Call> asked() const;
  int count() const { return int(asked().size()); }
  // Returns the newest call. Throws if there was none.
  Call last() const;
  // Returns the value that each call has under this key.
  QStringList values(const QString& key) const;

 private:
  void spoil(const Fault& fault) const;

  Calls& calls_;
  Calls::Rule rule_;
};

// Sets a fault or a delay from the command line, such as "/promote after 1 next 1 refuse -1 余额不足". If the text is
// wrong, throws std::invalid_argument with an explanation.
void addFault(Calls& calls, const QString& sentence);

}  // namespace localserver
