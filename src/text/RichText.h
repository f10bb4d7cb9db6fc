#pragma once

#include <QImage>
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
  int link = -1;     // in RichText::links
  int picture = -1;  // in RichText::pictures; the run is its one character then

  bool looksLike(const TextRun& other) const;
};

// Small pictures that stand in the line for their codes, such as a face for "/hh". They outlive every text.
class TextPictures {
 public:
  virtual ~TextPictures() = default;
  struct Code {
    int at, length;
  };
  // Those in the text, in order.
  virtual std::vector<Code> codesIn(QStringView text) const = 0;
  // Null leaves its place empty.
  virtual QImage picture(const QString& code) const = 0;
};

// Characters as they are shown, with the runs in which they differ. Lines are parted by QChar::LineSeparator.
struct RichText {
  QString characters;
  std::vector<TextRun> runs;  // in order, without overlap
  std::vector<QString> links;
  std::vector<QString> pictures;  // their codes

  // Puts one character in the place of each code.
  void takePictures(const TextPictures& known);
  // With line feeds and with the codes of the pictures.
  QString plainText(int from, int to) const;

  static RichText fromPlain(const QString& text);
  // Reads the small set of tags that TextBlock names. The text may come from anyone: nothing is loaded, the time is
  // linear, and what is not understood stands in the result as it was written.
  static RichText fromHtml(const QString& html);
};

}  // namespace velmora
