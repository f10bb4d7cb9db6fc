#pragma once

#include <list>

#include "driver/eye/Hands.h"
#include "localserver/calls/Calls.h"

namespace velmora {

// Whatever tells him a success, be it a hint, an alert or a screen, tells that of a call: the server has taken it a
// little while ago, nobody has told him of it yet, and it carried what he had entered when he asked.
class GoodNews {
 public:
  GoodNews(const Hands& hands, std::function<void(const QString& wrong)> complain)
      : hands_(hands), complain_(std::move(complain)) {}

  void follow(const localserver::Call& call, const localserver::Fault& fault);
  void look(Stage& stage);

 private:
  struct Taken {
    QString name, button;
    QString typed;  // what he had typed last, if it carries that
    qint64 at;
  };

  void read(const QString& words);
  void readHint();
  void readPanel(const Stage& stage);
  void readScreen();
  void noteLogin();

  const Hands& hands_;
  const std::function<void(const QString&)> complain_;
  std::list<Taken> untold_;  // oldest first
  QStringList hint_;         // its lines
  std::weak_ptr<Element> panel_, screen_;
  bool isOnline_ = false;
  qint64 onlineSince_ = 0;
};

}  // namespace velmora
