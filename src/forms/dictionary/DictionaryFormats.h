#pragma once

#include <QtCore/QMap>

#include "forms/publication/PublicationTypeData.h"
#include "imsocket/vip/FormItems.h"

namespace velmora {

using UnitParams = QMap<int, UnitParam>;  // by parameterID

// The texts in which dictionaries are kept. A reader gives nothing for a text that is no such dictionary.
namespace DictionaryFormats {

inline constexpr char EMPTY_LIST[] = "[]";  // of localities, and of parameters

std::optional<PublicationTypes> categoriesOf(const QString& document);

QString textOf(const QList<DispLocal>& localities);
std::optional<std::vector<DispLocal>> localitiesOf(const QString& text);

QString textOf(const QList<UnitParam>& parameters);
std::optional<UnitParams> parametersOf(const QString& text);

}  // namespace DictionaryFormats
}  // namespace velmora
