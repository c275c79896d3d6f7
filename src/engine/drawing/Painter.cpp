#include "engine/drawing/Painter.h"

#include <epoxy/gl.h>

#include "engine/core/Error.h"
#include "engine/drawing/DrawList.h"
#include "engine/drawing/PNG.h"
#include "engine/drawing/View.h"

namespace Engine {

Painter::Painter(bool hasWindow) : _list(std::make_unique<DrawList>()) {
  isThere = true;
  if (hasWindow) return;
  glGenFramebuffers(1, &_frame);
  glGenRenderbuffers(1, &_pixels);
  glGenRenderbuffers(1, &_cutouts);
}

Painter::~Painter() {
  isThere = false;
  glDeleteFramebuffers(1, &_frame);
  glDeleteRenderbuffers(1, &_pixels);
  glDeleteRenderbuffers(1, &_cutouts);
}

void Painter::Resize(int width, int height) {
  _width = width;
  _height = height;
  Forget();
  if (!_frame) return;
  glBindFramebuffer(GL_FRAMEBUFFER, _frame);
  auto attach = [&](unsigned buffer, unsigned format, unsigned use) {
    glBindRenderbuffer(GL_RENDERBUFFER, buffer);
    glRenderbufferStorage(GL_RENDERBUFFER, format, width, height);
    glFramebufferRenderbuffer(GL_FRAMEBUFFER, use, GL_RENDERBUFFER, buffer);
  };
  attach(_pixels, GL_RGBA8, GL_COLOR_ATTACHMENT0);
  attach(_cutouts, GL_DEPTH24_STENCIL8, GL_DEPTH_STENCIL_ATTACHMENT);
  if (glCheckFramebufferStatus(GL_FRAMEBUFFER) != GL_FRAMEBUFFER_COMPLETE) {
    throw InvalidOperationError("The frame cannot be drawn to");
  }
}

void Painter::Begin(const View& view) {
  const Vec2 size = view.size(), centre = view.centre;
  _list->Begin({2 / size.x, 0, 0, 0, 0, 2 / size.y, 0, 0, 0, 0, 0, 0, -2 * centre.x / size.x,
                -2 * centre.y / size.y, 0, 1});
}

bool Painter::End() {
  glBindFramebuffer(GL_FRAMEBUFFER, _frame);
  glViewport(0, 0, _width, _height);
  return _list->Submit();
}

void Painter::Forget() { _list->Forget(); }

static uint32_t Packed(Color color) {
  auto byte = [](float part) { return uint32_t(Clamp01(part) * 255 + .5f); };
  return byte(color.r) | byte(color.g) << 8 | byte(color.b) << 16 | byte(color.a) << 24;
}

void Painter::DrawQuad(Ink ink, unsigned texture, Rect area, Rect local, Color top, Color bottom,
                       Vertex shared, float lean) {
  const Color ends[] = {bottom.Alpha(alpha), top.Alpha(alpha)};
  if (ends[0].a <= 0 && ends[1].a <= 0 && !shared.border) return;
  shared.grey = grey;
  Quad quad;
  size_t i = 0;
  for (const Vec2 at : {Vec2{0, 0}, {1, 0}, {1, 1}, {0, 1}}) {
    Vertex& vertex = quad[i++] = shared;
    vertex.position = place * Vec3(area.At(at) + Vec2{lean * at.y, 0});
    vertex.local = local.At(at);
    vertex.color = Packed(ends[at.y > 0]);
  }
  _list->Add({ink, grey > 0, staysInCutouts, texture, _openMasks.empty() ? -1 : _openMasks.back()}, quad);
}

void Painter::DrawRounded(Rect area, Color top, Color bottom, float radius, float softness, Color border,
                          float borderWidth) {
  if (radius == 0 && softness == 0 && borderWidth == 0) {
    return DrawQuad(Ink::Fill, 0, area, {}, top, bottom, {});
  }
  const Vec2 half = area.Size() * .5f;
  const Rect drawn = area.Grown(softness + std::min(half.x, half.y) * .02f);
  const Vertex shared{.border = Packed(border.Alpha(alpha)),
                      .halfWidth = half.x,
                      .halfHeight = half.y,
                      .radius = std::min({radius, half.x, half.y}),
                      .borderWidth = borderWidth,
                      .softness = softness};
  DrawQuad(Ink::Shape, 0, drawn, drawn.Moved(area.Centre() * -1), top, bottom, shared);
}

void Painter::Draw(const Surface& look, Rect area, Color tint, float unit) {
  const float radius = look.radius * unit;
  if (look.shadow.a > 0) {
    const Color shadow = look.shadow.Alpha(tint.a);
    DrawRounded(area.Moved({0, -look.shadowDrop * unit}), shadow, shadow, radius, look.shadowBlur * unit);
  }
  Rect face = area;
  if (look.lipHeight > 0) {
    DrawRounded(area, look.lip * tint, look.lip * tint, radius, 0);
    face.min.y += look.lipHeight * unit;
  }
  DrawRounded(face, look.top * tint, (look.bottom.a > 0 ? look.bottom : look.top) * tint, radius, 0,
              look.border * tint, look.borderWidth * unit);
}

void Painter::Draw(const Texture& picture, Rect area, Rect source, Color tint) {
  DrawQuad(Ink::Picture, picture.handle, area, source, tint, tint, {});
}

void Painter::DrawLetter(const Texture& sheet, Rect area, Rect source, Color color, float bold, float lean) {
  DrawQuad(Ink::Letter, sheet.handle, area, source, color, color, {.softness = bold}, lean);
}

void Painter::DrawLine(Vec2 from, Vec2 to, float width, Color color) {
  const Matrix before = place;
  const Vec2 along = to - from, direction = along == Vec2() ? Vec2{1, 0} : Normalized(along);
  place = place * Matrix{direction, {-direction.y, direction.x}, {0, 0, 1}, from};
  const Rect area = Rect{{0, 0}, {Length(along), 0}}.Grown(width / 2);
  DrawRounded(area, color, color, width / 2, 0);
  place = before;
}

void Painter::BeginMask(Rect area, float radius) {
  MaskPair masks;
  const Matrix toMask = place.Inverse();
  const Vec2 origin = toMask.origin.xy() - area.Centre(), half = area.Size() * .5f;
  masks.places = {toMask.x.x, toMask.x.y, toMask.y.x, toMask.y.y, origin.x, origin.y};
  masks.shapes = {half.x, half.y, std::min({radius, half.x, half.y}), 1e9f, 1e9f};
  if (!_openMasks.empty()) {
    const MaskPair& outer = _list->masks(_openMasks.back());
    std::copy_n(outer.places.begin(), 6, masks.places.begin() + 6);
    std::copy_n(outer.shapes.begin(), 3, masks.shapes.begin() + 3);
  }
  _openMasks.push_back(_list->AddMasks(masks));
}

void Painter::EndMask() { _openMasks.pop_back(); }

void Painter::Cut(const Texture& picture, Rect area, Rect source) {
  DrawQuad(Ink::Cutout, picture.handle, area, source, white, white, {});
}

/// The smaller versions for pictures drawn small; software drivers take far longer over them.
static void UploadSmaller(const Bitmap& whole, int level = 1) {
  if (whole.width == 1 && whole.height == 1) return;
  const Bitmap half = whole.Halved();
  glTexImage2D(GL_TEXTURE_2D, level, GL_RGBA8, half.width, half.height, 0, GL_RGBA, GL_UNSIGNED_BYTE,
               half.bytes.data());
  UploadSmaller(half, level + 1);
}

Texture Painter::Upload(const Bitmap& pixels) {
  const bool isGrey = pixels.channels == 1;
  Texture texture{0, pixels.width, pixels.height};
  glGenTextures(1, &texture.handle);
  glBindTexture(GL_TEXTURE_2D, texture.handle);
  glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
  glTexImage2D(GL_TEXTURE_2D, 0, isGrey ? GL_R8 : GL_RGBA8, pixels.width, pixels.height, 0,
               isGrey ? GL_RED : GL_RGBA, GL_UNSIGNED_BYTE, pixels.bytes.data());
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, isGrey ? GL_LINEAR : GL_LINEAR_MIPMAP_NEAREST);
  if (!isGrey) UploadSmaller(pixels);
  return texture;
}

void Painter::Free(const Texture& texture) {
  if (isThere) glDeleteTextures(1, &texture.handle);
}

void Painter::Replace(const Texture& texture, int x, int y, const Bitmap& pixels) {
  glBindTexture(GL_TEXTURE_2D, texture.handle);
  glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
  glTexSubImage2D(GL_TEXTURE_2D, 0, x, y, pixels.width, pixels.height,
                  pixels.channels == 1 ? GL_RED : GL_RGBA, GL_UNSIGNED_BYTE, pixels.bytes.data());
}

void Painter::SavePicture(const std::string& path) {
  Bitmap pixels{_width, _height, 4, std::vector<uint8_t>(size_t(_width) * _height * 4)};
  glBindFramebuffer(GL_FRAMEBUFFER, _frame);
  glReadPixels(0, 0, _width, _height, GL_RGBA, GL_UNSIGNED_BYTE, pixels.bytes.data());
  const auto rows = pixels.bytes.begin();
  const int row = _width * 4;
  for (int y = 0; y < _height / 2; ++y) {
    std::swap_ranges(rows + y * row, rows + (y + 1) * row, rows + (_height - 1 - y) * row);
  }
  PNG::Write(pixels, path);
}

}  // namespace Engine
