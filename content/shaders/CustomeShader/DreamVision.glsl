// Dream: the image swirls in rings around a centre, and a colour covers its edges.
uniform float _TimeX = 0;
uniform float _Value = 1;                                   // twist
uniform vec4 _Value2 = vec4(0.16, 0.57, 0.19, 1);           // colour
uniform float _Value3 = 0.5;                                // centre, x
uniform float _Value4 = 0.5;                                // centre, y up
uniform float _Value5 = 1;                                  // speed
uniform vec4 _ScreenResolution = vec4(1920, 1080, 0, 0);

vec4 shade()
{
    vec2 aspectRatio = vec2(_ScreenResolution.x / max(_ScreenResolution.y, 1.0), 1);
    vec2 offset = (uv - vec2(_Value3, 1.0 - _Value4)) * aspectRatio;
    float radius = length(offset);
    float angle = _Value * 0.05 * sin(radius * 9.0 - _TimeX * _Value5 * 2.0) * smoothstep(0.05, 0.7, radius);
    vec2 swirled = mat2(cos(angle), -sin(angle), sin(angle), cos(angle)) * offset;
    swirled *= 1.0 + 0.012 * _Value * sin(radius * 22.0 - _TimeX * _Value5 * 3.0);
    vec2 swirledUv = vec2(_Value3, 1.0 - _Value4) + swirled / aspectRatio;
    vec3 color = texture(mainTexture, swirledUv).rgb;
    // Adds a blurred copy, for a soft glow.
    vec2 blur = vec2(0.006) / aspectRatio;
    vec3 blurred = (texture(mainTexture, swirledUv + blur).rgb + texture(mainTexture, swirledUv - blur).rgb
        + texture(mainTexture, swirledUv + vec2(blur.x, -blur.y)).rgb + texture(mainTexture, swirledUv + vec2(-blur.x, blur.y)).rgb) / 4.0;
    color = mix(color, max(color, blurred), 0.6);
    float vignette = smoothstep(0.25, 1.05, radius + 0.06 * sin(atan(offset.y, offset.x) * 5.0 + _TimeX * _Value5));
    vec3 tinted = _Value2.rgb * (0.35 + dot(color, vec3(0.299, 0.587, 0.114)));
    return vec4(mix(color, tinted, vignette * 0.85 * _Value2.a), 1);
}
