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
  QString url;  // address of the package

  bool isForced() const { return updateType == UPDATE_TYPE_FORCE; }
};

// Asks the update service for a newer version, and opens a package's link in the browser. Needs no login.
class AndUpdater {
 public:
  using Offer = std::optional<UpdateVO>;  // nullopt: this is the newest version

  // Asks whether there is a newer version. Cancels an earlier check that is still under way.
  void check(const QString& url, const Reply<Offer>& reply);
  static void install(const QString& url);

 private:
  Subscription fetch_;
};

}  // namespace velmora
