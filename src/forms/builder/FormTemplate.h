#pragma once

#include <QtCore/QHash>
#include <QtCore/QString>
#include <optional>
#include <pugixml.hpp>
#include <vector>

namespace velmora {

// What a server's template says of a form: a tree of items, of which each stands for a widget.
struct FormTemplate {
  struct Entry {
    QString key, value;
  };
  struct Item {
    QString type;  // a name in a FormRegistry
    std::vector<Entry> properties, styles, dataKeys, events;
    std::vector<Item> items;
  };

  static constexpr int MOST_ITEMS = 2000, MOST_LEVELS = 16;

  // None for a document that is no template, or is larger or deeper than any form.
  static std::optional<FormTemplate> read(const pugi::xml_document& document);

  std::vector<Item> items;
  QHash<QString, QString> separators;  // by data key: what stands between the values of its widgets
};

}  // namespace velmora
