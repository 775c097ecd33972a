// Grey and darker where another picture, stretched over this one, is opaque: what isn't reached yet.
uniform sampler2D cover;
uniform float amount = 1;
uniform float brightness = 0.6;

vec4 shade()
{
    vec4 color = tinted(texture(picture, at));
    float covered = texture(cover, (at - part.xy) / part.zw).a * amount;
    vec3 grey = vec3(dot(color.rgb, vec3(0.299, 0.587, 0.114))) * brightness;
    return vec4(mix(color.rgb, grey, covered), color.a);
}
