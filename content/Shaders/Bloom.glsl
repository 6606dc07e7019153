// The bright parts of a picture, or any picture spread softly along one direction.
#ifdef VERTEX
layout(location = 0) in vec3 position;
layout(location = 1) in vec2 texturePlace;

out vec2 uv;

void main()
{
    gl_Position = vec4(position, 1);
    uv = texturePlace;
}
#endif

#ifdef FRAGMENT
in vec2 uv;
out vec4 result;

uniform sampler2D MainTexture;
uniform vec4 _Threshold = vec4(0.8);
uniform vec4 _Step = vec4(0);

vec3 At(vec2 offset) { return texture(MainTexture, uv + offset).rgb; }

void main()
{
#ifdef LIGHT
    vec2 pixel = 1 / vec2(textureSize(MainTexture, 0));
    vec3 color = (At(-pixel) + At(pixel) + At(vec2(pixel.x, -pixel.y)) + At(vec2(-pixel.x, pixel.y))) / 4;
    float brightness = max(color.r, max(color.g, color.b));
    result = vec4(color * max(brightness - _Threshold.x, 0) / max(brightness, 0.001), 1);
#else
    vec2 near = _Step.xy * 1.385, far = _Step.xy * 3.231;       // between two pixels: one look for both
    result = vec4(At(vec2(0)) * 0.227 + (At(near) + At(-near)) * 0.316 + (At(far) + At(-far)) * 0.07, 1);
#endif
}
#endif
