#pragma once

#include <list>

#include "driver/eye/Hands.h"
#include "localserver/calls/Calls.h"

namespace velmora {

// Checks that no typed text is lost. Each text must be on the screen, at the server or on the phone's disk, unless the
// merchant was asked before it was discarded. A discarded text must not be sent later.
class Writings {
 public:
  Writings(Hands& hands, std::function<void(const QString& wrong)> complain);

  void hear(const localserver::Call& call, const localserver::Fault& fault);
  // Call it for each change that is sent to the server, in addition to hear(). Run the returned function when the
  // server has answered. Until then, the texts in the change do not count as lost.
  std::function<void()> follow(const localserver::Call& call);
  void look(const Stage& stage);
  // Forgets all texts. Call it when their merchant has logged out.
  void forget() {
    texts_.clear();
    sent_.clear();
  }

 private:
  struct Text {
    std::weak_ptr<TextField> field;
    QString words;          // the part by which the text is found on screens, in calls and on disk (certainPartOf())
    bool isOfForm = false;  // the text's screen asks before it closes
    bool isSent = false;
    int underWay = 0;  // unanswered calls that contain the text
    // The last time that an alert was open while the text was in its field: the merchant may have agreed there to
    // discard the text. A login that follows at once counts as a part of the alert.
    std::optional<qint64> asked = {};
    std::optional<qint64> gone = {};  // when the text left its field, or may last have been deleted from the disk
    bool wasAsked = false, wentByItself = false, hasArrived = false;
    // The last other screen that has shown the text since it left its field; nullopt if there was none.
    std::optional<std::weak_ptr<const View>> takenOverBy = {};
    enum { HERE, KEPT, GIVEN_UP } place = HERE;
  };
  using TextPtr = std::shared_ptr<Text>;

  void onType(const std::shared_ptr<TextField>& field);
  // Tracks a typed text. Returns false once the text need not be tracked any more.
  bool follows(const Stage& stage, Text& text);

  Hands& hands_;
  std::weak_ptr<const Element> screen_;
  const std::function<void(const QString&)> complain_;
  std::list<TextPtr> texts_;
  QSet<QString> sent_;      // texts that the server has; if typed again, they count as sent
  bool mayDelete_ = false;  // an alert asks whether to delete something
};

}  // namespace velmora
