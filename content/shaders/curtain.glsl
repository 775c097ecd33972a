// Closes the picture to a black edge that runs in from both sides: 0 is open, 1 is closed.
uniform float amount = 0;

vec4 shade()
{
    float slant = (at.y - 0.5) * 0.25;
    float gap = 0.5 - abs(at.x - 0.5 + slant * (at.x < 0.5 ? 1.0 : -1.0));
    float open = smoothstep(0.0, 0.02, gap - amount * 0.66 + 0.02);
    vec3 edge = vec3(1.0, 0.82, 0.42) * smoothstep(0.03, 0.0, abs(gap - amount * 0.66)) * step(0.001, amount) * (1.0 - amount);
    return vec4(texture(picture, at).rgb * open + edge, 1);
}
