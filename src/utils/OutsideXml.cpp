#include "utils/OutsideXml.h"

namespace velmora {
namespace {

constexpr int DEEPEST = 16;  // far beyond what any client writes

// Each level is written with more blanks before it than the last: a deep body would grow out of all bounds.
struct DepthCheck : pugi::xml_tree_walker {
  bool for_each(pugi::xml_node&) override { return depth() < DEEPEST; }
};

}  // namespace

bool parseOutsideXml(const QString& body, pugi::xml_document& document) {
  const QByteArray bytes = body.toUtf8();
  // As a fragment, it also tells of text beside the root.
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
  constexpr char16_t FIRST_OF_NONE = 0xFFFE;  // with the next one: they stand for no character
  return text.removeIf([](QChar c) { return (c < ' ' && c != '\n' && c != '\r' && c != '\t') || c >= FIRST_OF_NONE; })
      .toUtf8();
}

}  // namespace velmora
