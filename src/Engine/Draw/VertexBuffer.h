#pragma once
#include <cstddef>
#include <cstdint>
#include <span>

// Corners of shapes on the graphics card. All kinds begin alike: position, texture place, colour; models add a normal.
class VertexBuffer {
public:
    VertexBuffer();
    ~VertexBuffer();
    VertexBuffer(const VertexBuffer&) = delete;
    VertexBuffer& operator=(const VertexBuffer&) = delete;

    // Sends the corners when the version has changed. Without indices every four corners make a quad.
    template<class Vertex> void Update(uint32_t version, std::span<const Vertex> vertices, std::span<const uint32_t> indices = {})
    {
        if (version != _version)
            Send(version, vertices.data(), vertices.size(), sizeof(Vertex), indices);
    }
    void Draw() const;

private:
    void Send(uint32_t version, const void* vertices, size_t count, size_t stride, std::span<const uint32_t> indices);

    uint32_t _version = 0, _array = 0, _vertices = 0, _indices = 0;
    int _indexCount = 0;
};
