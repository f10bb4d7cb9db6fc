#include "localserver/calls/Route.h"

#include <QtCore/QProcess>

namespace localserver {
namespace {

// The words of a sentence that are not parsed yet.
class Words {
 public:
  explicit Words(const QString& sentence) : words_(QProcess::splitCommand(sentence)) {}

  bool take(const char* word) {
    if (words_.value(0) != word) return false;
    words_.removeFirst();
    return true;
  }
  QString text() { return words_.isEmpty() ? QString() : words_.takeFirst(); }
  int number(std::optional<int> usual = {}) {
    bool isNumber = false;
    const int number = words_.value(0).toInt(&isNumber);
    if (isNumber) words_.removeFirst();
    if (!isNumber && !usual) throw std::invalid_argument("a number is missing");
    return isNumber ? number : *usual;
  }
  void end() const {
    if (!words_.isEmpty()) throw std::invalid_argument("not understood: " + words_.join(' ').toStdString());
  }

 private:
  QStringList words_;
};

void addFault(const Route& route, Words& words) {
  if (words.take("with")) {
    const QString pair = words.text();
    return addFault(route.with(pair.section('=', 0, 0), pair.section('=', 1)), words);
  }
  if (words.take("next")) return addFault(route.next(words.number(1)), words);
  if (words.take("after")) return addFault(route.after(words.number()), words);
  if (words.take("onein")) return addFault(route.oneIn(words.number()), words);
  if (words.take("late")) return route.late(words.number());
  if (words.take("hold")) return route.hold();
  if (words.take("jumble")) {
    const int most = words.number();
    return route.jumble(most, words.number(0));
  }
  if (words.take("garble")) return route.garble(words.number(0));
  if (words.take("silent")) return route.silent();
  if (words.take("hangup")) return route.hangUp();
  if (words.take("fail")) return route.fail(words.number(0));
  if (words.take("say")) return route.say(words.text().toUtf8());
  if (!words.take("refuse"))
    throw std::invalid_argument("late, jumble, silent, hangup, fail, refuse, garble or say what?");
  const int code = words.number(0);
  route.refuse(code, words.text());
}

}  // namespace

Route::Route(Calls& calls, const QString& name) : calls_(calls), rule_{{name}} {
  if (!calls.knows(name)) throw std::invalid_argument("nobody serves " + name.toStdString());
}

Route Route::with(const QString& key, const QString& value) const {
  Route narrower = *this;
  narrower.rule_.calls.values.insert(key, value);
  return narrower;
}

Route Route::next(int times) const {
  if (times < 1) throw std::invalid_argument("next takes 1 or more");
  Route narrower = *this;
  narrower.rule_.times = times;
  return narrower;
}

Route Route::after(int spared) const {
  Route narrower = *this;
  narrower.rule_.spared = spared;
  return narrower;
}

Route Route::oneIn(int calls) const {
  if (calls < 1) throw std::invalid_argument("oneIn takes 1 or more");
  Route narrower = *this;
  narrower.rule_.oneIn = calls;
  return narrower;
}

void Route::late(int milliseconds) const {
  Calls::Rule rule = rule_;
  rule.delayMs = milliseconds;
  calls_.add(rule);
}

void Route::jumble(int milliseconds, int atLeast) const {
  Calls::Rule rule = rule_;
  rule.delayMs = atLeast;
  rule.jumbleMs = milliseconds - atLeast;
  calls_.add(rule);
}

void Route::spoil(const Fault& fault) const {
  Calls::Rule rule = rule_;
  rule.fault = fault;
  calls_.add(rule);
}

void Route::release() const {
  do release(0);
  while (held() > 0);
}

std::vector<Call> Route::asked() const {
  std::vector<Call> found;
  std::ranges::copy_if(calls_.asked(), std::back_inserter(found),
                       [this](const Call& call) { return rule_.calls.has(call); });
  return found;
}

Call Route::last() const {
  const std::vector<Call> all = asked();
  if (all.empty()) throw std::logic_error("nobody asked for " + rule_.calls.name.toStdString());
  return all.back();
}

QStringList Route::values(const QString& key) const {
  QStringList found;
  for (const Call& call : asked()) found += call.value(key);
  return found;
}

void addFault(Calls& calls, const QString& sentence) {
  Words words(sentence);
  addFault(Route(calls, words.text()), words);
  words.end();
}

}  // namespace localserver
