// Dissolves the sprite in flakes with a burning edge: 0 is intact, 1 is gone.
uniform float _Level = 0;
uniform vec4 _EdgeColor = vec4(1.0, 0.55, 0.2, 1.0);
uniform float _EdgeWidth = 0.09;
uniform float _FlakeSize = 14;  // in pixels of the texture

float hash(vec2 cell) { return fract(sin(dot(cell, vec2(127.1, 311.7))) * 43758.5453); }

float noise(vec2 point)
{
    vec2 cell = floor(point), weight = smoothstep(0.0, 1.0, fract(point));
    return mix(mix(hash(cell), hash(cell + vec2(1, 0)), weight.x),
               mix(hash(cell + vec2(0, 1)), hash(cell + vec2(1, 1)), weight.x), weight.y);
}

vec4 shade()
{
    vec4 color = applyTint(texture(mainTexture, uv));
    vec2 point = uv * vec2(textureSize(mainTexture, 0)) / _FlakeSize;
    float strength = (noise(point) * 2.0 + noise(point * 2.7) + noise(point * 6.1) * 0.5) / 3.5;
    // Most noise values are close to the mean. Spreading them lets flakes disappear from the start to the end.
    strength = smoothstep(0.2, 0.8, strength);
    float remaining = strength - _Level * (1.0 + _EdgeWidth) + _EdgeWidth;
    if (remaining <= 0.0) return vec4(0);
    float glow = _Level <= 0.0 ? 0.0 : 1.0 - smoothstep(0.0, _EdgeWidth, remaining);
    return color + vec4(_EdgeColor.rgb * (color.a * glow * _EdgeColor.a), 0);
}
