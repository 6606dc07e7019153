/*
 * Holds the corners of one shape on the card, with the triangle order that joins them. Send
 * uploads both and, the first time, records the vertex layout in the vertex array; Draw then needs
 * to bind nothing but that array. Shapes made of quads share one index buffer that grows on
 * demand.
 */
#include "Engine/Draw/VertexBuffer.h"

#include "Engine/Draw/DrawList.h"
#include "Engine/Draw/Graphics.h"
#include "Engine/Draw/Mesh.h"

#include <epoxy/gl.h>

// Send describes both kinds of vertex with the offsets of MeshVertex, so these must agree.
static_assert(offsetof(MeshVertex, uv) == offsetof(UIVertex, uv) && offsetof(MeshVertex, color) == offsetof(UIVertex, color));

// The corner order of many quads, shared by all that are made of quads only.
static uint32_t QuadIndices(size_t quadCount)
{
    static uint32_t buffer = 0;
    static size_t capacity = 0;
    if (!buffer)
        glGenBuffers(1, &buffer);
    // This binding is stored in the vertex array bound at the time, so the caller binds its own
    // array first.
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, buffer);
    if (quadCount > capacity) {
        // 100 quads make room for 4096, and 5000 after that for 12288. Refilling keeps the
        // buffer's name, so arrays that already refer to it stay valid.
        capacity = std::max<size_t>(quadCount, capacity * 2 + 4096);
        std::vector<uint32_t> indices;
        indices.reserve(capacity * 6);
        for (uint32_t quad = 0; quad < capacity; quad++)
            for (const uint32_t corner : {0, 1, 2, 0, 2, 3})
                indices.push_back(quad * 4 + corner);
        glBufferData(GL_ELEMENT_ARRAY_BUFFER, indices.size() * sizeof(uint32_t), indices.data(), GL_STATIC_DRAW);
    }
    return buffer;
}

VertexBuffer::VertexBuffer()
{
    glGenVertexArrays(1, &_array);
    glGenBuffers(1, &_vertices);
}

VertexBuffer::~VertexBuffer()
{
    // Without a drawing context GL must not be called any more.
    if (!graphics::IsReady())
        return;
    glDeleteVertexArrays(1, &_array);
    glDeleteBuffers(1, &_vertices);
    glDeleteBuffers(1, &_indices);
}

void VertexBuffer::Send(uint32_t version, const void* vertices, size_t count, size_t stride, std::span<const uint32_t> indices)
{
    glBindVertexArray(_array);
    glBindBuffer(GL_ARRAY_BUFFER, _vertices);
    glBufferData(GL_ARRAY_BUFFER, count * stride, vertices, GL_DYNAMIC_DRAW);
    if (indices.empty()) {
        // Ten corners give two quads and 12 indices; the two left over are not drawn.
        QuadIndices(count / 4);
        _indexCount = int(count / 4 * 6);
    } else {
        if (!_indices)
            glGenBuffers(1, &_indices);
        glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, _indices);
        glBufferData(GL_ELEMENT_ARRAY_BUFFER, indices.size_bytes(), indices.data(), GL_DYNAMIC_DRAW);
        _indexCount = int(indices.size());
    }
    // Version 0 means that nothing was sent yet. The layout is set just this once, so a buffer
    // must stay with one vertex type; an Update to version 0 on a new buffer sends nothing.
    if (_version == 0) {
        const auto attribute = [&](int index, int size, int type, size_t offset) {
            glEnableVertexAttribArray(index);
            glVertexAttribPointer(index, size, type, type == GL_UNSIGNED_BYTE, int(stride), reinterpret_cast<void*>(offset));
        };
        attribute(0, 3, GL_FLOAT, offsetof(MeshVertex, position));
        attribute(1, 2, GL_FLOAT, offsetof(MeshVertex, uv));
        attribute(2, 4, GL_UNSIGNED_BYTE, offsetof(MeshVertex, color));
        // A vertex smaller than MeshVertex has no room for a normal, so attribute 3 stays off.
        if (stride >= sizeof(MeshVertex))
            attribute(3, 3, GL_FLOAT, offsetof(MeshVertex, normal));
    }
    _version = version;
}

void VertexBuffer::Draw() const
{
    glBindVertexArray(_array);
    glDrawElements(GL_TRIANGLES, _indexCount, GL_UNSIGNED_INT, nullptr);
}
