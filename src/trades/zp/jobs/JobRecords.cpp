/*
 * Turns coordinates into text and a row of the server's answer into a QuickJobVo.
 */
#include "zp/jobs/JobRecords.h"

#include <QtCore/QLocale>

#include "utils/Json.h"

namespace velmora {

QString coordinateText(double degrees) {
  // Writes the fewest digits that read back as the same double: 116.46 becomes "116.46", without
  // an exponent.
  return QString::number(degrees, 'f', QLocale::FloatingPointShortest);
}

QString ZPWorkAreaVo::longitudeText() const {
  return hasPosition() ? coordinateText(longitude) : QString();
}

QString ZPWorkAreaVo::latitudeText() const {
  return hasPosition() ? coordinateText(latitude) : QString();
}

QuickJobVo QuickJobVo::parse(const Json& row) {
  return {row["jobid"].text(), row["jobtitle"].text(), row["sal"].text(), row["salid"].text(), row["jobinfo"].text()};
}

}  // namespace velmora
