// Light that runs over the bright parts of a picture now and then, from left to right over all that has this material.
uniform float every = 7;        // seconds
uniform float speed = 1500;     // units a second
uniform float width = 60;
uniform float start = -900;     // where it begins, in the camera's units

vec4 shade()
{
    vec4 color = tinted(texture(picture, at));
    float way = place.x + place.y * 0.45 - start - mod(time, every) * speed;
    float shine = exp(-way * way / (width * width)) * smoothstep(0.35, 0.8, max(color.r, color.g));
    return vec4(color.rgb + (color.a - color.rgb) * shine, color.a);
}
