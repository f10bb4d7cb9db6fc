#pragma once

#include "model/ClassifyListDataItem.h"

namespace velmora {

// Orders Chinese texts by the pinyin of their first character, in sections by its first letter. Rare characters follow
// after Z under "#", and Latin texts after them.
class ChineseSort {
 public:
  static constexpr char OTHER[] = "#";

  // "A" to "Z", or OTHER.
  static QString getWordFirstLetter(const QString& text);

  static QStringList sort(QStringList texts);
  template <class Row>
  static std::vector<std::shared_ptr<Row>> sort(std::vector<std::shared_ptr<Row>> items) {
    std::stable_sort(items.begin(), items.end(),
                     [](const auto& a, const auto& b) { return sortKey(a->text) < sortKey(b->text); });
    return items;
  }

  // Sorted, and with a heading before each section: a blank record with the letter as its text and classifyFlag set.
  template <class Row>
  static std::vector<std::shared_ptr<Row>> formatArrayFromFirstLetter(const std::vector<std::shared_ptr<Row>>& items) {
    std::vector<std::shared_ptr<Row>> sectioned;
    QString letter;
    for (const auto& item : sort(items)) {
      const QString own = getWordFirstLetter(item->text);
      if (own != letter) {
        const auto heading = std::make_shared<Row>();
        heading->text = letter = own;
        heading->classifyFlag = true;
        sectioned.push_back(heading);
      }
      sectioned.push_back(item);
    }
    return sectioned;
  }
  // The same with plain texts.
  static QStringList formatArrayFromFirstLetter(const QStringList& texts);

 private:
  static quint16 sortKey(const QString& text);
};

}  // namespace velmora
