// Pictures, texts, particles, ribbons: a texture times a colour, without light. Colours and textures have their opacity
// multiplied in, so that one way of blending serves all.
#ifdef VERTEX
layout(location = 0) in vec3 position;
layout(location = 1) in vec2 texturePlace;
layout(location = 2) in vec4 vertexColor;

uniform mat4 Place, ToScreen;
uniform vec4 TextureTransform;          // scale, offset
uniform float HasPlainColors, IsAdditive;
uniform vec4 _Color = vec4(1), _TintColor = vec4(1);

out vec2 uv;
out vec4 color;

#ifdef CLIPS
uniform float ClipCount;
uniform mat4 ToClip[4];
out vec4 clip01, clip23;                // places in the clip areas, -1 to 1 inside
#endif
#ifdef OWN_CLIP
out vec2 ownClip;                       // a material that clips itself by its texture transform
#endif
#ifdef NOISE
uniform vec4 _NoiseTex_ST = vec4(1, 1, 0, 0);
out vec2 noisePlace;                    // of a second texture that thins out the first
#endif

void main()
{
    vec4 at = vec4(position, 1);
    gl_Position = ToScreen * (Place * at);

    vec4 own = _Color * _TintColor;
    own.rgb *= own.a;
    color = vertexColor * own;
    if (HasPlainColors > 0)
        color.rgb *= vertexColor.a;
    color.a *= 1 - IsAdditive;          // only adds to what is there

    uv = texturePlace * TextureTransform.xy + TextureTransform.zw;
#ifdef OWN_CLIP
    uv = texturePlace;
    ownClip = position.xy * TextureTransform.xy + TextureTransform.zw;
#endif
#ifdef NOISE
    noisePlace = texturePlace * _NoiseTex_ST.xy + _NoiseTex_ST.zw;
#endif
#ifdef CLIPS
    vec2 clips[4] = vec2[4](vec2(0), vec2(0), vec2(0), vec2(0));
    for (int i = 0; i < int(ClipCount); i++)
        clips[i] = (ToClip[i] * at).xy;
    clip01 = vec4(clips[0], clips[1]);
    clip23 = vec4(clips[2], clips[3]);
#endif
}
#endif

#ifdef FRAGMENT
in vec2 uv;
in vec4 color;
out vec4 result;

#ifdef TEXTURE
uniform sampler2D MainTexture;
#endif
#ifdef CLIPS
in vec4 clip01, clip23;
uniform vec4 ClipSharpness[4];
#endif
#ifdef OWN_CLIP
in vec2 ownClip;
uniform vec4 _ClipSharpness = vec4(1000);
#endif
#ifdef NOISE
in vec2 noisePlace;
uniform sampler2D _NoiseTex;
#endif

float Inside(vec2 place, vec2 sharpness)
{
    vec2 inside = (1 - abs(place)) * sharpness;
    return clamp(min(inside.x, inside.y), 0, 1);
}

void main()
{
    result = color;
#ifdef TEXTURE
    result *= texture(MainTexture, uv);
#endif
#ifdef NOISE
    result *= texture(_NoiseTex, noisePlace).r;
#endif
#ifdef GRAY
    result.rgb = vec3(dot(result.rgb, vec3(0.3, 0.59, 0.11)));
#endif
#ifdef CLIPS
    result *= Inside(clip01.xy, ClipSharpness[0].xy) * Inside(clip01.zw, ClipSharpness[1].xy)
        * Inside(clip23.xy, ClipSharpness[2].xy) * Inside(clip23.zw, ClipSharpness[3].xy);
#endif
#ifdef OWN_CLIP
    result *= Inside(ownClip, _ClipSharpness.xy);
#endif
}
#endif
