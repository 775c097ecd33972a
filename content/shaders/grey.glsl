// Greyscale: 0 keeps the colours, 1 is all grey.
uniform float amount = 1;

vec4 shade()
{
    vec4 color = applyTint(texture(mainTexture, uv));
    return vec4(mix(color.rgb, vec3(dot(color.rgb, vec3(0.299, 0.587, 0.114))), amount), color.a);
}
