#pragma once

#include <deque>

#include "runtime/Clock.h"
#include "runtime/NativeWidget.h"
#include "runtime/Subscription.h"
#include "ui/component/Group.h"

namespace velmora {

// Tells him what he is not waiting for, at the top of whatever he is doing: touches and keys go through it. Each text
// stays until he has had the time to read it and those above it; what finds no room comes after them.
class PassingHint : public VGroup, public FloatsAboveWidgets {
 public:
  static PassingHint& instance();

  void tell(const QString& text, bool isDone);
  // What can be read now, without its markup.
  QStringList texts() const;

 protected:
  void addedToStage() override;
  void drawBackground(double width, double height) override;

 private:
  struct Told {
    QString text;
    bool isDone;
    bool operator==(const Told&) const = default;
  };

  PassingHint();
  void fill();
  void giveTime();
  void clear();
  void onBack(EventObject&) {
    if (parent()) giveTime();
  }

  std::deque<Told> shown_, waiting_;
  Timer end_;
  const Subscription merchantGone_;
};

}  // namespace velmora
