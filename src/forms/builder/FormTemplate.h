#pragma once

#include <QtCore/QHash>
#include <QtCore/QString>
#include <optional>
#include <pugixml.hpp>
#include <vector>

namespace velmora {

// A form as the server's template describes it: a tree of items, each of which stands for a widget.
struct FormTemplate {
  struct Entry {
    QString key, value;
  };
  struct Item {
    QString type;  // a key in the FormRegistry
    std::vector<Entry> properties, styles, dataKeys, events;
    std::vector<Item> items;
  };

  static constexpr int MOST_ITEMS = 2000, MOST_LEVELS = 16;

  // Returns nullopt if the document is no template, or has more items or levels than any form needs.
  static std::optional<FormTemplate> read(const pugi::xml_document& document);

  std::vector<Item> items;
  // Separators by data key. A data key is the template's name for a value. If several widgets share one, the separator
  // joins their values.
  QHash<QString, QString> separators;
};

}  // namespace velmora
