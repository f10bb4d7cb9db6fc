#include "text/RichText.h"

#include <algorithm>
#include <array>

namespace velmora {

namespace {

constexpr double LARGEST_FONT_PX = 256;
// Stands for a picture in the text, and is drawn invisibly below it. Like every Chinese character it is square, and
// lines can break before and after it.
constexpr QChar PICTURE_PLACE(u'口');

enum class Tag { B, I, U, FONT, A, BR, P, CONTAINER, UNKNOWN };

Tag tagNamed(QStringView name) {
  static constexpr std::pair<QLatin1String, Tag> NAMES[] = {
      {QLatin1String("b"), Tag::B},
      {QLatin1String("i"), Tag::I},
      {QLatin1String("u"), Tag::U},
      {QLatin1String("font"), Tag::FONT},
      {QLatin1String("a"), Tag::A},
      {QLatin1String("br"), Tag::BR},
      {QLatin1String("p"), Tag::P},
      {QLatin1String("span"), Tag::CONTAINER},
      {QLatin1String("textformat"), Tag::CONTAINER},
      {QLatin1String("textflow"), Tag::CONTAINER},
  };
  for (const auto& [text, tag] : NAMES)
    if (name.compare(text, Qt::CaseInsensitive) == 0) return tag;
  return Tag::UNKNOWN;
}

bool isNameCharacter(QChar character) {
  const char16_t code = character.unicode();
  return (code >= 'a' && code <= 'z') || (code >= 'A' && code <= 'Z') || (code >= '0' && code <= '9') || code == '-' ||
         code == '_' || code == ':';
}

// The character that an entity's name stands for, or 0.
char32_t entityNamed(QStringView name) {
  static constexpr std::pair<QLatin1String, char32_t> NAMES[] = {
      {QLatin1String("lt"), '<'},   {QLatin1String("gt"), '>'},    {QLatin1String("amp"), '&'},
      {QLatin1String("quot"), '"'}, {QLatin1String("apos"), '\''}, {QLatin1String("nbsp"), 0xa0},
  };
  for (const auto& [text, character] : NAMES)
    if (name == text) return character;
  if (!name.startsWith(u'#')) return 0;
  const bool hex = name.size() > 1 && (name[1] == u'x' || name[1] == u'X');
  const QStringView digits = name.mid(hex ? 2 : 1);
  if (digits.isEmpty() || !isNameCharacter(digits[0])) return 0;
  bool valid = false;
  const uint code = digits.toUInt(&valid, hex ? 16 : 10);
  const bool shown = code >= 0x20 || code == '\n' || code == '\t';
  return valid && shown && code <= QChar::LastValidCodePoint && !QChar::isSurrogate(code) ? code : 0;
}

class HtmlReader {
 public:
  explicit HtmlReader(const QString& html) : html_(html) {}

  RichText read() {
    while (at_ < html_.size()) {
      const qsizetype plain = at_;
      while (at_ < html_.size() && html_[at_] != u'<' && html_[at_] != u'&') ++at_;
      append(html_.mid(plain, at_ - plain));
      if (at_ == html_.size()) break;
      const bool understood = html_[at_] == u'<' ? readTag() : readEntity();
      if (!understood) append(html_.mid(at_++, 1));
    }
    return std::move(result_);
  }

 private:
  struct Attribute {
    QStringView name;
    QString value;
  };
  struct Font {
    std::optional<QRgb> color;
    double sizePx = 0;
    QString face;
  };

  // readEntity() and readTag() read the entity or tag that begins at `at_`, and move `at_` behind it. If it is unknown
  // or incomplete, they return false and change nothing.
  bool readEntity() {
    constexpr qsizetype LONGEST_NAME = 10;
    const QStringView rest = html_.mid(at_ + 1, LONGEST_NAME + 1);
    const qsizetype end = rest.indexOf(u';');
    const char32_t character = end > 0 ? entityNamed(rest.left(end)) : 0;
    if (!character) return false;
    append(QString::fromUcs4(&character, 1));
    at_ += end + 2;
    return true;
  }

