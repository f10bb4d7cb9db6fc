#pragma once

#include <QtCore/QString>
#include <functional>

namespace velmora {

// Offers camera and album in a sheet, and hands over the file that the merchant chose there; bind `chosen` to its
// owner. What is in the way is said in an alert.
void choosePhoto(std::function<void(const QString& file)> chosen);

// Shows a chosen file in the device's own viewer, or says that it is gone.
void viewPhoto(const QString& file);

}  // namespace velmora
