#pragma once

#include <QtCore/QString>

namespace velmora {

// The end of a move from the package under which earlier versions of the app were installed. Only a phone can have it.
class UpdateChangePakageName {
 public:
  // Takes over what that package left in the documents' folder "backup". Call it before any database is open.
  [[nodiscard]] static bool restoreData();
  static bool isOldPackageInstalled();
  // The system asks the user.
  static void unInstall();
};

}  // namespace velmora
