/*
 * Turns HTML and plain text into RichText and checks the characters, runs and links that come out.
 * One test compares a table of inputs with expected strings, which described() builds by writing
 * the looks of a run in front of its characters. The other two feed in random and very long input
 * without an expected result, so expectSound() checks just the rules that hold for any result.
 */
#include <gtest/gtest.h>

#include <QRandomGenerator>
#include <QStringList>

#include "text/RichText.h"

namespace velmora {

// Returns the text with its runs marked: "a[b u](c)" is an "a" and a bold, underlined "c".
static QString described(const RichText& text) {
  QString result;
  // `at` is the end of the run before, so that text between two runs is copied without marks. This
  // needs runs in rising order without overlaps, which expectSound() checks.
  int at = 0;
  for (const TextRun& run : text.runs) {
    QStringList looks;
    if (run.color) looks << QString::number(*run.color, 16);
    if (run.sizePx > 0) looks << QString::number(run.sizePx);
    if (!run.face.isEmpty()) looks << run.face;
    if (run.bold) looks << "b";
    if (run.italic) looks << "i";
    if (run.underline) looks << "u";
    if (run.link >= 0) looks << "->" + text.links[size_t(run.link)];
    result += text.characters.mid(at, run.start - at) + "[" + looks.join(' ') + "](" +
              text.characters.mid(run.start, run.length) + ")";
    at = run.start + run.length;
  }
  result += text.characters.mid(at);
  return result.replace(QChar::LineSeparator, '|');
}

TEST(RichText, readsTheSafeTagsAndShowsTheRestAsItStands) {
  // When an inner font ends, the size goes back from 12 to the outer 20. The overlapping tags in
  // `<B>a<i>b</B>c</i>d` give three runs. Paragraphs are parted by one break, with none after the
  // last. A size of 1e300 becomes 256, while "nan", sizes with a sign and the colour "red" change
  // nothing.
  const std::pair<QString, QString> cases[] = {
      {"", ""},
      {"价格 <font color='#0FB3EA'>3500</font>元", "价格 [ff0fb3ea](3500)元"},
      {"<font  color=\"#7bc7eb\" size=20 >a<font size='12'>b</font>c</font>",
       "[ff7bc7eb 20](a)[ff7bc7eb 12](b)[ff7bc7eb 20](c)"},
      {"<p>打<a href='event:2,138'><b><u>138</u></b></a>吧</p>", "打[b u ->event:2,138](138)吧"},
      {"<a href='x?a=1&amp;b=2'>x</a><a>y</a>", "[->x?a=1&b=2](x)y"},
      {"<B>a<i>b</B>c</i>d", "[b](a)[b i](b)[i](c)d"},
      {"a<br>b<br/>c<BR />d\ne\r\nf", "a|b|c|d|e|f"},
      {"<p>a</p><p>b</p><textformat leading='2'><span>c</span></textformat>", "a|b|c"},
      {"a&lt;b&gt; &amp;amp; &#20013;&#x1F600; &apos;&quot;", "a<b> &amp; 中😀 '\""},
      // Markup that is not understood is shown as text.
      {"1<2 && 3>2 <3 &nix; &#0; &#xD800; &#99999999999; &", "1<2 && 3>2 <3 &nix; &#0; &#xD800; &#99999999999; &"},
      {"<img src='http://x/y.png'><script>x</script>", "<img src='http://x/y.png'><script>x</script>"},
      {"a</b> <b <b>c</b>", "a</b> <b [b](c)"},
      {"<font color='red' size='-3'>a</font><font size='+2'>b</font>", "ab"},
      {"<font color='#12", "<font color='#12"},
      {"<font size='1e300'>a</font><font size='nan'>b</font>", "[256](a)b"},
      {"<b>", ""},
  };
  for (const auto& [html, expected] : cases)
    EXPECT_EQ(described(RichText::fromHtml(html)), expected) << html.toStdString();
  // Plain text keeps its tags and entities as characters. Just the line break is converted, and
  // "\r\n" counts as one.
  EXPECT_EQ(described(RichText::fromPlain("<b>a&amp;\r\nb")), "<b>a&amp;|b");
}

static void expectSound(const RichText& text, const QString& html) {
  int end = 0;
  for (const TextRun& run : text.runs) {
    ASSERT_GE(run.start, end) << html.toStdString();
    ASSERT_GT(run.length, 0) << html.toStdString();
    // A negative index means that the run has no link, so there is no lower bound to check.
    ASSERT_LT(run.link, int(text.links.size())) << html.toStdString();
    end = run.start + run.length;
  }
  ASSERT_LE(end, text.characters.size()) << html.toStdString();
}

TEST(RichText, keepsItsWordWithAnyInput) {
  const QStringList parts = {"<",       ">",     "</",   "/>",        "<b>",  "</b>",    "<font color='#0FB3EA'",
                             "size=20", "'",     "\"",   "<a href='", "</a>", "</font>", "<p>",
                             "</p>",    "<br/>", "&lt;", "&#x4e2d;",  "&",    ";",       "中文",
                             " ",       "=",     "<u>",  "</i>",      "😀",    "\n",      "face="};
  QRandomGenerator random(7);
  for (int round = 0; round < 200'000; ++round) {
    QString html;
    for (int i = int(random.bounded(12)); i >= 0; --i) html += parts[random.bounded(int(parts.size()))];
    // The loop above adds at least one part, so the size is not zero here. Removing one UTF-16
    // unit can damage a tag or leave half an emoji.
    if (round % 2) html.remove(random.bounded(int(html.size())), 1);
    expectSound(RichText::fromHtml(html), html);
    // A failed ASSERT in expectSound() leaves just that function, so this loop has to stop by
    // itself.
    if (HasFatalFailure()) return;
  }
}

TEST(RichText, bearsAMillionHostileCharacters) {
  // The part "<b>x", for example, opens 250,000 bold tags and closes none. A failure prints the
  // part instead of the million characters.
  for (const QString part :
       {"<", "<a b='<a b=\"", "<font ", "<b>x", "&", "<a href='x'>", "<a b=\"c\" ", "&#x", "</p><p>"})
    expectSound(RichText::fromHtml(QString(part).repeated(1'000'000 / part.size())), part);
}

}  // namespace velmora
