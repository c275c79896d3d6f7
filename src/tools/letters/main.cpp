/// Draws the sheet of letters that the app starts with: LETTERS.png and LETTERS.txt.

#include <cstdio>
#include <exception>
#include <string>

#include "engine/text/LetterSheet.h"

using namespace Engine;

/// The characters that English texts, names and phonetic writing need.
static std::u32string CommonCharacters() {
  std::u32string common = U"ɑæɐɒəɜɛɪɔʊʌθðŋʃʒɡʤʧʔˈˌː‐\u2011–—‘’“”…•€←→−";
  for (char32_t code = '!'; code <= '~'; ++code) common += code;
  for (char32_t code = 0xA1; code <= 0xFF; ++code) common += code;
  return common;
}

int main(int count, char** arguments) {
  if (count != 3) return std::fprintf(stderr, "Usage: %s FONT-FOLDER LETTERS\n", arguments[0]), 2;
  try {
    Bitmap sheet{LetterSheet::width, LetterSheet::height, 1, {}};
    sheet.bytes.resize(size_t(sheet.width) * sheet.height);
    LetterSheet letters(arguments[1], [&](int x, int y, const Bitmap& letter) {
      for (int row = 0; row < letter.height; ++row) {
        std::copy_n(&letter.bytes[row * letter.width], letter.width,
                    &sheet.bytes[(y + row) * sheet.width + x]);
      }
    });
    for (const bool isBold : {false, true}) {
      for (const char32_t code : CommonCharacters()) letters.Add(isBold, code);
    }
    const std::string target = arguments[2];
    PNG::Write(sheet, target + ".png");
    letters.WriteIndex(target + ".txt");
  } catch (const std::exception& error) {
    return std::fprintf(stderr, "Letters: %s\n", error.what()), 1;
  }
}
