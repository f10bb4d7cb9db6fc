#pragma once

#include "model/ClassifyListDataItem.h"

namespace velmora {

// Sorts Chinese texts by the pinyin of their first character, in the sections "A" to "Z". Texts that begin with a rare
// character or a Latin letter come last, in the section "#". Those that begin with a Chinese punctuation mark come
// first, in another section "#".
class ChineseSort {
 public:
  static constexpr char OTHER[] = "#";

  // Returns the section of the text: "A" to "Z", or OTHER.
  static QString getWordFirstLetter(const QString& text);

  static QStringList sort(QStringList texts);
  template <class Row>
  static std::vector<std::shared_ptr<Row>> sort(std::vector<std::shared_ptr<Row>> items) {
    std::stable_sort(items.begin(), items.end(),
                     [](const auto& a, const auto& b) { return sortKey(a->text) < sortKey(b->text); });
    return items;
  }

  // Returns the records sorted, with a heading before each section: an empty record with the letter as its text and
  // classifyFlag set.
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
  // Returns the texts sorted, and inserts the letter of each section before its first text: "A", "安徽", "B", "北京".
  static QStringList formatArrayFromFirstLetter(const QStringList& texts);

 private:
  static quint16 sortKey(const QString& text);
};

}  // namespace velmora
