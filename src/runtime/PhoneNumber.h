#pragma once

#include <QtCore/QString>

namespace velmora {

// A text that is a phone number, as one dials it here: without the blanks and invisible marks of an address book, a
// mobile's dashes and its country. Any other text comes back as it is.
QString asDialled(const QString& text);

// Whether it may be a mobile that is being typed, also with its country, and with what parts its figures.
bool beginsMobile(const QString& text);

// Nobody sees it in a text of one line, or misses it: blanks, and marks such as those for the direction of writing.
bool isUnseen(QChar character);

}  // namespace velmora
