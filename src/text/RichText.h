#pragma once

#include <QRgb>
#include <QString>
#include <optional>
#include <vector>

namespace velmora {

// A stretch of characters that looks different from the rest of its text or is a link.
struct TextRun {
  int start = 0;
  int length = 0;
  std::optional<QRgb> color;
  double sizePx = 0;  // 0: the text's own
  QString face;       // empty: the text's own
  bool bold = false;
  bool italic = false;
  bool underline = false;
  int link = -1;  // in RichText::links

  bool looksLike(const TextRun& other) const;
};

// Characters as they are shown, with the runs in which they differ. Lines are parted by QChar::LineSeparator.
struct RichText {
  QString characters;
  std::vector<TextRun> runs;  // in order, without overlap
  std::vector<QString> links;

  static RichText fromPlain(const QString& text);
  // Reads the small set of tags that TextBlock names. The text may come from anyone: nothing is loaded, the time is
  // linear, and what is not understood stands in the result as it was written.
  static RichText fromHtml(const QString& html, double sizeFactor);
};

}  // namespace velmora
