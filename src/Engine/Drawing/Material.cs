using System.Numerics;

namespace Eightfold.Engine;

/// <summary>
/// A shader (content/shaders/NAME.glsl) with its values. Renderers that share one share a draw call; one that needs
/// its own values gets its own material. Values are read when the frame is sent off, so the last one of a frame counts.
/// </summary>
public sealed class Material(string shader)
{
    private readonly List<MaterialValue> _values = [];

    public string Shader { get; } = shader;

    internal IReadOnlyList<MaterialValue> Values => _values;

    public Material Set(string name, float value) => Set(name, new Vector4(value, 0, 0, 0));

    public Material Set(string name, Vector2 value) => Set(name, new Vector4(value, 0, 0));

    public Material Set(string name, Color value) => Set(name, value.AsVector());

    public Material Set(string name, Vector4 value)
    {
        Find(name).Vector = value;
        return this;
    }

    public Material Set(string name, Texture? value)
    {
        Find(name).Texture = value;
        return this;
    }

    /// <summary>The last value set, its missing parts 0.</summary>
    public Vector4 Get(string name)
    {
        foreach (var value in _values)
            if (value.Name == name)
                return value.Vector;
        return default;
    }

    private MaterialValue Find(string name)
    {
        foreach (var value in _values)
            if (value.Name == name)
                return value;
        var added = new MaterialValue(name);
        _values.Add(added);
        return added;
    }
}

/// <summary>A number, colour or vector, or a texture.</summary>
internal sealed class MaterialValue(string name)
{
    public string Name { get; } = name;
    public Vector4 Vector;
    public Texture? Texture;
}
