#pragma once

#include <QtCore/QJsonArray>

namespace localserver {

// Returns the jobs that this kind of shop needs, with the first two selected; empty for "other" and unknown kinds.
QJsonArray readyMadeJobsFor(const QString& type);

}  // namespace localserver
