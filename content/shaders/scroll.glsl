// Sprite that scrolls endlessly, tiled across the object.
uniform vec2 speed = vec2(0.1, 0.0);    // sprite sizes per second, y down
uniform vec2 _MainTex = vec2(0.0, 0.0); // initial offset in sprite sizes, y up
uniform vec2 repeat = vec2(1.0, 1.0);   // repetitions in each direction

vec4 shade()
{
    vec2 scrolledUv = (uv - uvArea.xy) / uvArea.zw * repeat + speed * time + vec2(_MainTex.x, -_MainTex.y);
    // Other sprites lie next to this one in the texture. Stay half a pixel inside, so that filtering doesn't mix them in.
    vec2 pixel = 1.0 / (uvArea.zw * vec2(textureSize(mainTexture, 0)));
    vec2 spriteUv = clamp(fract(scrolledUv), pixel * 0.5, 1.0 - pixel * 0.5);
    return applyTint(sampleSprite(spriteUv));
}
