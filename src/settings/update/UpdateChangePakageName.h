#pragma once

#include <functional>

namespace velmora {

// Takes over from the old package, an earlier version of the app with another package name: restores its data, and
// uninstalls it. Does nothing on a desktop.
class UpdateChangePakageName {
 public:
  // Returns a function that restores the old package's data from the folder "backup" in the documents folder; an empty
  // std::function if there is nothing to restore.
  // Any thread may call the returned function, but no database may be open meanwhile. It returns false if something
  // could not be restored.
  [[nodiscard]] static std::function<bool()> restoreData();
  static bool isOldPackageInstalled();
  // Uninstalls the earlier version of the app, which has another package name. The system asks the user first.
  static void unInstall();
};

}  // namespace velmora
