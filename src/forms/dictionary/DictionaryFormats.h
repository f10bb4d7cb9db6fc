#pragma once

#include <QtCore/QMap>

#include "forms/publication/PublicationTypeData.h"
#include "imsocket/vip/FormItems.h"

namespace velmora {

using UnitParams = QMap<int, UnitParam>;  // by parameterID

// Converts the dictionaries of the post forms, such as the list of categories, to and from text. Functions that read a
// text return nullopt if it is invalid.
namespace DictionaryFormats {

inline constexpr char EMPTY_LIST[] = "[]";  // the text for an empty list of localities or of parameters

std::optional<PublicationTypes> categoriesOf(const QString& document);

QString textOf(const QList<DispLocal>& localities);
std::optional<std::vector<DispLocal>> localitiesOf(const QString& text);

QString textOf(const QList<UnitParam>& parameters);
std::optional<UnitParams> parametersOf(const QString& text);

}  // namespace DictionaryFormats
}  // namespace velmora
