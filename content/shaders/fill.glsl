// Progress bar in the world: one colour on the left of the fill level, another on its right.
uniform float _Percent = 1;             // fill level, 0 to 1
uniform vec4 _Color = vec4(1, 1, 1, 1); // multiplies the filled part
uniform vec4 _Rest = vec4(0, 0, 0, 0);  // multiplies the empty part

vec4 shade()
{
    vec4 color = applyTint(texture(mainTexture, uv));
    vec2 spriteUv = (uv - uvArea.xy) / uvArea.zw;
    float edge = max(fwidth(spriteUv.x), 0.0001);
    vec4 factor = mix(_Rest, _Color, 1.0 - smoothstep(_Percent - edge, _Percent, spriteUv.x + edge * 0.5));
    return vec4(color.rgb * factor.rgb, color.a) * factor.a;
}
