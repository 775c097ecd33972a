// View through a half-closed eye: clear in the middle, dark two-tone greyscale around it.
uniform float _TimeX = 0;
uniform float _Value = 0.6;                                 // size of the opening
uniform float _Value2 = 0.3;                                // softness of its edge
uniform float _Value3 = 0.2;                                // brightness of the dark tone
uniform float _Value4 = 0.9;                                // brightness of the light tone
uniform vec4 _ScreenResolution = vec4(1920, 1080, 0, 0);

vec4 shade()
{
    vec2 offset = (uv - 0.5) * 2.0;
    // The opening is wider than high, like an eye, and pulses slightly.
    float radius = length(vec2(offset.x * 0.72, offset.y * (0.95 + 0.35 * offset.x * offset.x)));
    radius += 0.012 * sin(_TimeX * 2.0);
    float outside = smoothstep(_Value, _Value + max(_Value2, 0.001), radius);
    vec3 color = texture(mainTexture, uv).rgb;
    float grey = dot(color, vec3(0.299, 0.587, 0.114));
    vec3 toned = vec3(mix(_Value3, _Value4, smoothstep(0.15, 0.85, grey))) * (1.0 - 0.75 * smoothstep(0.0, 0.9, radius - _Value));
    return vec4(mix(color, toned, outside), 1);
}
