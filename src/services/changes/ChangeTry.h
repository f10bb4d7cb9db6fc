#pragma once

#include <QtCore/QStringList>

namespace velmora {

// One attempt to make a change. It is stored on the disk before it is sent, and stays there at least until the merchant
// has had time to read the result. If the app ends first, or the merchant logs out while the change is under way, they
// are told of this try after their next login. A try that was sent then counts as unanswered.
struct ChangeTry {
  enum State {
    ASKED,  // the merchant is being asked whether to repeat a change that has succeeded or may have
    // Like ASKED, but another try for the same thing has succeeded meanwhile. This one is not sent even if the merchant
    // says yes, since the question does not mention that success.
    FULFILLED,
    PREPARED,  // not sent yet; its checks and uploads are under way
    // Sent, and no success is known, neither of this try nor of a later one for the same thing. If no answer comes, the
    // try stays in this state. If the change was refused, the try is removed.
    SENT,
    // Like SENT, but the same change to the same thing has succeeded: by a later try while this one waits for its
    // answer, or by this try, whose success is being handled right now. The merchant is still told how this try ends,
    // but is not asked about it before they repeat the change.
    SETTLED,
    PUBLISHED,  // has published something; for 20 hours, the merchant is asked before publishing it again
  };

  qint64 number = 0;  // higher for later tries
  QString action = {}, name = {};
  QStringList keys = {};  // tries with a common key make the same kind of change to the same thing
  State state = ASKED;
  // A time by Clock::now(). If the try was sent: when it was sent. Otherwise: when its time limit, patienceMs, was last
  // started, for example by a second tap.
  qint64 since = 0;
  bool isNamed = false;  // after a login, the merchant was told that this try was not sent or has had no answer

  bool isUnsent() const { return state <= PREPARED; }
  bool isOld() const;  // whether `since` is at least 20 hours ago: the merchant has had time to look at the result
  bool isFoundBy(const QStringList& others) const;

  // Returns false if the try could not be stored, for example because the disk is full.
  bool store() const;
  static bool remove(qint64 number);
  // Returns the stored tries, oldest first. Also deletes those that are not needed any more.
  static std::vector<ChangeTry> stored();
};

}  // namespace velmora
