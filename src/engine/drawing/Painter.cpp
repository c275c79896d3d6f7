#include "engine/drawing/Painter.h"

#include <epoxy/gl.h>

#include <cstddef>

#include "engine/core/Error.h"

namespace Engine {

static constexpr char vertexSource[] = R"(#version 300 es
layout(location=0) in vec3 position;
layout(location=1) in vec2 local;
layout(location=2) in vec4 color;
layout(location=3) in vec4 border;
layout(location=4) in vec4 shape;
layout(location=5) in vec3 mode;
uniform vec2 view;
out vec2 vLocal; out vec4 vColor; out vec4 vBorder; out vec4 vShape; out vec3 vMode;
out vec2 vWorld;
void main() {
  vWorld = position.xy;
  vLocal = local; vColor = color; vBorder = border; vShape = shape; vMode = mode;
  gl_Position = vec4(position.xy * 2.0 / view, 0.0, 1.0);
})";

static constexpr char fragmentSource[] = R"(#version 300 es
precision highp float;
in vec2 vLocal; in vec4 vColor; in vec4 vBorder; in vec4 vShape; in vec3 vMode;
in vec2 vWorld;
uniform sampler2D picture;
uniform mat3x2 maskPlace;
uniform vec3 maskShape;
out vec4 result;

float Outside(vec2 point, vec2 halfSize, float radius) {
  vec2 corner = abs(point) - halfSize + radius;
  return length(max(corner, 0.0)) + min(max(corner.x, corner.y), 0.0) - radius;
}

float Inside(float outside) {
  return clamp(0.5 - outside / max(length(vec2(dFdx(outside), dFdy(outside))), 1e-5), 0.0, 1.0);
}

vec4 Premultiplied(vec4 color) { return vec4(color.rgb * color.a, color.a); }

void main() {
  if (vMode.x == 0.0) {
    float outside = Outside(vLocal, vShape.xy, vShape.z);
    float inside = vMode.y > 0.0 ? smoothstep(vMode.y, -vMode.y, outside) : Inside(outside);
    float rim = vShape.w > 0.0 ? Inside(-outside - vShape.w) : 0.0;
    result = mix(Premultiplied(vColor), Premultiplied(vBorder), rim * vBorder.a) * inside;
  } else if (vMode.x == 1.0) {
    result = texture(picture, vLocal) * Premultiplied(vColor);
  } else {
    result = Premultiplied(vColor) * Inside(0.5 - vMode.y - texture(picture, vLocal).r);
  }
  if (maskShape.x > 0.0)
    result *= Inside(Outside(maskPlace * vec3(vWorld, 1.0), maskShape.xy, maskShape.z));
  float grain = fract(52.98 * fract(dot(gl_FragCoord.xy, vec2(0.0671, 0.00584)))) - 0.5;
  result.rgb += grain / 255.0 * result.a;  // keeps wide gradients free of bands
  float light = dot(result.rgb, vec3(0.3, 0.55, 0.15));
  result.rgb = mix(result.rgb, vec3(light), vMode.z);
})";

static unsigned Compile(unsigned kind, const char* source) {
  unsigned shader = glCreateShader(kind);
  glShaderSource(shader, 1, &source, nullptr);
  glCompileShader(shader);
  int good = 0;
  glGetShaderiv(shader, GL_COMPILE_STATUS, &good);
  if (good) return shader;
  char log[2000];
  glGetShaderInfoLog(shader, sizeof log, nullptr, log);
  throw InvalidOperationError(log);
}

Painter::Painter(bool hasWindow) {
  _program = glCreateProgram();
  glAttachShader(_program, Compile(GL_VERTEX_SHADER, vertexSource));
  glAttachShader(_program, Compile(GL_FRAGMENT_SHADER, fragmentSource));
  glLinkProgram(_program);

  glGenVertexArrays(1, &_vertexArray);
  glBindVertexArray(_vertexArray);
  glGenBuffers(1, &_buffer);
  glBindBuffer(GL_ARRAY_BUFFER, _buffer);
  auto field = [](unsigned index, int count, size_t offset) {
    glEnableVertexAttribArray(index);
    glVertexAttribPointer(index, count, GL_FLOAT, false, sizeof(Vertex),
                          reinterpret_cast<const void*>(offset));
  };
  field(0, 3, offsetof(Vertex, position));
  field(1, 2, offsetof(Vertex, local));
  field(2, 4, offsetof(Vertex, color));
  field(3, 4, offsetof(Vertex, border));
  field(4, 4, offsetof(Vertex, halfWidth));
  field(5, 3, offsetof(Vertex, kind));

  if (hasWindow) return;
  glGenFramebuffers(1, &_frame);
  glGenRenderbuffers(1, &_pixels);
}

