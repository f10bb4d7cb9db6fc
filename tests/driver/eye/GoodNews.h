#pragma once

#include <list>
#include <set>

#include "driver/eye/Hands.h"
#include "localserver/calls/Calls.h"

namespace velmora {

// Checks that the app reports no false success. Each reported success must belong to a recent call of its own, which
// the server has received with the text that the merchant had entered.
class GoodNews {
 public:
  GoodNews(const Hands& hands, std::function<void(const QString& wrong)> complain)
      : hands_(hands), complain_(std::move(complain)) {}

  // Notes a call. Call the returned function when the app has received the answer.
  std::function<void()> follow(const localserver::Call& call, const localserver::Fault& fault);
  void look(Stage& stage);

 private:
  struct Taken {
    QString name, button;
    QString typed;  // the text that the merchant typed last, if this call to the server contains it
    qint64 at;
    std::shared_ptr<std::optional<qint64>> heard;  // when the app received the answer
    QString told = {};                             // the text that has reported the call's success
    std::optional<qint64> doubted = {};            // when the app reported that no answer had come

    bool isUnheard() const { return doubted && (!*heard || **heard <= *doubted); }
  };
  using Fits = std::function<bool(const Taken& taken, const QString& words)>;

  void read(const QString& words);
  // Assigns the app's report of a success to a server call that it may be about. Returns false if no such call is left.
  // Each report gets a call of its own, so that one call cannot explain two reports.
  bool findCall(const QString& words, const Fits& fits, std::set<const Taken*> tried = {});
  void readHint();
  void readPanel(const Stage& stage);
  void readScreen();
  void noteLogin();

  const Hands& hands_;
  const std::function<void(const QString&)> complain_;
  std::list<Taken> taken_;  // oldest first
  QStringList hint_;        // the lines that the hint showed last
  std::weak_ptr<Element> alert_, screen_;
  // The screen that reported a success last. If it comes to the front again, its report does not count again.
  std::weak_ptr<Element> told_;
  bool isOnline_ = false;
  qint64 onlineSince_ = 0;
};

}  // namespace velmora
