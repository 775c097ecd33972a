// Darkened greyscale where a second texture, stretched over the sprite, is opaque. Shows areas that aren't reached yet.
uniform sampler2D cover;
uniform float amount = 1;
uniform float brightness = 0.6;

vec4 shade()
{
    vec4 color = applyTint(texture(mainTexture, uv));
    float coverage = texture(cover, (uv - uvArea.xy) / uvArea.zw).a * amount;
    vec3 grey = vec3(dot(color.rgb, vec3(0.299, 0.587, 0.114))) * brightness;
    return vec4(mix(color.rgb, grey, coverage), color.a);
}
