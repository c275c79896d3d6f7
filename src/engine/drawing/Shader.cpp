#include "engine/drawing/Shader.h"

#include <epoxy/gl.h>

#include <initializer_list>
#include <string>

#include "engine/core/Error.h"

namespace Engine {

static constexpr char vertexSource[] = R"(
layout(location=0) in vec3 position;
layout(location=1) in vec2 local;
layout(location=2) in vec4 color;
layout(location=3) in vec4 border;
layout(location=4) in vec4 shape;
layout(location=5) in vec2 mode;
uniform mat4 view;
out vec2 vLocal; out vec4 vColor; out vec4 vBorder; out vec4 vShape; out vec2 vMode; out vec2 vWorld;
void main() {
  vWorld = position.xy;
  vLocal = local; vShape = shape; vMode = mode;
  vColor = vec4(color.rgb * color.a, color.a);
  vBorder = vec4(border.rgb * border.a, border.a);
  gl_Position = view * vec4(position, 1.0);
})";

static constexpr char fragmentSource[] = R"(
precision highp float;
in vec2 vLocal; in vec4 vColor; in vec4 vBorder; in vec4 vShape; in vec2 vMode; in vec2 vWorld;
uniform sampler2D picture;
uniform mat3x2 maskPlaces[2];
uniform vec3 maskShapes[2];
out vec4 result;

float Outside(vec2 point, vec2 halfSize, float radius) {
  vec2 corner = abs(point) - halfSize + radius;
  return length(max(corner, 0.0)) + min(max(corner.x, corner.y), 0.0) - radius;
}

float Inside(float outside) {
  return clamp(0.5 - outside / max(length(vec2(dFdx(outside), dFdy(outside))), 1e-5), 0.0, 1.0);
}

float InsideMask(int i) {
  return Inside(Outside(maskPlaces[i] * vec3(vWorld, 1.0), maskShapes[i].xy, maskShapes[i].z));
}

void main() {
#if defined(SHAPE)
  float outside = Outside(vLocal, vShape.xy, vShape.z);
  float inside = vMode.x > 0.0 ? smoothstep(vMode.x, -vMode.x, outside) : Inside(outside);
  float rim = vShape.w > 0.0 ? Inside(-outside - vShape.w) : 0.0;
  result = mix(vColor, vBorder, rim * vBorder.a) * inside;
#elif defined(FILL)
  result = vColor;
#elif defined(LETTER)
  result = vColor * Inside(0.5 - vMode.x - texture(picture, vLocal).r);
#else
  result = texture(picture, vLocal) * vColor;
#endif
#if defined(SHAPE) || defined(FILL)
  float grain = fract(52.98 * fract(dot(gl_FragCoord.xy, vec2(0.0671, 0.00584)))) - 0.5;
  result.rgb += grain / 255.0 * result.a;  // keeps wide gradients free of bands
#endif
#if defined(CUTOUT)
  if (result.a < 0.5) discard;
#endif
#if defined(MASKED)
  result *= InsideMask(0) * InsideMask(1);
#endif
#if defined(GREY)
  result.rgb = mix(result.rgb, vec3(dot(result.rgb, vec3(0.3, 0.55, 0.15))), vMode.y);
#endif
})";

static unsigned Compile(unsigned kind, const std::string& source) {
  const unsigned shader = glCreateShader(kind);
  const char* text = source.c_str();
  glShaderSource(shader, 1, &text, nullptr);
  glCompileShader(shader);
  int isGood = 0;
  glGetShaderiv(shader, GL_COMPILE_STATUS, &isGood);
  if (isGood) return shader;
  char log[2000];
  glGetShaderInfoLog(shader, sizeof log, nullptr, log);
  throw InvalidOperationError(log);
}

static unsigned Link(Ink ink, bool isMasked, bool isGrey) {
  constexpr const char* names[] = {"FILL", "SHAPE", "PICTURE", "LETTER", "CUTOUT"};
  std::string head = std::string("#version 300 es\n#define ") + names[int(ink)];
  if (isMasked) head += "\n#define MASKED";
  if (isGrey) head += "\n#define GREY";
  const unsigned program = glCreateProgram();
  for (const unsigned shader :
       {Compile(GL_VERTEX_SHADER, head + vertexSource), Compile(GL_FRAGMENT_SHADER, head + fragmentSource)}) {
    glAttachShader(program, shader);
    glDeleteShader(shader);  // once the program has gone
  }
  glLinkProgram(program);
  return program;
}

Shader::Shader(Ink ink, bool isMasked, bool isGrey)
    : program(Link(ink, isMasked, isGrey)),
      view(glGetUniformLocation(program, "view")),
      maskPlaces(glGetUniformLocation(program, "maskPlaces")),
      maskShapes(glGetUniformLocation(program, "maskShapes")) {}

Shader::~Shader() { glDeleteProgram(program); }

}  // namespace Engine
