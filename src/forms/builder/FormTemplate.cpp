/*
 * Turns the XML of a form template into a tree of items, depth first, and gives up the whole form
 * once a limit is exceeded.
 */
#include "forms/builder/FormTemplate.h"

namespace velmora {
namespace {

std::vector<FormTemplate::Entry> entriesOf(pugi::xml_node node, const char* name) {
  std::vector<FormTemplate::Entry> entries;
  for (const pugi::xml_node entry : node.children(name))
    entries.push_back({entry.attribute("key").value(), entry.attribute("value").value()});
  return entries;
}

bool readItems(pugi::xml_node node, std::vector<FormTemplate::Item>& items, int level, int& count) {
  for (const pugi::xml_node item : node.children("item")) {
    // The count is shared by the whole recursion, so it limits the tree's total: item 2000 passes,
    // item 2001 fails. Items at level 16 pass, but an item nested in one of them fails.
    if (level > FormTemplate::MOST_LEVELS || ++count > FormTemplate::MOST_ITEMS) return false;
    items.push_back({.type = item.attribute("type").value(),
                     .properties = entriesOf(item, "pro"),
                     .styles = entriesOf(item, "style"),
                     .dataKeys = entriesOf(item, "data"),
                     .events = entriesOf(item, "event"),
                     .items = {}});
    // The recursion appends only to the new item's own list, so the reference to that list stays
    // valid.
    if (!readItems(item, items.back().items, level + 1, count)) return false;
  }
  return true;
}

}  // namespace

std::optional<FormTemplate> FormTemplate::read(const pugi::xml_document& document) {
  const pugi::xml_node root = document.child("templet");
  if (!root) return std::nullopt;
  FormTemplate form;
  // If a key occurs twice, the later separator replaces the earlier one.
  for (const pugi::xml_node table : root.children("separator"))
    for (const auto& [key, separator] : entriesOf(table, "item")) form.separators[key] = separator;
  int count = 0;
  if (!readItems(root, form.items, 1, count)) return std::nullopt;
  return form;
}

}  // namespace velmora
