// Figures, buildings, floors: two calm tones by the sun, tinted by a hemisphere of sky and ground.
#ifdef VERTEX
layout(location = 0) in vec3 position;
layout(location = 1) in vec2 texturePlace;
layout(location = 2) in vec4 vertexColor;
layout(location = 3) in vec3 vertexNormal;

uniform mat4 Place, ToScreen;
uniform vec4 TextureTransform;

out vec2 uv;
out vec4 color;
out vec3 normal, world;

void main()
{
    vec4 at = Place * vec4(position, 1);
    gl_Position = ToScreen * at;
    world = at.xyz;
    normal = mat3(Place) * vertexNormal;
    color = vertexColor;
    uv = texturePlace * TextureTransform.xy + TextureTransform.zw;
}
#endif

#ifdef FRAGMENT
in vec2 uv;
in vec4 color;
in vec3 normal, world;
out vec4 result;

uniform sampler2D MainTexture;
uniform vec4 Eye, SunDirection, Ambient, FogColor, FogRange;
uniform vec4 _Color = vec4(1);
uniform vec4 _TeamColor = vec4(1, 1, 1, 0);
uniform vec4 _SkyColor = vec4(1), _GroundColor = vec4(0.6, 0.6, 0.66, 1), _HemisphereColorPower = vec4(1);
uniform vec4 _RimColor = vec4(0), _RimPower = vec4(3), _RimMaskBlendFactor = vec4(1);
uniform vec4 _EmissionColor = vec4(0);
uniform vec4 _Gray = vec4(0), _TakesAmbient = vec4(0), _Opacity = vec4(1);

void main()
{
    vec3 up = normalize(normal), toEye = normalize(Eye.xyz - world);
    vec4 surface = vec4(mix(color.rgb, _TeamColor.rgb, (1 - color.a) * _TeamColor.a), 1) * texture(MainTexture, uv);
    surface.rgb = mix(surface.rgb, vec3(dot(surface.rgb, vec3(0.3, 0.59, 0.11))), _Gray.x);

    float sunny = smoothstep(-0.06, 0.06, dot(up, SunDirection.xyz));
    vec3 light = vec3(mix(0.8, 1.0, sunny));
    if (_HemisphereColorPower.x > 0)
        light *= mix(_GroundColor.rgb, _SkyColor.rgb, up.y * 0.5 + 0.5) * _HemisphereColorPower.x * 1.2;
    light *= mix(vec3(1), Ambient.rgb, _TakesAmbient.x);

    float rim = pow(1 - max(dot(up, toEye), 0), max(_RimPower.x, 0.1)) * _RimMaskBlendFactor.x;
    vec3 shown = surface.rgb * light * _Color.rgb + _RimColor.rgb * rim * _RimColor.a + _EmissionColor.rgb * _EmissionColor.a;
    float fog = FogColor.a * clamp((distance(Eye.xyz, world) - FogRange.x) / (FogRange.y - FogRange.x), 0, 1);
    shown = mix(shown, FogColor.rgb, fog);
    float opacity = surface.a * _Color.a * _Opacity.x;
    result = vec4(shown * opacity, opacity);
}
#endif