  bool readTag() {
    qsizetype at = at_ + 1;
    const bool closes = at < html_.size() && html_[at] == u'/';
    if (closes) ++at;
    const Tag tag = tagNamed(readName(at));
    if (tag == Tag::UNKNOWN) return false;
    std::vector<Attribute> attributes;
    bool closesItself = false;
    while (true) {
      skipBlanks(at);
      if (at < html_.size() && html_[at] == u'/' && !closes) {
        closesItself = true;
        ++at;
        skipBlanks(at);
        if (at == html_.size() || html_[at] != u'>') return false;
      }
      if (at == html_.size()) return false;
      if (html_[at] == u'>') break;
      if (closes || !readAttribute(at, attributes)) return false;
    }
    if (closes ? !close(tag) : !open(tag, attributes, closesItself)) return false;
    at_ = at + 1;
    return true;
  }

  QStringView readName(qsizetype& at) const {
    const qsizetype start = at;
    while (at < html_.size() && isNameCharacter(html_[at])) ++at;
    return html_.mid(start, at - start);
  }

  void skipBlanks(qsizetype& at) const {
    while (at < html_.size() && html_[at].isSpace()) ++at;
  }

  // Reads an attribute such as href="…". Returns false if its value contains "<": otherwise a text full of unfinished
  // tags would take very long.
  bool readAttribute(qsizetype& at, std::vector<Attribute>& attributes) const {
    const QStringView name = readName(at);
    if (name.isEmpty()) return false;
    skipBlanks(at);
    if (at == html_.size() || html_[at] != u'=') return false;
    skipBlanks(++at);
    if (at == html_.size()) return false;
    const QChar quote = html_[at];
    const bool quoted = quote == u'"' || quote == u'\'';
    const qsizetype start = quoted ? ++at : at;
    while (at < html_.size() && html_[at] != u'<' &&
           (quoted ? html_[at] != quote : html_[at] != u'>' && !html_[at].isSpace()))
      ++at;
    if (at == html_.size() || html_[at] == u'<') return false;
    attributes.push_back({name, withoutEntities(html_.mid(start, at - start))});
    if (quoted) ++at;
    return true;
  }

  static QString withoutEntities(QStringView value) {
    if (!value.contains(u'&')) return value.toString();
    QString result;
    for (qsizetype at = 0; at < value.size(); ++at) {
      const qsizetype end = value[at] == u'&' ? value.mid(at, 12).indexOf(u';') : -1;
      const char32_t character = end > 1 ? entityNamed(value.mid(at + 1, end - 1)) : 0;
      if (character) {
        result += QString::fromUcs4(&character, 1);
        at += end;
      } else {
        result += value[at];
      }
    }
    return result;
  }

  bool open(Tag tag, const std::vector<Attribute>& attributes, bool closesItself) {
    if (tag == Tag::BR) {
      append(u"\n");
      return true;
    }
    if (tag == Tag::P) paragraphEnds_ = !result_.characters.isEmpty();
    if (closesItself) return true;
    if (tag == Tag::FONT) fonts_.push_back(fontOf(attributes));
    if (tag == Tag::A) openLink(attributes);
    ++opened_[size_t(tag)];
    styleChanged();
    return true;
  }

  // Tags may be closed in any order. A closing tag without an open one is shown as text.
  bool close(Tag tag) {
    if (opened_[size_t(tag)] == 0) return false;
    --opened_[size_t(tag)];
    if (tag == Tag::P) paragraphEnds_ = true;
    if (tag == Tag::FONT) fonts_.pop_back();
    if (tag == Tag::A) links_.pop_back();
    styleChanged();
    return true;
  }

  Font fontOf(const std::vector<Attribute>& attributes) const {
    Font font = fonts_.empty() ? Font() : fonts_.back();
    for (const Attribute& attribute : attributes) {
      if (attribute.name.compare(u"color", Qt::CaseInsensitive) == 0) {
        bool valid = false;
        const uint rgb = attribute.value.mid(1).toUInt(&valid, 16);
        if (valid && attribute.value.size() == 7 && attribute.value[0] == u'#') font.color = 0xff000000 | rgb;
      } else if (attribute.name.compare(u"size", Qt::CaseInsensitive) == 0) {
        bool valid = false;
        const double size = attribute.value.toDouble(&valid);
        const bool absolute = valid && attribute.value[0].isDigit();
        if (absolute && size >= 1) font.sizePx = std::min(size, LARGEST_FONT_PX);
      } else if (attribute.name.compare(u"face", Qt::CaseInsensitive) == 0) {
        font.face = attribute.value;
      }
    }
    return font;
  }

  void openLink(const std::vector<Attribute>& attributes) {
    int link = -1;
    for (const Attribute& attribute : attributes) {
      if (attribute.name.compare(u"href", Qt::CaseInsensitive) != 0) continue;
      link = int(result_.links.size());
      result_.links.push_back(attribute.value);
      break;
    }
    links_.push_back(link);
  }