void Painter::Resize(int width, int height) {
  _width = width;
  _height = height;
  if (!_frame) return;
  glBindFramebuffer(GL_FRAMEBUFFER, _frame);
  glBindRenderbuffer(GL_RENDERBUFFER, _pixels);
  glRenderbufferStorage(GL_RENDERBUFFER, GL_RGBA8, width, height);
  glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_RENDERBUFFER, _pixels);
  if (glCheckFramebufferStatus(GL_FRAMEBUFFER) != GL_FRAMEBUFFER_COMPLETE) {
    throw InvalidOperationError("The frame cannot be drawn to");
  }
}

Painter::~Painter() { glDeleteProgram(_program); }

void Painter::Begin(Vec2 viewSize) {
  _viewSize = viewSize;
  glBindFramebuffer(GL_FRAMEBUFFER, _frame);
  glViewport(0, 0, _width, _height);
  glClearColor(0, 0, 0, 1);
  glClear(GL_COLOR_BUFFER_BIT);
  glEnable(GL_BLEND);
  glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
  glUseProgram(_program);
  glUniform2f(glGetUniformLocation(_program, "view"), viewSize.x, viewSize.y);
  EndMask();
}

void Painter::End() { Flush(); }

void Painter::Flush() {
  if (_vertices.empty()) return;
  glBindVertexArray(_vertexArray);
  glBindBuffer(GL_ARRAY_BUFFER, _buffer);
  glBufferData(GL_ARRAY_BUFFER, _vertices.size() * sizeof(Vertex), _vertices.data(), GL_STREAM_DRAW);
  glBindTexture(GL_TEXTURE_2D, _texture);
  glDrawArrays(GL_TRIANGLES, 0, _vertices.size());
  _vertices.clear();
}

void Painter::Use(const Texture& texture) {
  if (_texture != texture.handle) Flush();
  _texture = texture.handle;
}

void Painter::DrawQuad(Rect area, Rect local, Color top, Color bottom, Vertex shared, float lean) {
  auto corner = [&](Vec2 at) {
    Vertex vertex = shared;
    const Vec2 point = area.At(at) + Vec2{lean * at.y, 0};
    vertex.position = place * Vec3{point.x, point.y, 0};
    vertex.local = local.At(at);
    vertex.color = (at.y > 0 ? top : bottom).Alpha(alpha);
    vertex.border = shared.border.Alpha(alpha);
    vertex.grey = grey;
    _vertices.push_back(vertex);
  };
  for (Vec2 at : {Vec2{0, 0}, {1, 0}, {1, 1}, {0, 0}, {1, 1}, {0, 1}}) corner(at);
}

void Painter::DrawRounded(Rect area, Color top, Color bottom, float radius, float softness, Color border,
                          float borderWidth) {
  Vec2 half = area.Size() * .5f;
  Rect drawn = area.Grown(softness + std::min(half.x, half.y) * .02f);
  Vertex shared{.border = border,
                .halfWidth = half.x,
                .halfHeight = half.y,
                .radius = std::min({radius, half.x, half.y}),
                .borderWidth = borderWidth,
                .kind = 0,
                .softness = softness};
  DrawQuad(drawn, drawn.Moved(area.Centre() * -1), top, bottom, shared);
}

void Painter::Draw(const Surface& look, Rect area) {
  if (look.shadow.a > 0)
    DrawRounded(area.Moved({0, -look.shadowDrop}), look.shadow, look.shadow, look.radius, look.shadowBlur);
  Rect face = area;
  if (look.lipHeight > 0) {
    DrawRounded(area, look.lip, look.lip, look.radius, 0);
    face.min.y += look.lipHeight;
  }
  DrawRounded(face, look.top, look.bottom.a > 0 ? look.bottom : look.top, look.radius, 0, look.border,
              look.borderWidth);
}

void Painter::Draw(const Texture& picture, Rect area, Rect source, Color tint) {
  Use(picture);
  DrawQuad(area, source, tint, tint, {.kind = 1});
}

void Painter::DrawLetter(const Texture& sheet, Rect area, Rect source, Color color, float bold, float lean) {
  Use(sheet);
  DrawQuad(area, source, color, color, {.kind = 2, .softness = bold}, lean);
}

void Painter::BeginMask(Rect area, float radius) {
  Flush();
  Matrix toMask = place.Inverse();
  Vec2 origin = Vec2{toMask.origin.x, toMask.origin.y} - area.Centre();
  Vec2 half = area.Size() * .5f;
  const float matrix[] = {toMask.x.x, toMask.x.y, toMask.y.x, toMask.y.y, origin.x, origin.y};
  glUniformMatrix3x2fv(glGetUniformLocation(_program, "maskPlace"), 1, false, matrix);
  glUniform3f(glGetUniformLocation(_program, "maskShape"), half.x, half.y,
              std::min({radius, half.x, half.y}));
}

void Painter::EndMask() {
  Flush();
  glUniform3f(glGetUniformLocation(_program, "maskShape"), 0, 0, 0);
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
  glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, isGrey ? GL_LINEAR : GL_LINEAR_MIPMAP_LINEAR);
  if (!isGrey) glGenerateMipmap(GL_TEXTURE_2D);
  return texture;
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
