#include "engine/text/Shaping.h"

#include <harfbuzz/hb.h>

#include <memory>

#include "engine/device/Content.h"

namespace Engine {

namespace {

template <auto destroy>
struct Destroy {
  void operator()(auto* object) const { destroy(object); }
};
using Blob = std::unique_ptr<hb_blob_t, Destroy<hb_blob_destroy>>;
using Face = std::unique_ptr<hb_face_t, Destroy<hb_face_destroy>>;
using Font = std::unique_ptr<hb_font_t, Destroy<hb_font_destroy>>;
using Buffer = std::unique_ptr<hb_buffer_t, Destroy<hb_buffer_destroy>>;

Font Open(const char* name) {
  const Blob file(hb_blob_create_from_file(ContentFile(name).c_str()));
  const Face face(hb_face_create(file.get(), 0));
  return Font(hb_font_create(face.get()));
}

hb_font_t* FontFor(bool isBold) {
  static const Font regular = Open("fonts/Andika-Regular.ttf"), bold = Open("fonts/Andika-Bold.ttf");
  return (isBold ? bold : regular).get();
}

}  // namespace

std::vector<Glyph> Shape(std::u32string_view text, bool isBold) {
  static const Buffer buffer(hb_buffer_create());
  hb_buffer_clear_contents(buffer.get());
  hb_buffer_set_direction(buffer.get(), HB_DIRECTION_LTR);
  hb_buffer_set_script(buffer.get(), HB_SCRIPT_LATIN);
  hb_buffer_add_utf32(buffer.get(), reinterpret_cast<const uint32_t*>(text.data()), int(text.size()), 0,
                      int(text.size()));
  hb_font_t* font = FontFor(isBold);
  constexpr hb_feature_t oneLetterEach = {HB_TAG('l', 'i', 'g', 'a'), 0, 0, ~0u};
  hb_shape(font, buffer.get(), &oneLetterEach, 1);

  unsigned count = 0;
  const hb_glyph_info_t* glyphs = hb_buffer_get_glyph_infos(buffer.get(), &count);
  const hb_glyph_position_t* places = hb_buffer_get_glyph_positions(buffer.get(), nullptr);
  const float fontSize = float(hb_face_get_upem(hb_font_get_face(font)));
  std::vector<Glyph> shaped(count);
  for (unsigned i = 0; i < count; ++i) {
    shaped[i] = {glyphs[i].codepoint, glyphs[i].cluster,
                 Vec2{float(places[i].x_offset), float(places[i].y_offset)} / fontSize,
                 places[i].x_advance / fontSize};
  }
  return shaped;
}

}  // namespace Engine
