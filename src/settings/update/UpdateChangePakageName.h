#pragma once

#include <functional>

namespace velmora {

// The end of a move from the package under which earlier versions of the app were installed. Only a phone can have it.
class UpdateChangePakageName {
 public:
  // Takes over what that package left in the documents' folder "backup", at once or beside the event loop; no database
  // may be open meanwhile. It answers false when something could not be taken over, and is empty when there is nothing.
  [[nodiscard]] static std::function<bool()> restoreData();
  static bool isOldPackageInstalled();
  // The system asks the user.
  static void unInstall();
};

}  // namespace velmora
