#pragma once

#include <QtCore/QJsonArray>

namespace localserver {

// The jobs that such a shop needs, of which the first two are ticked. None for a code that is no kind of shop.
QJsonArray readyMadeJobsFor(const QString& type);

}  // namespace localserver
