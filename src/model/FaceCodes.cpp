#include "model/FaceCodes.h"

namespace velmora {
namespace {

const Config::Face* faceOf(QStringView code) {
  for (const Config::Face& face : Config::faceDict)
    if (code == QLatin1StringView(face.code)) return &face;
  return nullptr;
}

// Whether the character can be part of a web address.
bool mayStandInAddress(QChar character) {
  return character > u' ' && character < u'\x7F' && !QStringView(u"\"<>\\^`{|}").contains(character);
}

// Whether the word before a "/" begins a web address, such as "http:" or "example.com:8080".
bool beginsAddress(QStringView word) {
  if (word.endsWith(u"http:", Qt::CaseInsensitive) || word.endsWith(u"https:", Qt::CaseInsensitive)) return true;
  const auto isDigit = [](QChar sign) { return sign.isDigit(); };
  if (const qsizetype port = word.lastIndexOf(u':'); port > 0 && std::ranges::all_of(word.mid(port + 1), isDigit))
    word.truncate(port);
  // Drop what may stand right before the host's name, such as a bracket or "App:".
  const auto isOfHost = [](QChar sign) { return sign.isLetterOrNumber() || sign == u'.' || sign == u'-'; };
  word = word.last(std::find_if_not(word.rbegin(), word.rend(), isOfHost) - word.rbegin());
  const qsizetype dot = word.lastIndexOf(u'.');
  if (dot <= 0 || !word[dot - 1].isLetterOrNumber()) return false;
  if (word.startsWith(u"www.", Qt::CaseInsensitive)) return true;
  constexpr const char* DOMAINS[] = {"com", "cn", "net", "org", "gov", "edu", "info", "top", "vip", "xyz", "cc"};
  return std::ranges::any_of(DOMAINS, [end = word.mid(dot + 1)](const char* domain) {
    return end.compare(QLatin1StringView(domain), Qt::CaseInsensitive) == 0;
  });
}

}  // namespace

std::vector<FaceCodes::Place> FaceCodes::in(QStringView text) {
  std::vector<Place> places;
  // Index at which the word before the next "/" begins. After a word such as "example.com", the "/" belongs to a web
  // address, and does not begin an emoticon code such as "/hh".
  qsizetype word = 0;
  bool isInAddress = false;
  for (qsizetype i = text.indexOf(u'/') < 0 ? text.size() : 0; i < text.size(); ++i) {
    if (!mayStandInAddress(text[i])) {
      isInAddress = false;
      word = i + 1;
    }
    if (text[i] != u'/' || isInAddress) continue;
    isInAddress = beginsAddress(text.mid(word, i - word));
    if (isInAddress) continue;
    if (const Config::Face* const face = faceOf(text.mid(i, LENGTH))) {
      places.push_back({int(i), face});
      i += LENGTH - 1;
    }
    word = i + 1;
  }
  return places;
}

bool FaceCodes::wouldJoinLink(QStringView text) {
  const std::vector<Place> places = in(text.toString() + QLatin1StringView(Config::faceDict[0].code));
  return places.empty() || places.back().at != text.size();
}

}  // namespace velmora
