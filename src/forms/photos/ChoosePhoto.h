#pragma once

#include "ui/alerts/AlertView.h"

namespace velmora {

// Lets the merchant take a photo or pick one from the album, and calls `chosen` with its file. Wrap `chosen` in its
// owner's bound(), since the owner may be destroyed before. If there is a problem, `complain` shows a message.
void choosePhoto(std::function<void(const QString& file)> chosen,
                 void (*complain)(const QString& text) = AlertView::say);

// Shows a photo's file in the device's own viewer. If there is no such file, for example because `file` is a web
// address, an alert says that the picture does not exist.
void viewPhoto(const QString& file);

}  // namespace velmora
