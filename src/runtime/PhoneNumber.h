#pragma once

#include <QtCore/QString>

namespace velmora {

// Returns a Chinese mobile number as it is dialled: "13812345678" for "+86 138-1234-5678". From a landline number
// without a country code, only blanks are removed. Any other text is returned as it is.
QString asDialled(const QString& text);

// Whether the text is a mobile number or its beginning, such as "138-12" or "+86 13". The number may be in one piece or
// in groups of 3, 4 and 4 digits. At least the first two digits after the country code are needed.
bool beginsMobile(const QString& text);

// Whether the character is white space, such as a blank or a line break, or an invisible mark, such as one for the
// writing direction. The character that joins emoji does not count.
bool isUnseen(QChar character);

}  // namespace velmora
