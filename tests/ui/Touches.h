/*
 * Finds labels of a stage by their text and taps elements in their middle. A tap goes to the stage
 * as a point in stage coordinates, not to the element itself.
 */
#pragma once

#include "runtime/Stage.h"
#include "runtime/TextLabel.h"

namespace velmora::touches {

inline QPointF middleOf(const Element& element) {
  return element.toStage({element.width() / 2, element.height() / 2});
}

inline void tap(const Element& element) {
  element.stage()->tap(middleOf(element));
}

// Returns the topmost visible label with this text; null if there is none.
inline const Element* shownText(const Element& root, const QString& text) {
  if (!root.visible()) return nullptr;
  if (const auto* label = dynamic_cast<const TextLabel*>(&root); label && label->block().plainText() == text)
    return label;
  // Later children lie on top, so the search runs backwards.
  for (int i = root.numChildren() - 1; i >= 0; --i)
    if (const Element* found = shownText(*root.childAt(i), text)) return found;
  return nullptr;
}

inline void tapText(Stage& stage, const QString& text) {
  const Element* const label = shownText(stage, text);
  // A failed assertion leaves only this function; the calling test goes on.
  ASSERT_TRUE(label) << "no text " << text.toStdString();
  tap(*label);
}

}  // namespace velmora::touches
