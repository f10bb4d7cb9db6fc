#pragma once

#include <list>
#include <set>

#include "driver/eye/Hands.h"
#include "localserver/calls/Calls.h"

namespace velmora {

// Whatever tells him a success, be it a hint, an alert or a screen, has a call of its own: the server has taken it a
// little while ago, and it carried what he had entered when he asked.
class GoodNews {
 public:
  GoodNews(const Hands& hands, std::function<void(const QString& wrong)> complain)
      : hands_(hands), complain_(std::move(complain)) {}

  // To be called once the app has heard how it ended.
  std::function<void()> follow(const localserver::Call& call, const localserver::Fault& fault);
  void look(Stage& stage);

 private:
  struct Taken {
    QString name, button;
    QString typed;  // what he had typed last, if it carries that
    qint64 at;
    std::shared_ptr<std::optional<qint64>> heard;  // when the app got its answer
    QString told = {};                             // the words that he has read of it
    std::optional<qint64> doubted = {};            // when he read that nobody has answered yet

    bool isUnheard() const { return doubted && (!*heard || **heard <= *doubted); }
  };
  using Fits = std::function<bool(const Taken& taken, const QString& words)>;

  void read(const QString& words);
  // Where several words may be meant by one call, each has one in the end.
  bool findCall(const QString& words, const Fits& fits, std::set<const Taken*> tried = {});
  void readHint();
  void readPanel(const Stage& stage);
  void readScreen();
  void noteLogin();

  const Hands& hands_;
  const std::function<void(const QString&)> complain_;
  std::list<Taken> taken_;  // oldest first
  QStringList hint_;        // its lines
  std::weak_ptr<Element> alert_, screen_;
  std::weak_ptr<Element> told_;  // the screen that told him a success last, and may come back to the front
  bool isOnline_ = false;
  qint64 onlineSince_ = 0;
};

}  // namespace velmora
