#include "engine/ui/Theme.h"

namespace Engine::Theme {

constexpr Color cream = 0xFFF8EC_rgb, darkCoral = 0xB43D19_rgb, sand = 0xE6D7C3_rgb, paleSand = 0xEFE3D3_rgb,
                shade = 0x2B1F3A_rgb, deepSea = 0x1D7A84_rgb;
constexpr float pill = 999;

constexpr Color ink = 0x43304F_rgb, softInk = 0x7C6B86_rgb, paper = cream, line = sand, coral = 0xE0552B_rgb,
                sun = 0xFFC93C_rgb, leaf = 0x3E9B55_rgb, sea = 0x2C9CA6_rgb, wrong = 0xC23B3B_rgb,
                shadow = shade.Alpha(.28f);

constexpr TextStyle display = {.size = 132, .bold = true, .color = ink, .lineHeight = 1.15f};
constexpr TextStyle title = {.size = 68, .bold = true, .color = ink, .lineHeight = 1.2f};
constexpr TextStyle heading = {.size = 48, .bold = true, .color = ink};
constexpr TextStyle body = {.size = 38, .color = ink, .lineHeight = 1.35f};
constexpr TextStyle placeholder = {.size = 38, .color = 0xB0A3AC_rgb, .lineHeight = 1.35f};
constexpr TextStyle caption = {.size = 30, .color = softInk};
constexpr TextStyle fault = {.size = 30, .bold = true, .color = wrong};
constexpr TextStyle sign = {.size = 64, .bold = true, .color = white, .outline = shade};
constexpr TextStyle logo = {.size = 176,
                            .bold = true,
                            .color = coral,
                            .outline = white,
                            .shadow = shade.Alpha(.5f),
                            .lineHeight = 1.1f};

constexpr Surface card = {.top = white,
                          .bottom = cream,
                          .radius = 56,
                          .shadow = shade.Alpha(.22f),
                          .shadowBlur = 48,
                          .shadowDrop = 20,
                          .padding = {64, 52}};
constexpr Surface plate = {.top = white,
                           .bottom = cream,
                           .radius = pill,
                           .shadow = shade.Alpha(.2f),
                           .shadowBlur = 20,
                           .shadowDrop = 8,
                           .padding = {44, 14}};
constexpr Surface tint = {.top = shade.Alpha(.55f)};
constexpr Surface field = {
    .top = white, .radius = 30, .border = 0xAE9A82_rgb, .borderWidth = 3, .padding = {26, 20}};
constexpr Surface fieldInUse = {
    .top = white, .radius = 30, .border = sea, .borderWidth = 6, .padding = {26, 20}};
constexpr Surface fieldWrong = {
    .top = 0xFFF3F0_rgb, .radius = 30, .border = wrong, .borderWidth = 5, .padding = {26, 20}};
constexpr Surface caret = {.top = sea, .radius = 2};
constexpr Surface tickBox = {.top = white, .radius = 18, .border = 0xAE9A82_rgb, .borderWidth = 3};
constexpr Surface ticked = {.top = leaf, .radius = 18};
constexpr Surface spoken = {.top = 0xFFE08A_rgb, .radius = 18};
constexpr Surface brass = {.top = 0xFFE39A_rgb,
                           .bottom = 0xE39B35_rgb,
                           .radius = pill,
                           .border = 0xC07A22_rgb,
                           .borderWidth = 4,
                           .shadow = shadow,
                           .shadowBlur = 30,
                           .shadowDrop = 14};
constexpr Surface glass = {
    .top = white, .bottom = 0x8FD3EE_rgb, .radius = pill, .border = 0xB86F1E_rgb, .borderWidth = 5};
constexpr Surface track = {.top = sand, .radius = pill};
constexpr Surface bar = {.top = 0x5FBE73_rgb, .bottom = leaf, .radius = pill};

constexpr Surface thumb = {.top = 0xAE9A82_rgb, .radius = pill};
constexpr Surface list = {.top = white,
                          .radius = 36,
                          .border = sand,
                          .borderWidth = 3,
                          .shadow = shade.Alpha(.28f),
                          .shadowBlur = 40,
                          .shadowDrop = 14,
                          .padding = {14, 14}};

constexpr float tightGap = 12, gap = 28, wideGap = 56, margin = 44, touch = 132;

constexpr Surface Raised(Color top, Color bottom, Color lip, float radius, float padding) {
  return {.top = top,
          .bottom = bottom,
          .radius = radius,
          .lip = lip,
          .lipHeight = 12,
          .shadow = shade.Alpha(.18f),
          .shadowBlur = 18,
          .shadowDrop = 8,
          .padding = {padding, 0}};
}

constexpr Surface Light(float radius, float padding) { return Raised(white, cream, sand, radius, padding); }

constexpr ButtonStyle Pressable(const Surface& face, const TextStyle& text, float height = touch) {
  return {.face = face,
          .disabled = {.top = paleSand.Alpha(face.top.a), .radius = face.radius, .padding = face.padding},
          .chosen = Raised(0x3FB4BE_rgb, sea, deepSea, face.radius, face.padding.x),
          .text = text,
          .disabledInk = 0xAE9FA8_rgb,
          .chosenInk = white,
          .height = height};
}

constexpr TextStyle Bold(float size, Color color = ink) {
  return {.size = size, .bold = true, .color = color};
}

constexpr ButtonStyle primary = Pressable(Raised(0xEB6A40_rgb, coral, darkCoral, 44, 64), Bold(46, white));
constexpr ButtonStyle secondary = Pressable(Light(44, 56), Bold(42));
constexpr ButtonStyle tab = Pressable(Light(44, 44), Bold(42));
constexpr ButtonStyle tile = Pressable(Light(56, 0), Bold(44), 400);
constexpr ButtonStyle round = {.face = Light(pill, 0),
                               .disabled = {.top = white.Alpha(.55f), .radius = pill},
                               .text = Bold(42),
                               .disabledInk = ink.Alpha(.35f),
                               .height = touch};
constexpr ButtonStyle quiet = Pressable({.padding = {24, 0}}, Bold(32, deepSea), 72);
constexpr ButtonStyle choice = Pressable({}, {.size = 36, .color = ink}, 72);
constexpr ButtonStyle option = {.face = {.radius = 24, .padding = {20, 0}},
                                .chosen = {.top = 0xDDF0F1_rgb, .radius = 24, .padding = {20, 0}},
                                .text = {.size = 38, .color = ink},
                                .chosenInk = deepSea,
                                .height = 84};

constexpr Motion press = {.1f, EaseType::EaseOutCubic}, appear = {.35f, EaseType::EaseOutBack},
                 leave = {.2f, EaseType::EaseInCubic}, pop = {.45f, EaseType::EaseSpring};

}  // namespace Engine::Theme
