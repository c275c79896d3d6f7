#include "engine/drawing/DrawList.h"

#include <epoxy/gl.h>

#include <cstddef>

namespace Engine {

static constexpr size_t lookBack = 12;  // batches that a quad may be drawn ahead of

DrawList::DrawList() {
  glGenVertexArrays(1, &_vertexArray);
  glBindVertexArray(_vertexArray);
  glGenBuffers(1, &_vertices);
  glGenBuffers(1, &_indices);
  glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, _indices);
  glBindBuffer(GL_ARRAY_BUFFER, _vertices);
  auto field = [](unsigned index, int count, unsigned type, size_t offset) {
    glEnableVertexAttribArray(index);
    glVertexAttribPointer(index, count, type, type == GL_UNSIGNED_BYTE, sizeof(Vertex),
                          reinterpret_cast<const void*>(offset));
  };
  field(Shader::position, 3, GL_FLOAT, offsetof(Vertex, position));
  field(Shader::local, 2, GL_FLOAT, offsetof(Vertex, local));
  field(Shader::color, 4, GL_UNSIGNED_BYTE, offsetof(Vertex, color));
  field(Shader::border, 4, GL_UNSIGNED_BYTE, offsetof(Vertex, border));
  field(Shader::shape, 4, GL_FLOAT, offsetof(Vertex, halfWidth));
  field(Shader::mode, 2, GL_FLOAT, offsetof(Vertex, softness));
}

DrawList::~DrawList() {
  glDeleteVertexArrays(1, &_vertexArray);
  glDeleteBuffers(1, &_vertices);
  glDeleteBuffers(1, &_indices);
}

void DrawList::Add(const Brush& brush, const Quad& quad) {
  Rect covered{quad[0].position.xy(), quad[0].position.xy()};
  for (const Vertex& vertex : quad) covered = covered.Joined({vertex.position.xy(), vertex.position.xy()});
  BatchFor(brush, covered).quads.push_back(quad);
}

DrawList::Batch& DrawList::BatchFor(const Brush& brush, Rect covered) {
  const size_t oldest = _batchCount > lookBack ? _batchCount - lookBack : 0;
  for (size_t i = _batchCount; i-- > oldest;) {
    Batch& batch = _batches[i];
    if (batch.brush == brush) {
      batch.covered = batch.covered.Joined(covered);
      return batch;
    }
    if (batch.covered.Overlaps(covered) || batch.brush.ink == Ink::Cutout) break;
  }
  if (_batchCount == _batches.size()) _batches.emplace_back();
  Batch& batch = _batches[_batchCount++];
  batch.brush = brush;
  batch.covered = covered;
  return batch;
}

int DrawList::AddMasks(const MaskPair& masks) {
  _masks.push_back(masks);
  return int(_masks.size()) - 1;
}

void DrawList::Upload(size_t quadCount) {
  glBindVertexArray(_vertexArray);
  glBindBuffer(GL_ARRAY_BUFFER, _vertices);
  glBufferData(GL_ARRAY_BUFFER, quadCount * sizeof(Quad), nullptr, GL_STREAM_DRAW);
  size_t uploaded = 0;
  for (size_t i = 0; i < _batchCount; ++i) {
    const std::vector<Quad>& quads = _batches[i].quads;
    glBufferSubData(GL_ARRAY_BUFFER, uploaded * sizeof(Quad), quads.size() * sizeof(Quad), quads.data());
    uploaded += quads.size();
  }
  if (quadCount <= _indexedQuads) return;
  _indexedQuads = quadCount * 2;
  std::vector<uint32_t> indices;
  for (uint32_t corner = 0; corner < _indexedQuads * 4; corner += 4) {
    for (const uint32_t offset : {0, 1, 2, 0, 2, 3}) indices.push_back(corner + offset);
  }
  glBufferData(GL_ELEMENT_ARRAY_BUFFER, indices.size() * sizeof(uint32_t), indices.data(), GL_STATIC_DRAW);
}

void DrawList::Submit() {
  size_t quadCount = 0;
  for (size_t i = 0; i < _batchCount; ++i) quadCount += _batches[i].quads.size();
  if (quadCount > 0) Upload(quadCount);
  size_t firstQuad = 0;
  for (size_t i = 0; i < _batchCount; ++i) {
    Draw(_batches[i], firstQuad);
    firstQuad += _batches[i].quads.size();
    _batches[i].quads.clear();
  }
  _batchCount = 0;
  _masks.clear();
  glFlush();  // without a display nobody else does, and the driver would keep every frame
}

void DrawList::Draw(const Batch& batch, size_t firstQuad) {
  const Brush& brush = batch.brush;
  const bool isMasked = brush.masks >= 0, isCutout = brush.ink == Ink::Cutout;
  std::unique_ptr<Shader>& shader = _shaders[int(brush.ink) * 4 + isMasked * 2 + brush.isGrey];
  if (!shader) shader = std::make_unique<Shader>(brush.ink, isMasked, brush.isGrey);
  glUseProgram(shader->program);
  glUniformMatrix4fv(shader->view, 1, false, view.data());
  if (isMasked) {
    const MaskPair& masks = _masks[brush.masks];
    glUniformMatrix3x2fv(shader->maskPlaces, 2, false, masks.places.data());
    glUniform3fv(shader->maskShapes, 2, masks.shapes.data());
  }
  if (isCutout || brush.staysInCutouts) {
    glEnable(GL_STENCIL_TEST);
    glStencilFunc(isCutout ? GL_ALWAYS : GL_EQUAL, 1, 0xFF);
    glStencilOp(GL_KEEP, GL_KEEP, isCutout ? GL_REPLACE : GL_KEEP);
  } else {
    glDisable(GL_STENCIL_TEST);
  }
  const bool isSeen = !isCutout;
  glColorMask(isSeen, isSeen, isSeen, isSeen);
  glBindTexture(GL_TEXTURE_2D, brush.texture);
  glDrawElements(GL_TRIANGLES, int(batch.quads.size() * 6), GL_UNSIGNED_INT,
                 reinterpret_cast<const void*>(firstQuad * 6 * sizeof(uint32_t)));
}

}  // namespace Engine
