#pragma once

#include "ui/alerts/AlertView.h"

namespace velmora {

// Offers camera and album in a sheet, and hands over the file that the merchant chose there; bind `chosen` to its
// owner. What is in the way is said in an alert, or by `complain`.
void choosePhoto(std::function<void(const QString& file)> chosen,
                 void (*complain)(const QString& text) = AlertView::say);

// Shows a chosen file in the device's own viewer, or says that it is gone.
void viewPhoto(const QString& file);

}  // namespace velmora
