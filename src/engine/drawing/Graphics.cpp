#include "engine/drawing/Graphics.h"

#include <epoxy/gl.h>

namespace Engine {

Graphics Graphics::AskDriver() {
  Graphics graphics{.shaderLevel = epoxy_gl_version()};
  glGetIntegerv(GL_MAX_TEXTURE_SIZE, &graphics.maxTextureSize);
  if (epoxy_has_gl_extension("GL_NVX_gpu_memory_info")) {
    GLint kilobytes = 0;
    glGetIntegerv(GL_GPU_MEMORY_INFO_DEDICATED_VIDMEM_NVX, &kilobytes);
    graphics.memoryMegabytes = kilobytes / 1024;
  }
  return graphics;
}

void Graphics::AwaitDriver() { glFinish(); }

}  // namespace Engine
