// Flames of one colour that reach inwards from the edges of the screen.
uniform float _TimeX = 0;
uniform float _Value = 1;                                   // twist
uniform vec4 _Value2 = vec4(0.16, 0.57, 0.19, 1);           // colour
uniform float _Value3 = 0.5;                                // centre, x
uniform float _Value4 = 0.5;                                // centre, y up
uniform float _Value5 = 1;                                  // speed

float hash(vec2 cell) { return fract(sin(dot(cell, vec2(41.3, 289.1))) * 23758.5453); }

// Noise that repeats horizontally after so many cells.
float noise(vec2 point, float period)
{
    vec2 cell = floor(point), weight = smoothstep(0.0, 1.0, fract(point));
    float left = mod(cell.x, period), right = mod(cell.x + 1.0, period);
    return mix(mix(hash(vec2(left, cell.y)), hash(vec2(right, cell.y)), weight.x),
               mix(hash(vec2(left, cell.y + 1.0)), hash(vec2(right, cell.y + 1.0)), weight.x), weight.y);
}

vec4 shade()
{
    vec2 offset = (uv - vec2(_Value3, 1.0 - _Value4)) * 2.0;
    float radius = length(offset);
    float turns = atan(offset.y, offset.x) / 6.2831853 + 0.5 + radius * 0.04 * _Value;
    float scroll = _TimeX * _Value5;
    float flames = noise(vec2(turns * 24.0, radius * 2.5 + scroll * 1.4), 24.0) * 0.6
        + noise(vec2(turns * 60.0, radius * 5.0 + scroll * 2.3), 60.0) * 0.4;
    float glow = smoothstep(0.75, 1.75, radius * (0.72 + 0.62 * flames));
    vec3 color = texture(mainTexture, uv).rgb;
    return vec4(color * (1.0 - 0.35 * glow * _Value2.a) + _Value2.rgb * (glow * 1.1 * _Value2.a), 1);
}
