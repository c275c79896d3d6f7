#include "engine/drawing/DrawList.h"

#include <epoxy/gl.h>

#include <algorithm>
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
  auto& [view, batches, count, masks, isComplete] = _frame;
  const size_t oldest = count > lookBack ? count - lookBack : 0;
  for (size_t i = count; i-- > oldest;) {
    Batch& batch = batches[i];
    if (batch.brush == brush) {
      batch.covered = batch.covered.Joined(covered);
      return batch;
    }
    if (batch.covered.Overlaps(covered) || batch.brush.ink == Ink::Cutout) break;
  }
  if (count == batches.size()) batches.emplace_back();
  Batch& batch = batches[count++];
  batch.brush = brush;
  batch.covered = covered;
  batch.quads.clear();
  return batch;
}

int DrawList::AddMasks(const MaskPair& masks) {
  _frame.masks.push_back(masks);
  return int(_frame.masks.size()) - 1;
}

bool DrawList::Frame::Equals(const Frame& other) const {
  return isComplete && other.isComplete && view == other.view && masks == other.masks &&
         std::ranges::equal(inUse(), other.inUse());
}

void DrawList::Upload() {
  size_t quadCount = 0;
  for (const Batch& batch : _frame.inUse()) quadCount += batch.quads.size();
  if (quadCount == 0) return;
  glBindVertexArray(_vertexArray);
  glBindBuffer(GL_ARRAY_BUFFER, _vertices);
  glBufferData(GL_ARRAY_BUFFER, quadCount * sizeof(Quad), nullptr, GL_STREAM_DRAW);
  size_t uploaded = 0;
  for (const Batch& batch : _frame.inUse()) {
    glBufferSubData(GL_ARRAY_BUFFER, uploaded * sizeof(Quad), batch.quads.size() * sizeof(Quad),
                    batch.quads.data());
    uploaded += batch.quads.size();
  }
  if (quadCount <= _indexedQuads) return;
  _indexedQuads = quadCount * 2;
  std::vector<uint32_t> indices;
  for (uint32_t corner = 0; corner < _indexedQuads * 4; corner += 4) {
    for (const uint32_t offset : {0, 1, 2, 0, 2, 3}) indices.push_back(corner + offset);
  }
  glBufferData(GL_ELEMENT_ARRAY_BUFFER, indices.size() * sizeof(uint32_t), indices.data(), GL_STATIC_DRAW);
}

bool DrawList::Submit() {
  _frame.isComplete = true;
  const bool isNew = !_frame.Equals(_shown);
  if (isNew) {
    glColorMask(true, true, true, true);
    glClearColor(0, 0, 0, 1);
    glClear(GL_COLOR_BUFFER_BIT | GL_STENCIL_BUFFER_BIT);
    glEnable(GL_BLEND);
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    Upload();
    size_t firstQuad = 0;
    for (const Batch& batch : _frame.inUse()) {
      Draw(batch, firstQuad);
      firstQuad += batch.quads.size();
    }
    glFlush();  // without a display nobody else does, and the driver would keep every frame
    std::swap(_frame, _shown);
  }
  _frame.batchCount = 0;
  _frame.masks.clear();
  return isNew;
}

void DrawList::Draw(const Batch& batch, size_t firstQuad) {
  const Brush& brush = batch.brush;
  const bool isMasked = brush.masks >= 0, isCutout = brush.ink == Ink::Cutout;
  std::unique_ptr<Shader>& shader = _shaders[int(brush.ink) * 4 + isMasked * 2 + brush.isGrey];
  if (!shader) shader = std::make_unique<Shader>(brush.ink, isMasked, brush.isGrey);
  glUseProgram(shader->program);
  glUniformMatrix4fv(shader->view, 1, false, _frame.view.data());
  if (isMasked) {
    const MaskPair& masks = _frame.masks[brush.masks];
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
