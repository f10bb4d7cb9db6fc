#pragma once

#include <QtCore/QString>

namespace velmora {

// A text that is a phone number, as one dials it here: without the blanks and invisible marks of an address book, a
// mobile's dashes and its country. Any other text comes back as it is.
QString asDialled(const QString& text);

// So many figures a mobile has that is being typed, without its country; 0 for another text.
qsizetype mobileLength(const QString& text);

// Nobody sees it in a text of one line, or misses it: blanks, and marks such as those for the direction of writing.
bool isUnseen(QChar character);

}  // namespace velmora
