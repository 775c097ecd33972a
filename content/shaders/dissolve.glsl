// Eats the picture away in flakes with a burning edge: 0 is whole, 1 is gone.
uniform float _Level = 0;
uniform vec4 _EdgeColor = vec4(1.0, 0.55, 0.2, 1.0);
uniform float _EdgeWidth = 0.09;
uniform float _Grain = 14;      // pixels of the texture to a flake

float hash(vec2 cell) { return fract(sin(dot(cell, vec2(127.1, 311.7))) * 43758.5453); }

float noise(vec2 place)
{
    vec2 cell = floor(place), share = smoothstep(0.0, 1.0, fract(place));
    return mix(mix(hash(cell), hash(cell + vec2(1, 0)), share.x),
               mix(hash(cell + vec2(0, 1)), hash(cell + vec2(1, 1)), share.x), share.y);
}

vec4 shade()
{
    vec4 color = tinted(texture(picture, at));
    vec2 flakes = at * vec2(textureSize(picture, 0)) / _Grain;
    float strength = (noise(flakes) * 2.0 + noise(flakes * 2.7) + noise(flakes * 6.1) * 0.5) / 3.5;
    // Most of the noise lies around its middle: spread it, so that flakes go from the first moment to the last.
    strength = smoothstep(0.2, 0.8, strength);
    float left = strength - _Level * (1.0 + _EdgeWidth) + _EdgeWidth;
    if (left <= 0.0) return vec4(0);
    float burning = _Level <= 0.0 ? 0.0 : 1.0 - smoothstep(0.0, _EdgeWidth, left);
    return color + vec4(_EdgeColor.rgb * (color.a * burning * _EdgeColor.a), 0);
}
