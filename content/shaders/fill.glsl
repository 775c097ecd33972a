// Shows the left share of a picture in full and the rest as a shadow of itself: bars in the world.
uniform float _Percent = 1;
uniform vec4 _Color = vec4(1, 1, 1, 1);
uniform vec4 _Rest = vec4(0, 0, 0, 0);

vec4 shade()
{
    vec4 color = tinted(texture(picture, at));
    vec2 share = (at - part.xy) / part.zw;
    float edge = max(fwidth(share.x), 0.0001);
    vec4 wash = mix(_Rest, _Color, 1.0 - smoothstep(_Percent - edge, _Percent, share.x + edge * 0.5));
    return vec4(color.rgb * wash.rgb, color.a) * wash.a;
}
