#pragma once

#include <QtCore/QString>

#include "mvc/Outcome.h"
#include "runtime/Subscription.h"

namespace velmora {

// A version that the update service offers.
struct UpdateVO {
  static constexpr char UPDATE_TYPE_FORCE[] = "9";

  QString versionNumber;
  QString updateType;
  QString url;  // of the package

  bool isForced() const { return updateType == UPDATE_TYPE_FORCE; }
};

// Asks the update service, which needs no login, and hands a package to the browser.
class AndUpdater {
 public:
  using Offer = std::optional<UpdateVO>;  // none: this is the newest version

  // A check that is still under way is given up.
  void check(const QString& url, const Reply<Offer>& reply);
  static void install(const QString& url);

 private:
  Subscription fetch_;
};

}  // namespace velmora
