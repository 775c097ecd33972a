using System.Numerics;
using System.Text;
using Raylib_cs;

namespace Eightfold.Engine;

/// <summary>A shader on the graphics card, and where its values go.</summary>
internal sealed unsafe class GlShader
{
    private const int VertexKind = 0x8B31;
    private const int FragmentKind = 0x8B30;

    /// <summary>Texture slots: the picture, the mask, then those of the material.</summary>
    private const int MaskSlot = 1;
    private const int FirstOwnSlot = 2;

    private readonly uint _id;
    private readonly int _toClipX, _toClipY, _picture, _part, _time, _mask, _maskPart, _toMaskX, _toMaskY;
    private readonly int[] _values;
    private readonly ShaderText _text;

    private GlShader(uint id, ShaderText text)
    {
        (_id, _text) = (id, text);
        (_toClipX, _toClipY) = (Locate("toClipX"), Locate("toClipY"));
        (_picture, _part, _time) = (Locate("picture"), Locate("part"), Locate("time"));
        (_mask, _maskPart, _toMaskX, _toMaskY) = (Locate("mask"), Locate("maskPart"), Locate("toMaskX"), Locate("toMaskY"));
        _values = [.. text.Values.Select(value => Locate(value.Name))];
    }

    /// <summary>One that doesn't compile is reported by the library's log and replaced by the plain one.</summary>
    public static GlShader Compile(ShaderText text, bool isMasked)
    {
        var corners = Part(ShaderText.Corners, VertexKind);
        var pixels = Part(text.Whole(isMasked), FragmentKind);
        var id = corners == 0 || pixels == 0 ? 0 : Rlgl.LoadShaderProgram(corners, pixels);
        if (id != 0) return new GlShader(id, text);
        if (text == ShaderText.Plain) throw new InvalidOperationException("This graphics card can't run OpenGL 3.3 shaders.");
        Log.Error($"content/shaders/{text.Name}.glsl doesn't compile: its pictures are drawn without it");
        return Compile(ShaderText.Plain, isMasked);
    }

    public void Begin(in Matrix3x2 toClip)
    {
        Rlgl.EnableShader(_id);
        Set(_toClipX, new Vector4(toClip.M11, toClip.M21, toClip.M31, 0), ShaderUniformDataType.Vec3);
        Set(_toClipY, new Vector4(toClip.M12, toClip.M22, toClip.M32, 0), ShaderUniformDataType.Vec3);
        Set(_time, new Vector4((float)(World.Time.Now % 3600), 0, 0, 0), ShaderUniformDataType.Float);
    }

    public void Set(in DrawCall call)
    {
        Set(_picture, call.Texture, 0);
        Set(_part, AsVector(call.Part), ShaderUniformDataType.Vec4);
        if (call.Mask is { } mask) Set(mask);
        if (call.Material is not { } material || material.Text != _text) return;
        var slot = FirstOwnSlot;
        for (var i = 0; i < _values.Length; i++)
        {
            if (_text.Values[i].Type == "sampler2D") Set(_values[i], material.Textures[i] ?? call.Texture, slot++);
            else Set(_values[i], material.Vectors[i], TypeOf(_text.Values[i].Type));
        }
    }

    private void Set(Mask mask)
    {
        // From the world to 0…1 over the mask's area, y down as pictures are stored.
        var toWorld = Matrix3x2.CreateScale(mask.Place.Width, -mask.Place.Height)
            * Matrix3x2.CreateTranslation(mask.Place.Min.X, mask.Place.Max.Y) * mask.ToWorld;
        Matrix3x2.Invert(toWorld, out var toMask);
        Set(_mask, mask.Texture, MaskSlot);
        Set(_maskPart, AsVector(mask.Part), ShaderUniformDataType.Vec4);
        Set(_toMaskX, new Vector4(toMask.M11, toMask.M21, toMask.M31, 0), ShaderUniformDataType.Vec3);
        Set(_toMaskY, new Vector4(toMask.M12, toMask.M22, toMask.M32, 0), ShaderUniformDataType.Vec3);
    }

    private static void Set(int location, Texture texture, int slot)
    {
        if (location < 0) return;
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
        fixed (byte* text = Encoding.UTF8.GetBytes(name + '\0')) return Rlgl.GetLocationUniform(_id, (sbyte*)text);
    }

    private static uint Part(string source, int kind)
    {
        fixed (byte* text = Encoding.UTF8.GetBytes(source + '\0')) return Rlgl.CompileShader((sbyte*)text, kind);
    }
}
