// Shine that sweeps over the bright parts of a sprite at intervals. One sweep crosses all objects with this material.
uniform float interval = 7;     // seconds
uniform float speed = 1500;     // units per second
uniform float width = 60;
uniform float startX = -900;    // in the camera's units

vec4 shade()
{
    vec4 color = applyTint(texture(mainTexture, uv));
    float offset = position.x + position.y * 0.45 - startX - mod(time, interval) * speed;
    float shine = exp(-offset * offset / (width * width)) * smoothstep(0.35, 0.8, max(color.r, color.g));
    return vec4(color.rgb + (color.a - color.rgb) * shine, color.a);
}
