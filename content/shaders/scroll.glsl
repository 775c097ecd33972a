// A picture that runs endlessly, repeated so many times across.
uniform vec2 speed = vec2(0.1, 0.0);    // pictures a second, y down
uniform vec2 _MainTex = vec2(0.0, 0.0); // where it begins, y up
uniform vec2 repeat = vec2(1.0, 1.0);

vec4 shade()
{
    vec2 share = (at - part.xy) / part.zw * repeat + speed * time + vec2(_MainTex.x, -_MainTex.y);
    // The border of the sprite lies beside other pictures: it is blended by hand where it repeats.
    vec2 texel = 1.0 / (part.zw * vec2(textureSize(picture, 0)));
    vec2 place = fract(share);
    vec2 inner = clamp(place, texel * 0.5, 1.0 - texel * 0.5);
    return tinted(within(inner));
}
