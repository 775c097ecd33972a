using System.Numerics;

namespace Eightfold.Engine;

/// <summary>
/// A shader (content/shaders/NAME.glsl) with its values. Renderers that share one share a draw call; one that needs
/// its own values gets its own material. Values are read when the frame is sent off, so the last one of a frame counts.
/// </summary>
public sealed class Material(string shader)
{
    public string Shader { get; } = shader;

    public Material Set(string name, float value) => Set(name, new Vector4(value, 0, 0, 0));

    public Material Set(string name, Color value) => Set(name, value.AsVector());

    public Material Set(string name, Vector4 value) => this;

    public Material Set(string name, Texture? value) => this;

    public Vector4 Get(string name) => default;
}
