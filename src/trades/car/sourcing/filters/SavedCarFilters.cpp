/*
 * Keeps two groups of filters as short texts in a key-value table, each under its own key. The
 * names in the texts written by save() must match those that read() looks up. A missing value
 * falls back to its default, so read() also works before anything has been saved.
 */
#include "car/sourcing/filters/SavedCarFilters.h"

#include "sql/proxy/CustomKeyValueProxy.h"

namespace velmora {
namespace {

constexpr char MORECHOOSEVIEW_OPTION[] = "moreChooseViewOption";
constexpr char CARAGELIMITCHOOSEVIEW_OPTION[] = "caragelimitchooseview_option";

// Parses the stored text, such as "a=1&b=2".
QHash<QString, QString> pairsUnder(const char* key) {
  QHash<QString, QString> pairs;
  // Skips pieces without a value or with a second "=", so "sort=" counts as missing and gets the
  // default.
  for (const QString& piece : CustomKeyValueProxy::getInstance().select(key).split('&'))
    if (const QStringList pair = piece.split('='); pair.size() == 2 && !pair[1].isEmpty()) pairs[pair[0]] = pair[1];
  return pairs;
}

}  // namespace

SavedCarFilters SavedCarFilters::read() {
  const auto more = pairsUnder(MORECHOOSEVIEW_OPTION), years = pairsUnder(CARAGELIMITCHOOSEVIEW_OPTION);
  // A missing price becomes 0, since toInt() gives 0 for a text that is not a number.
  return {{more.value("startPrice").toInt(), more.value("endPrice").toInt(), more.value("sort", MoreOptions::SORT_POST),
           more.value("ability", MoreOptions::ABILITY_ALL)},
          {years.value("startYearIndex", "-1").toInt(), years.value("endYearIndex", "-1").toInt()}};
}

bool SavedCarFilters::save(const MoreOptions& options) {
  // The values are not escaped, so they must contain neither "&" nor "=".
  const QString pairs = QString("startPrice=%1&endPrice=%2&sort=%3&ability=%4")
                            .arg(options.selectedStartPrice)
                            .arg(options.selectedEndPrice)
                            .arg(options.selectedSort, options.selectedAbility);
  return CustomKeyValueProxy::getInstance().insert(MORECHOOSEVIEW_OPTION, pairs);
}

bool SavedCarFilters::save(const YearPlaces& places) {
  const QString pairs =
      QString("startYearIndex=%1&endYearIndex=%2").arg(places.startYearIndex).arg(places.endYearIndex);
  return CustomKeyValueProxy::getInstance().insert(CARAGELIMITCHOOSEVIEW_OPTION, pairs);
}

}  // namespace velmora
