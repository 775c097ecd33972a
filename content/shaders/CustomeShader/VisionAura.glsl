// Tongues of light that lick inwards from the edges, in one colour.
uniform float _TimeX = 0;
uniform float _Value = 1;                                   // twist
uniform vec4 _Value2 = vec4(0.16, 0.57, 0.19, 1);           // colour
uniform float _Value3 = 0.5;                                // centre
uniform float _Value4 = 0.5;
uniform float _Value5 = 1;                                  // speed

float hash(vec2 cell) { return fract(sin(dot(cell, vec2(41.3, 289.1))) * 23758.5453); }

float noise(vec2 place, float wrap)
{
    vec2 cell = floor(place), share = smoothstep(0.0, 1.0, fract(place));
    float left = mod(cell.x, wrap), right = mod(cell.x + 1.0, wrap);
    return mix(mix(hash(vec2(left, cell.y)), hash(vec2(right, cell.y)), share.x),
               mix(hash(vec2(left, cell.y + 1.0)), hash(vec2(right, cell.y + 1.0)), share.x), share.y);
}

vec4 shade()
{
    vec2 away = (at - vec2(_Value3, 1.0 - _Value4)) * 2.0;
    float far = length(away);
    float around = atan(away.y, away.x) / 6.2831853 + 0.5 + far * 0.04 * _Value;
    float run = _TimeX * _Value5;
    float tongues = noise(vec2(around * 24.0, far * 2.5 + run * 1.4), 24.0) * 0.6
        + noise(vec2(around * 60.0, far * 5.0 + run * 2.3), 60.0) * 0.4;
    float glow = smoothstep(0.75, 1.75, far * (0.72 + 0.62 * tongues));
    vec3 color = texture(picture, at).rgb;
    return vec4(color * (1.0 - 0.35 * glow * _Value2.a) + _Value2.rgb * (glow * 1.1 * _Value2.a), 1);
}
