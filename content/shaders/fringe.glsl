// Chromatic aberration for hard hits, stronger towards the edges of the screen.
// It fades out at the very edge: samples from outside the screen would leave a coloured border.
uniform float amount = 0.5;

vec4 shade()
{
    vec2 edgeDistance = min(uv, 1.0 - uv);
    vec2 offset = (uv - 0.5) * dot(uv - 0.5, uv - 0.5) * amount * 0.03 * smoothstep(0.0, 0.05, min(edgeDistance.x, edgeDistance.y));
    vec3 color = vec3(
        texture(mainTexture, uv - offset * 2.0).r * 0.6 + texture(mainTexture, uv - offset).r * 0.4,
        texture(mainTexture, uv).g,
        texture(mainTexture, uv + offset * 2.0).b * 0.6 + texture(mainTexture, uv + offset).b * 0.4);
    return vec4(color, 1);
}
