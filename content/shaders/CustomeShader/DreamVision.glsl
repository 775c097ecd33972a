// The picture as in a dream: it swims in rings around a centre, its edges melt into a colour.
uniform float _TimeX = 0;
uniform float _Value = 1;                                   // twist
uniform vec4 _Value2 = vec4(0.16, 0.57, 0.19, 1);           // colour
uniform float _Value3 = 0.5;                                // centre
uniform float _Value4 = 0.5;
uniform float _Value5 = 1;                                  // speed
uniform vec4 _ScreenResolution = vec4(1920, 1080, 0, 0);

vec4 shade()
{
    vec2 shape = vec2(_ScreenResolution.x / max(_ScreenResolution.y, 1.0), 1);
    vec2 away = (at - vec2(_Value3, 1.0 - _Value4)) * shape;
    float far = length(away);
    float turn = _Value * 0.05 * sin(far * 9.0 - _TimeX * _Value5 * 2.0) * smoothstep(0.05, 0.7, far);
    vec2 swum = mat2(cos(turn), -sin(turn), sin(turn), cos(turn)) * away;
    swum *= 1.0 + 0.012 * _Value * sin(far * 22.0 - _TimeX * _Value5 * 3.0);
    vec2 place = vec2(_Value3, 1.0 - _Value4) + swum / shape;
    vec3 color = texture(picture, place).rgb;
    // A soft copy over it, as if seen through wet eyes.
    vec2 blur = vec2(0.006) / shape;
    vec3 soft = (texture(picture, place + blur).rgb + texture(picture, place - blur).rgb
        + texture(picture, place + vec2(blur.x, -blur.y)).rgb + texture(picture, place + vec2(-blur.x, blur.y)).rgb) / 4.0;
    color = mix(color, max(color, soft), 0.6);
    float veil = smoothstep(0.25, 1.05, far + 0.06 * sin(atan(away.y, away.x) * 5.0 + _TimeX * _Value5));
    vec3 tone = _Value2.rgb * (0.35 + dot(color, vec3(0.299, 0.587, 0.114)));
    return vec4(mix(color, tone, veil * 0.85 * _Value2.a), 1);
}
