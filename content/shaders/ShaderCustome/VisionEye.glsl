// Seen through a narrowing eye: clear in the middle, two flat tones around it.
uniform float _TimeX = 0;
uniform float _Value = 0.6;                                 // size of the hole
uniform float _Value2 = 0.3;                                // softness of its edge
uniform float _Value3 = 0.2;                                // tone of the dark parts
uniform float _Value4 = 0.9;                                // tone of the light parts
uniform vec4 _ScreenResolution = vec4(1920, 1080, 0, 0);

vec4 shade()
{
    vec2 away = (at - 0.5) * 2.0;
    // Lids: the eye is wider than high, and breathes a little.
    float lid = length(vec2(away.x * 0.72, away.y * (0.95 + 0.35 * away.x * away.x)));
    lid += 0.012 * sin(_TimeX * 2.0);
    float outside = smoothstep(_Value, _Value + max(_Value2, 0.001), lid);
    vec3 color = texture(picture, at).rgb;
    float grey = dot(color, vec3(0.299, 0.587, 0.114));
    vec3 toned = vec3(mix(_Value3, _Value4, smoothstep(0.15, 0.85, grey))) * (1.0 - 0.75 * smoothstep(0.0, 0.9, lid - _Value));
    return vec4(mix(color, toned, outside), 1);
}
