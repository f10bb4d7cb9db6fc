#pragma once

#include <deque>

#include "runtime/Clock.h"
#include "runtime/NativeWidget.h"
#include "runtime/Subscription.h"
#include "ui/component/Group.h"

namespace velmora {

// A box at the top of the screen that tells the user something without interrupting them. Touches and keys still reach
// the screen below. The box closes when the user has had time to read its texts.
class PassingHint : public VGroup, public FloatsAboveWidgets {
 public:
  static PassingHint& instance();

  void tell(const QString& text, bool isDone);
  // Returns the texts that are shown now, without markup.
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
