/*
 * Builds and describes the targets by which tests find things on the screen; near() and nth()
 * return narrowed copies, so one target can serve several searches.
 */
#include "driver/Target.h"

#include <cxxabi.h>

#include "runtime/Picture.h"

namespace velmora {

Target Target::near(const QString& otherText) const {
  Target narrower = *this;
  narrower.neighbour = otherText;
  return narrower;
}

Target Target::nth(int fromTheTop) const {
  Target narrower = *this;
  narrower.index = fromTheTop;
  return narrower;
}

QString Target::description() const {
  // With a test, the text is already a description and gets no quotes: icon("back.png").nth(1)
  // yields: the picture back.png number 1. The number counts from 0.
  QString words = test ? text : '"' + text + '"';
  if (index) words += QString(" number %1").arg(*index);
  if (!neighbour.isEmpty()) words += " near \"" + neighbour + '"';
  return words;
}

Target icon(const QString& pathEnd, Target::Line line) {
  const auto test = [pathEnd](const Element& one) {
    const auto* const picture = dynamic_cast<const Picture*>(&one);
    // After "#", the source has the size in which the picture is wanted.
    return picture && picture->source().section('#', 0, 0).endsWith(pathEnd);
  };
  return {"the picture " + pathEnd, test, line};
}

QString className(const std::type_info& type) {
  // The demangled name is allocated with malloc(), so it must be released with free() and not with
  // delete.
  const std::unique_ptr<char, decltype(&std::free)> name(abi::__cxa_demangle(type.name(), nullptr, nullptr, nullptr),
                                                         std::free);
  return QString(name.get()).remove("velmora::").remove("(anonymous namespace)::");
}

}  // namespace velmora
