/*
 * Watches the app through the local server's calls and the stage, and collects the complaints of
 * several checkers. Calls reach the checkers as they happen, while the screen is read every 100 ms
 * and on user actions. takeFindings() looks once more, then hands out the complaints and empties
 * the list.
 */
#include "driver/eye/Eye.h"

#include "driver/eye/Bookkeeper.h"
#include "driver/eye/Calm.h"
#include "driver/eye/Circles.h"
#include "driver/eye/GoodNews.h"
#include "driver/eye/Talks.h"
#include "driver/eye/Writings.h"

namespace velmora {
namespace {

constexpr qint64 BEAT_MS = 100;

}  // namespace

class Eye::Parts {
 public:
  explicit Parts(Driver& app) : app(app) {
    calls.onReceive = [this](const auto& call, const auto& fault) {
      circles.hear(call);
      writings.hear(call, fault);
      talks.hear(call, fault);
    };
    calls.onChange = [this](const auto& call, const auto& fault) { return follow(call, fault); };
    hands.onUserAction = [this] { look(); };
    beat.repeat(BEAT_MS, [this] { look(); });
  }
  // The handlers capture this object, but the calls belong to the server, so the handlers must not
  // outlive it there.
  ~Parts() {
    calls.onReceive = {};
    calls.onChange = {};
  }

  void look() {
    hands.holdOnTo(app.stage());
    books.look();
    news.look(app.stage());
    writings.look(app.stage());
    calm.look(app.stage());
    talks.look();
  }

  Driver& app;
  QStringList wrong;

 private:
  localserver::Calls::Witness follow(const localserver::Call& call, const localserver::Fault& fault) {
    const localserver::Calls::Witness witness = books.follow(call, fault, news.follow(call, fault));
    return {witness.served, [witness, isAnswered = writings.follow(call)] {
              witness.answered();
              isAnswered();
            }};
  }

  localserver::Calls& calls = app.server.calls;
  // A fault that stays in sight is found again at each beat, so equal complaints are kept once
  // until the list is taken.
  const std::function<void(const QString&)> complain = [this](const QString& one) {
    if (!wrong.contains(one)) wrong += one;
  };
  // Stands before the checkers, which take it by reference, since members are constructed in the
  // order of declaration.
  Hands hands;

 public:
  Bookkeeper books{app, hands, complain};

 private:
  GoodNews news{hands, complain};
  Writings writings{hands, complain};
  Calm calm{hands, complain};
  Circles circles{complain};
  Talks talks{complain};
  const Subscription sessionOver = UserSession::instance().onEnd([this] { writings.forget(); });
  Timer beat;
};

Eye::Eye(Driver& app) : parts_(std::make_unique<Parts>(app)) {}

Eye::~Eye() = default;

QStringList Eye::takeFindings() {
  parts_->look();
  return std::exchange(parts_->wrong, {});
}

// Waits until there is a complaint or no change is open. An unreported change cannot hold it up
// forever, since Bookkeeper gives it up after 180 s at the latest.
QStringList Eye::close() {
  while (parts_->wrong.isEmpty() && parts_->books.isOpen()) parts_->app.wait(1);
  return takeFindings();
}

void Eye::allowOutsideChange(quint64 merchant, quint64 post) {
  parts_->books.allowOutsideChange(merchant, post);
}

int Eye::userActionCount() const {
  return parts_->books.userActionCount();
}

}  // namespace velmora
