// Wipes the screen to black from both sides, with a glowing edge: 0 is open, 1 is closed.
uniform float amount = 0;

vec4 shade()
{
    float sideDistance = 0.5 - abs(uv.x - 0.5 + (uv.y - 0.5) * 0.25);
    float threshold = amount * 0.66 - 0.13;
    float visibility = smoothstep(threshold, threshold + 0.004, sideDistance);
    vec3 edge = vec3(1.0, 0.82, 0.42) * smoothstep(0.012, 0.0, abs(sideDistance - threshold)) * (1.0 - amount);
    return vec4(texture(mainTexture, uv).rgb * visibility + edge, 1);
}
