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
  double sizePx = 0;  // 0: the default size of the whole text
  QString face;       // empty: the default font of the whole text
  bool bold = false;
  bool italic = false;
  bool underline = false;
  int link = -1;  // index in RichText::links; -1 if none
  // Index in RichText::pictures; -1 if the run is text. A run with a picture is a single character, over which the
  // picture is drawn.
  int picture = -1;

  bool looksLike(const TextRun& other) const;
};

// Small pictures that replace codes in a text, such as a face for "/hh". Do not destroy them before the app ends: a
// cache keeps the texts that use them.
class TextPictures {
 public:
  virtual ~TextPictures() = default;
  struct Code {
    int at, length;
  };
  // Returns the places of all codes in the text, in the order of the text.
  virtual std::vector<Code> codesIn(QStringView text) const = 0;
  // Returns the picture for a code. If it is null, the picture's place stays empty.
  virtual QImage picture(const QString& code) const = 0;
};

// A text as it is shown, with the runs that look different. Lines are separated by QChar::LineSeparator.
struct RichText {
  QString characters;
  std::vector<TextRun> runs;  // in order, without overlap
  std::vector<QString> links;
  std::vector<QString> pictures;  // the codes that the pictures replace, such as "/hh"

  // Replaces the code of each picture by one character.
  void takePictures(const TextPictures& known);
  // Returns a part of the text, with line feeds and with the codes of the pictures.
  QString plainText(int from, int to) const;

  static RichText fromPlain(const QString& text);
  // Reads HTML with the tags that TextBlock::setHtml() names. Texts from strangers are safe: nothing is loaded, and the
  // time grows only linearly with the length.
  static RichText fromHtml(const QString& html);
};

}  // namespace velmora
