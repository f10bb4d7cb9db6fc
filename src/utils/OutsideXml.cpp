#include "utils/OutsideXml.h"

namespace velmora {
namespace {

constexpr int DEEPEST = 16;  // far deeper than the XML of any real message

// Refuses XML whose elements are nested too deeply. When the app marks a stored message as read, for example, it writes
// the XML anew, with each level indented further: a very deep document would become extremely long.
struct DepthCheck : pugi::xml_tree_walker {
  bool for_each(pugi::xml_node&) override { return depth() < DEEPEST; }
};

}  // namespace

bool parseOutsideXml(const QString& body, pugi::xml_document& document) {
  const QByteArray bytes = body.toUtf8();
  // When parsed as a fragment, text beside the root element appears as a node, so that it can be refused below.
  const auto options = pugi::parse_default | pugi::parse_fragment;
  if (!document.load_buffer(bytes.constData(), size_t(bytes.size()), options, pugi::encoding_utf8)) return false;
  int roots = 0;
  for (const pugi::xml_node& node : document) {
    if (node.type() != pugi::node_element) return false;
    ++roots;
  }
  DepthCheck shallow;
  return roots == 1 && document.traverse(shallow);
}

QByteArray xmlText(QString text) {
  constexpr char16_t FIRST_OF_NONE = 0xFFFE;  // 0xFFFE and 0xFFFF are not characters
  return text.removeIf([](QChar c) { return (c < ' ' && c != '\n' && c != '\r' && c != '\t') || c >= FIRST_OF_NONE; })
      .toUtf8();
}

}  // namespace velmora
