// Figures, buildings, floors: two calm tones by the sun, tinted by a hemisphere of sky and ground. Whatever changes slowly
// over a surface is worked out at its corners, which software renderers thank us for.
#ifdef VERTEX
layout(location = 0) in vec3 position;
layout(location = 1) in vec2 texturePlace;
layout(location = 2) in vec4 vertexColor;
layout(location = 3) in vec3 vertexNormal;

uniform mat4 Place, ToScreen;
uniform vec4 TextureTransform, Eye, SunDirection, Ambient, FogColor, FogRange;
uniform vec4 _Color = vec4(1);
uniform vec4 _TeamColor = vec4(1, 1, 1, 0);
uniform vec4 _SkyColor = vec4(1), _GroundColor = vec4(0.6, 0.6, 0.66, 1), _HemisphereColorPower = vec4(1);
uniform vec4 _RimColor = vec4(0), _RimPower = vec4(3), _RimMaskBlendFactor = vec4(0.3);
uniform vec4 _EmissionColor = vec4(0);
uniform vec4 _Gray = vec4(0), _TakesAmbient = vec4(0);
uniform mat4 ToSun;
uniform float HasSunShadow;

out vec2 uv;
out vec3 color, added;
out float sun;
out vec3 inSun;    // the place in the sun's picture

void main()
{
    vec4 world = Place * vec4(position, 1);
    gl_Position = ToScreen * world;
    uv = texturePlace * TextureTransform.xy + TextureTransform.zw;
    vec3 normal = normalize(mat3(Place) * vertexNormal);
    sun = dot(normal, SunDirection.xyz);
    if (HasSunShadow > 0)
        inSun = (ToSun * world).xyz * 0.5 + 0.5;

    color = mix(vertexColor.rgb, _TeamColor.rgb, (1 - vertexColor.a) * _TeamColor.a);
    color = mix(color, vec3(dot(color, vec3(0.3, 0.59, 0.11))), _Gray.x);
    if (_HemisphereColorPower.x > 0)
        color *= mix(_GroundColor.rgb, _SkyColor.rgb, normal.y * 0.5 + 0.5) * _HemisphereColorPower.x * 1.2;
    color *= mix(vec3(1), Ambient.rgb, _TakesAmbient.x) * _Color.rgb;

    float rim = pow(1 - max(dot(normal, normalize(Eye.xyz - world.xyz)), 0), max(_RimPower.x, 0.1));
    added = _RimColor.rgb * _RimColor.a * rim * _RimMaskBlendFactor.x + _EmissionColor.rgb * _EmissionColor.a;

    float fog = FogColor.a * clamp((distance(Eye.xyz, world.xyz) - FogRange.x) / (FogRange.y - FogRange.x), 0, 1);
    color *= 1 - fog;
    added = mix(added, FogColor.rgb, fog);
}
#endif

#ifdef FRAGMENT
in vec2 uv;
in vec3 color, added;
in float sun;
in vec3 inSun;
out vec4 result;

uniform float HasSunShadow;
uniform sampler2DShadow SunPicture;

// 1 where the sun shines, less behind something. Many looks close by make a soft edge.
float Sunlight()
{
    if (any(greaterThan(abs(inSun - 0.5), vec3(0.5))))
        return 1.0;
    const float apart = 1.5 / 2048;
    float light = 0;
    for (int x = -2; x <= 2; x++)
        for (int y = -2; y <= 2; y++)
            light += texture(SunPicture, inSun + vec3(x, y, 0) * apart);
    return mix(0.66, 1, light / 25);
}

#ifdef TEXTURE
uniform sampler2D MainTexture;
#endif
uniform vec4 _Color = vec4(1), _Opacity = vec4(1);

void main()
{
    vec3 shown = color * (0.9 + clamp(sun * 1.7, -0.1, 0.1)) + added;
    if (HasSunShadow > 0)
        shown *= Sunlight();
#ifdef TEXTURE
    shown *= texture(MainTexture, uv).rgb;
#endif
    float opacity = _Color.a * _Opacity.x;
    result = vec4(shown * opacity, opacity);
}
#endif
