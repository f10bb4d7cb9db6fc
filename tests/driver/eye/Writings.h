#pragma once

#include <list>

#include "driver/eye/Hands.h"
#include "localserver/calls/Calls.h"

namespace velmora {

// What the merchant has typed is on the screen, at the server or on this device's disk, or he was asked about it. What
// he has given up is not sent any more.
class Writings {
 public:
  Writings(Hands& hands, std::function<void(const QString& wrong)> complain);

  void hear(const localserver::Call& call, const localserver::Fault& fault);
  // The same call, if it changes something. Gives what to call once it was answered.
  std::function<void()> follow(const localserver::Call& call);
  void look(const Stage& stage);
  // All of it was his who is gone.
  void forget() {
    texts_.clear();
    sent_.clear();
  }

 private:
  struct Text {
    std::weak_ptr<TextField> field;
    QString words;          // the part that a server or a disk repeats as it stands
    bool isOfForm = false;  // its screen asks before it closes
    bool isSent = false;
    int underWay = 0;                  // calls that carry it
    std::optional<qint64> asked = {};  // when he was asked something
    std::optional<qint64> gone = {};   // when it left the screen
    bool wasAsked = false, wentByItself = false, hasArrived = false;
    enum { HERE, KEPT, GIVEN_UP } place = HERE;
  };
  using TextPtr = std::shared_ptr<Text>;

  void onType(const std::shared_ptr<TextField>& field);
  // False once nothing more is to be known of it.
  bool follows(const Stage& stage, Text& text);

  Hands& hands_;
  std::weak_ptr<const Element> screen_;
  const std::function<void(const QString&)> complain_;
  std::list<TextPtr> texts_;
  QSet<QString> sent_;      // what the server has got, he may write anew
  bool mayDelete_ = false;  // he is asked whether to
};

}  // namespace velmora