  void styleChanged() {
    style_ = {};
    if (!fonts_.empty()) {
      style_.color = fonts_.back().color;
      style_.sizePx = fonts_.back().sizePx;
      style_.face = fonts_.back().face;
    }
    style_.bold = opened_[size_t(Tag::B)] > 0;
    style_.italic = opened_[size_t(Tag::I)] > 0;
    style_.underline = opened_[size_t(Tag::U)] > 0;
    style_.link = links_.empty() ? -1 : links_.back();
    plain_ = style_.looksLike(TextRun());
  }

  void append(QStringView text) {
    if (text.isEmpty()) return;
    if (paragraphEnds_) result_.characters += u'\n';
    paragraphEnds_ = false;
    const int start = int(result_.characters.size());
    result_.characters += text;
    if (plain_) return;
    std::vector<TextRun>& runs = result_.runs;
    if (!runs.empty() && runs.back().start + runs.back().length == start && runs.back().looksLike(style_)) {
      runs.back().length += int(text.size());
      return;
    }
    runs.push_back(style_);
    runs.back().start = start;
    runs.back().length = int(text.size());
  }

  const QStringView html_;
  qsizetype at_ = 0;

  RichText result_;
  std::array<int, size_t(Tag::UNKNOWN)> opened_{};
  std::vector<Font> fonts_;
  std::vector<int> links_;
  TextRun style_;
  bool plain_ = true;
  bool paragraphEnds_ = false;  // what follows begins a new line
};

}  // namespace

bool TextRun::looksLike(const TextRun& other) const {
  return color == other.color && sizePx == other.sizePx && face == other.face && bold == other.bold &&
         italic == other.italic && underline == other.underline && link == other.link && picture == other.picture;
}

// Replaces each line end by a LineSeparator, at which ShapedText begins a new line. That is a single character, too, so
// positions in the text stay the same.
static void partLines(QString& text) {
  for (QChar& character : text)
    if (character == u'\n' || character == u'\r' || character == QChar::ParagraphSeparator)
      character = QChar::LineSeparator;
}

void RichText::takePictures(const TextPictures& known) {
  const QString before = std::exchange(characters, {});
  const std::vector<TextRun> runsBefore = std::exchange(runs, {});
  auto run = runsBefore.begin();
  // Copies a part of the text with its runs.
  const auto copy = [&](int from, int to) {
    const int moved = int(characters.size()) - from;
    characters += QStringView(before).mid(from, to - from);
    while (run != runsBefore.end() && run->start < to) {
      TextRun part = *run;
      const int start = std::max(run->start, from), end = std::min(run->start + run->length, to);
      part.start = start + moved;
      part.length = end - start;
      if (part.length > 0) runs.push_back(part);
      if (run->start + run->length > to) break;
      ++run;
    }
  };
  int copied = 0;
  for (const auto& [at, length] : known.codesIn(before)) {
    copy(copied, at);
    TextRun picture;
    if (run != runsBefore.end() && run->start <= at) picture = *run;
    picture.start = int(characters.size());
    picture.length = 1;
    picture.picture = int(pictures.size());
    runs.push_back(picture);
    pictures.push_back(before.mid(at, length));
    characters += PICTURE_PLACE;
    copied = at + length;
    while (run != runsBefore.end() && run->start + run->length <= copied) ++run;
  }
  copy(copied, int(before.size()));
}

QString RichText::plainText(int from, int to) const {
  QString text;
  int at = from;
  if (!pictures.empty())
    for (const TextRun& run : runs) {
      if (run.picture < 0 || run.start < at || run.start >= to) continue;
      text += QStringView(characters).mid(at, run.start - at);
      text += pictures[size_t(run.picture)];
      at = run.start + 1;
    }
  text += QStringView(characters).mid(at, std::max(0, to - at));
  return text.replace(QChar::LineSeparator, QLatin1Char('\n'));
}

RichText RichText::fromPlain(const QString& text) {
  RichText result;
  result.characters = text;
  result.characters.replace(QLatin1String("\r\n"), QLatin1String("\n"));
  partLines(result.characters);
  return result;
}

RichText RichText::fromHtml(const QString& html) {
  const QString lines = html.contains(u'\r') ? QString(html).replace(QLatin1String("\r\n"), QLatin1String("\n")) : html;
  RichText result = HtmlReader(lines).read();
  partLines(result.characters);
  return result;
}

}  // namespace velmora
