/*
 * Compiles GLSL sources into a GPU program and feeds it the values for drawing sprites. Compile
 * builds both stages, links them and looks up the uniform locations once, so that drawing only
 * uploads values. Begin must come before Set, because uniforms go to the program that is currently
 * enabled. Begin uploads what doesn't depend on a draw call; Set adds the sprite, its mask and the
 * values of its material. A uniform that the program lacks has a negative location and is skipped.
 */
using System.Numerics;
using System.Text;
using Raylib_cs;

namespace Eightfold.Engine;

/// <summary>Shader program on the GPU, with the locations of its uniforms.</summary>
internal sealed unsafe class GlShader
{
    private const int VertexShaderType = 0x8B31;
    private const int FragmentShaderType = 0x8B30;

    /// <summary>Texture slots: first the sprite, then the mask, then the textures of the material.</summary>
    private const int MaskSlot = 1;
    private const int FirstMaterialSlot = 2;

    private readonly uint _id;
    private readonly int _toClipXLocation, _toClipYLocation, _textureLocation, _uvAreaLocation, _timeLocation, _maskLocation, _maskUvAreaLocation,
        _toMaskXLocation, _toMaskYLocation;
    /// <summary>
    /// Parallel to the uniforms of the shader text: index i also selects the material's texture or
    /// vector.
    /// </summary>
    private readonly int[] _uniformLocations;
    private readonly ShaderText _text;

    /// <summary>
    /// The id must be assigned first, since Locate queries the program by it.
    /// </summary>
    private GlShader(uint id, ShaderText text)
    {
        (_id, _text) = (id, text);
        (_toClipXLocation, _toClipYLocation) = (Locate("toClipX"), Locate("toClipY"));
        (_textureLocation, _uvAreaLocation, _timeLocation) = (Locate("mainTexture"), Locate("uvArea"), Locate("time"));
        (_maskLocation, _maskUvAreaLocation, _toMaskXLocation, _toMaskYLocation) = (Locate("mask"), Locate("maskUvArea"), Locate("toMaskX"), Locate("toMaskY"));
        _uniformLocations = [.. text.Uniforms.Select(value => Locate(value.Name))];
    }

    /// <summary>Compiles a shader. If that fails, the library logs the reason and the default shader is used.</summary>
    public static GlShader Compile(ShaderText text, bool isMasked)
    {
        var vertexShader = CompileStage(ShaderText.VertexShader, VertexShaderType);
        var fragmentShader = CompileStage(text.FullSource(isMasked), FragmentShaderType);
        var id = vertexShader == 0 || fragmentShader == 0 ? 0 : Rlgl.LoadShaderProgram(vertexShader, fragmentShader);
        if (id != 0) return new GlShader(id, text);
        // Ends the recursion below: without this, a default shader that fails would be compiled
        // again forever.
        if (text == ShaderText.Default) throw new InvalidOperationException("This graphics card can't run OpenGL 3.3 shaders.");
        Log.Error($"content/shaders/{text.Name}.glsl doesn't compile; its sprites are drawn with the default shader");
        return Compile(ShaderText.Default, isMasked);
    }

    public void Begin(in Matrix3x2 toClip)
    {
        Rlgl.EnableShader(_id);
        // Each vector holds the factors of x and y and the offset for one output coordinate: clip
        // x = x * M11 + y * M21 + M31. The fourth component is only padding, as Vec3 uploads
        // three.
        Set(_toClipXLocation, new Vector4(toClip.M11, toClip.M21, toClip.M31, 0), ShaderUniformDataType.Vec3);
        Set(_toClipYLocation, new Vector4(toClip.M12, toClip.M22, toClip.M32, 0), ShaderUniformDataType.Vec3);
        // Wraps every hour, since a float gets coarser as it grows: after 3605 s the shader
        // receives 5.
        Set(_timeLocation, new Vector4((float)(World.Time.Now % 3600), 0, 0, 0), ShaderUniformDataType.Float);
    }

    public void Set(in DrawCall call)
    {
        Set(_textureLocation, call.Texture, 0);
        Set(_uvAreaLocation, AsVector(call.UvArea), ShaderUniformDataType.Vec4);
        if (call.Mask is { } mask) Set(mask);
        // After a fallback to the default shader, the texts differ, so values meant for the failed
        // shader aren't applied to this one.
        if (call.Material is not { } material || material.ShaderText != _text) return;
        var slot = FirstMaterialSlot;
        for (var i = 0; i < _uniformLocations.Length; i++)
        {
            // Only textures advance the slot: for sampler2D, float, sampler2D, the textures at
            // indexes 0 and 2 get slots 2 and 3. A missing texture is replaced by the sprite's
            // own.
            if (_text.Uniforms[i].Type == "sampler2D") Set(_uniformLocations[i], material.Textures[i] ?? call.Texture, slot++);
            else Set(_uniformLocations[i], material.Vectors[i], TypeOf(_text.Uniforms[i].Type));
        }
    }

    private void Set(Mask mask)
    {
        // Maps the world to 0…1 over the mask's area, y down as textures are stored.
        var toWorld = Matrix3x2.CreateScale(mask.Area.Width, -mask.Area.Height)
            * Matrix3x2.CreateTranslation(mask.Area.Min.X, mask.Area.Max.Y) * mask.ToWorld;
        // With an area from (0, 0) to (2, 4) and no further transform, the inverse takes (0, 4) to
        // (0, 0) and (2, 0) to (1, 1).
        Matrix3x2.Invert(toWorld, out var toMask);
        Set(_maskLocation, mask.Texture, MaskSlot);
        Set(_maskUvAreaLocation, AsVector(mask.UvArea), ShaderUniformDataType.Vec4);
        Set(_toMaskXLocation, new Vector4(toMask.M11, toMask.M21, toMask.M31, 0), ShaderUniformDataType.Vec3);
        Set(_toMaskYLocation, new Vector4(toMask.M12, toMask.M22, toMask.M32, 0), ShaderUniformDataType.Vec3);
    }

    private static void Set(int location, Texture texture, int slot)
    {
        if (location < 0) return;
        // Selects the slot first, because the texture is bound to whichever is active. The uniform
        // then receives the slot number, not the texture's id.
        Rlgl.ActiveTextureSlot(slot);
        Rlgl.EnableTexture((uint)texture.Id);
        Rlgl.SetUniform(location, &slot, (int)ShaderUniformDataType.Int, 1);
    }

    private static void Set(int location, Vector4 value, ShaderUniformDataType type)
    {
        if (location >= 0) Rlgl.SetUniform(location, &value, (int)type, 1);
    }

    private static Vector4 AsVector(Area area) => new(area.Min, area.Width, area.Height);

    private static ShaderUniformDataType TypeOf(string glsl) => glsl switch
    {
        "float" => ShaderUniformDataType.Float,
        "vec2" => ShaderUniformDataType.Vec2,
        "vec3" => ShaderUniformDataType.Vec3,
        _ => ShaderUniformDataType.Vec4,
    };

    private int Locate(string name)
    {
        // C expects a terminating zero, and the array must stay pinned while native code reads it.
        fixed (byte* text = Encoding.UTF8.GetBytes(name + '\0')) return Rlgl.GetLocationUniform(_id, (sbyte*)text);
    }

    private static uint CompileStage(string source, int type)
    {
        fixed (byte* text = Encoding.UTF8.GetBytes(source + '\0')) return Rlgl.CompileShader((sbyte*)text, type);
    }
}
