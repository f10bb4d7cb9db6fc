// Writes the GB2312 character set as rows "{code point, GB2312 code}," by ascending code point.
#include <iconv.h>

#include <cstdio>
#include <map>

namespace {

// Returns the UTF-16 code of the character; 0 if the two bytes are no character of the set.
unsigned decode(iconv_t converter, unsigned code) {
  char bytes[] = {char(code >> 8), char(code & 0xff)};
  unsigned char unit[4] = {};
  char *in = bytes, *out = reinterpret_cast<char*>(unit);
  size_t inLeft = sizeof bytes, outLeft = sizeof unit;
  iconv(converter, nullptr, nullptr, nullptr, nullptr);
  if (iconv(converter, &in, &inLeft, &out, &outLeft) == size_t(-1) || outLeft != 2) return 0;
  return unsigned(unit[0] << 8 | unit[1]);
}

}  // namespace

int main(int count, char** arguments) {
  // Take the valid codes from GB2312, but their characters from code page 936, which all software uses.
  const iconv_t strict = iconv_open("UTF-16BE", "GB2312");
  const iconv_t page936 = iconv_open("UTF-16BE", "GBK");
  std::FILE* const file = count == 2 ? std::fopen(arguments[1], "w") : nullptr;
  if (strict == iconv_t(-1) || page936 == iconv_t(-1) || !file) return 1;

  std::map<unsigned, unsigned> codes;
  for (unsigned row = 0xA1; row <= 0xF7; ++row)
    for (unsigned cell = 0xA1; cell <= 0xFE; ++cell)
      if (const unsigned code = row << 8 | cell; decode(strict, code)) codes[decode(page936, code)] = code;
  for (const auto& [character, code] : codes) std::fprintf(file, "{0x%04X, 0x%04X},\n", character, code);
  return std::fclose(file) == 0 && codes.size() == 7445 ? 0 : 1;
}
