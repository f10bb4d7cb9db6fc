#pragma once

#include "model/ClassifyListDataItem.h"

namespace velmora {

// One row of a picker: the text that is shown, and the value that it stands for. To attach more data, derive a class: a
// picker returns the same object that it was given.
struct Choice : ClassifyListDataItem {
  explicit Choice(const QString& shown = {}, const QString& value = {}) : value(value) { text = shown; }

  QString value;
  bool isChildren = false;  // it leads to further choices
};

using Choices = std::vector<std::shared_ptr<Choice>>;
using OnChoice = std::function<void(const std::shared_ptr<Choice>&)>;

}  // namespace velmora
