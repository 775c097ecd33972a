// Splits the colours towards the edges of the picture: a hard hit. At the very edge they meet again, or what lies beyond would be seen in one of them.
uniform float amount = 0.5;

vec4 shade()
{
    vec2 inside = min(at, 1.0 - at);
    vec2 away = (at - 0.5) * dot(at - 0.5, at - 0.5) * amount * 0.03 * smoothstep(0.0, 0.05, min(inside.x, inside.y));
    vec3 color = vec3(
        texture(picture, at - away * 2.0).r * 0.6 + texture(picture, at - away).r * 0.4,
        texture(picture, at).g,
        texture(picture, at + away * 2.0).b * 0.6 + texture(picture, at + away).b * 0.4);
    return vec4(color, 1);
}
