#pragma once

#include <QtCore/QSet>
#include <QtCore/QString>

#include "runtime/Subscription.h"

namespace velmora {

// Whether a list is in batch mode, in which its rows can be ticked, and the ids of the ticked rows. The rows and the
// BatchBar of the list share this object. The ticks survive a refresh of the list.
class BatchSelection {
 public:
  bool areShown() const { return shown_; }
  // Starts or ends batch mode. Ending it removes all ticks.
  void setShown(bool shown) {
    shown_ = shown;
    setAll(shown ? ids_ : QSet<QString>());
  }

  bool has(const QString& id) const { return ids_.contains(id); }
  void set(const QString& id, bool ticked) { setAll(ticked ? ids_ + QSet{id} : ids_ - QSet{id}); }
  void setAll(const QSet<QString>& ids) {
    ids_ = ids;
    changed_.call();
  }

  [[nodiscard]] Subscription onChange(std::function<void()> changed) const { return changed_.add(std::move(changed)); }

 private:
  bool shown_ = false;
  QSet<QString> ids_;
  Callbacks<> changed_;
};

}  // namespace velmora
