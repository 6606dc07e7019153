// Pictures, texts, particles, ribbons: a texture times a colour, without light.
#ifdef VERTEX
layout(location = 0) in vec3 position;
layout(location = 1) in vec2 texturePlace;
layout(location = 2) in vec4 vertexColor;

uniform mat4 Place, ToScreen;
uniform vec4 TextureTransform;          // scale, offset
uniform float ClipCount, IsPremultiplied, HasPlainColors;
uniform mat4 ToClip[4];
uniform vec4 _ClipSharpness = vec4(0);  // a material that clips itself by its texture transform

out vec2 uv;
out vec4 color;
out vec4 clip01, clip23;                // places in the clip areas, -1 to 1 inside
out vec2 ownClip;

void main()
{
    vec4 at = vec4(position, 1);
    gl_Position = ToScreen * (Place * at);
    color = vertexColor;
    if (IsPremultiplied * HasPlainColors > 0)       // the interface brings colours that fit the texture
        color.rgb *= color.a;
    ownClip = position.xy * TextureTransform.xy + TextureTransform.zw;
    uv = _ClipSharpness.x > 0 ? texturePlace : texturePlace * TextureTransform.xy + TextureTransform.zw;
    vec2 clips[4] = vec2[4](vec2(0), vec2(0), vec2(0), vec2(0));
    for (int i = 0; i < int(ClipCount); i++)
        clips[i] = (ToClip[i] * at).xy;
    clip01 = vec4(clips[0], clips[1]);
    clip23 = vec4(clips[2], clips[3]);
}
#endif

#ifdef FRAGMENT
in vec2 uv;
in vec4 color;
in vec4 clip01, clip23;
in vec2 ownClip;
out vec4 result;

uniform sampler2D MainTexture;
uniform float IsPremultiplied, IsAdditive, ClipCount;
uniform vec4 ClipSharpness[4];
uniform vec4 _Color = vec4(1), _TintColor = vec4(1);
uniform vec4 _Gray = vec4(0);           // 1: without colours
uniform vec4 _ClipSharpness = vec4(0);

// Four samples where the picture is drawn much smaller than it is, so that fine lines stay calm.
vec4 Sample()
{
    vec2 stepX = dFdx(uv), stepY = dFdy(uv);
    vec2 size = vec2(textureSize(MainTexture, 0));
    if (max(dot(abs(stepX), size), dot(abs(stepY), size)) < 1.3)
        return texture(MainTexture, uv);
    stepX *= 0.25;
    stepY *= 0.25;
    return (texture(MainTexture, uv + stepX + stepY) + texture(MainTexture, uv + stepX - stepY)
        + texture(MainTexture, uv - stepX + stepY) + texture(MainTexture, uv - stepX - stepY)) * 0.25;
}

float Inside(vec2 place, vec2 sharpness)
{
    vec2 inside = (1 - abs(place)) * sharpness;
    return clamp(min(inside.x, inside.y), 0, 1);
}

void main()
{
    vec4 pixel = Sample();
    vec4 tint = color * _Color * _TintColor;
    if (IsPremultiplied > 0) {          // then the corners' colours are, too
        tint.rgb *= _Color.a * _TintColor.a;
        pixel *= tint;
    } else {
        pixel *= tint;
        pixel.rgb *= pixel.a;
    }
    pixel.rgb = mix(pixel.rgb, vec3(dot(pixel.rgb, vec3(0.3, 0.59, 0.11))), _Gray.x);
    if (ClipCount > 0) {
        pixel *= Inside(clip01.xy, ClipSharpness[0].xy);
        if (ClipCount > 1)
            pixel *= Inside(clip01.zw, ClipSharpness[1].xy);
        if (ClipCount > 2)
            pixel *= Inside(clip23.xy, ClipSharpness[2].xy);
        if (ClipCount > 3)
            pixel *= Inside(clip23.zw, ClipSharpness[3].xy);
    }
    if (_ClipSharpness.x > 0)
        pixel *= Inside(ownClip, _ClipSharpness.xy);
    pixel.a *= 1 - IsAdditive;          // only adds to what is there
    result = pixel;
}
#endif
