// Closes the picture to a black edge that runs in from both sides: 0 is open, 1 is closed.
uniform float amount = 0;

vec4 shade()
{
    float gap = 0.5 - abs(at.x - 0.5 + (at.y - 0.5) * 0.25);
    float shut = amount * 0.66 - 0.13;
    float open = smoothstep(shut, shut + 0.004, gap);
    vec3 edge = vec3(1.0, 0.82, 0.42) * smoothstep(0.012, 0.0, abs(gap - shut)) * (1.0 - amount);
    return vec4(texture(picture, at).rgb * open + edge, 1);
}
