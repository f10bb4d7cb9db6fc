#pragma once

#include <QtCore/QByteArray>

namespace localserver {

// What a broken server makes of a good answer. Seed 0 gives what cannot be read at all. The others give an answer that
// is empty, cut short or, most often, well formed with values that are missing, extreme or of another type.
QByteArray garbledPage(const QByteArray& page, int seed);
QByteArray garbledMessage(const QByteArray& message, int seed);

}  // namespace localserver
