/*
 * Checks a place's business area and address, and offers its test for length and line breaks to
 * other forms.
 */
#include "zp/company/CompanyPlace.h"

#include <QtCore/QRegularExpression>

namespace velmora {
namespace {

constexpr int SHORTEST_COMPANY_ADDRESS = 8, LONGEST_COMPANY_ADDRESS = 50;

}  // namespace

// The business area is checked first, so a place that lacks both it and the address gets only that
// complaint.
QString CompanyPlace::complaintAbout(const ZPWorkAreaVo& place, const Complaints& complaints) {
  if (!place.hasBusinessArea()) return complaints.noBusinessArea;
  if (place.address.isEmpty()) return complaints.noAddress;
  return isLineOf(place.address, SHORTEST_COMPANY_ADDRESS, LONGEST_COMPANY_ADDRESS) ? "" : complaints.wrongLength;
}

bool CompanyPlace::isLineOf(const QString& text, int fewestCharacters, int mostCharacters) {
  static const QRegularExpression LINE_BREAK(R"([\n\r\x{2028}\x{2029}])");
  // Both limits are inclusive: with 8 and 50, a text of 8 passes and one of 7 fails.
  return text.size() >= fewestCharacters && text.size() <= mostCharacters && !text.contains(LINE_BREAK);
}

}  // namespace velmora
