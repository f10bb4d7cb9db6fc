#pragma once

#include <QtCore/QSet>
#include <QtCore/QString>

#include "runtime/Subscription.h"

namespace velmora {

// Whether a list is in batch mode, and which of its rows are ticked. It goes by their ids, so that the ticks outlast a
// refresh of the list. Its rows and its BatchBar share it.
class BatchSelection {
 public:
  bool areShown() const { return shown_; }
  // Leaving batch mode takes them all away.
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
