using System.Numerics;

namespace Eightfold.Engine;

/// <summary>
/// A shader (content/shaders/NAME.glsl) with values for its uniforms. Renderers with the same material share a draw
/// call. A renderer that needs values of its own uses <see cref="Renderer.OwnMaterial"/>. Uniforms are read when the
/// frame is submitted, so the last value set in a frame applies to the whole frame. In a template, <c>material="grey
/// amount=0.5"</c> is shared by all instances.
/// </summary>
public sealed class Material : IAsset<Material>
{
    private readonly Vector4[] _vectors;
    private readonly Texture?[] _textures;

    public Material(string shader)
    {
        ShaderName = shader;
        ShaderText = World.Assets.Get<ShaderText>(shader) ?? ShaderText.Default;
        _vectors = [.. ShaderText.Uniforms.Select(value => value.Default)];
        _textures = new Texture?[_vectors.Length];
    }

    private Material(Material original)
    {
        (ShaderName, ShaderText) = (original.ShaderName, original.ShaderText);
        _vectors = [.. original._vectors];
        _textures = [.. original._textures];
    }

    /// <summary>Parses a shader name and the uniforms that differ from their defaults: "dissolve _Level=0.4 _EdgeColor=#FF8040".</summary>
    static Material? IAsset<Material>.Load(AssetStore assets, string name)
    {
        var words = name.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        if (words.Length == 0 || assets.FindFile($"shaders/{words[0]}.glsl") is null) return null;
        var material = new Material(words[0]);
        foreach (var word in words.Skip(1))
        {
            if (word.Split('=') is not [var uniform, var text] || material.Find(uniform) < 0) throw CreateError();
            if (Color.TryParse(text, out var color) && text.StartsWith('#')) material.Set(uniform, color);
            else if (Literals.ParseNumbers(text.Replace(';', ' ')) is [var x, .. var more])
                material.Set(uniform, new Vector4(x, more.ElementAtOrDefault(0), more.ElementAtOrDefault(1), more.ElementAtOrDefault(2)));
            else throw CreateError();

            ContentException CreateError() => new($"shaders/{words[0]}.glsl", 0, $"\"{word}\" sets none of its values");
        }
        return material;
    }

    public string ShaderName { get; }

    internal ShaderText ShaderText { get; }

    /// <summary>Values of the uniforms, in the order of <see cref="ShaderText.Uniforms"/>. Unused for textures.</summary>
    internal ReadOnlySpan<Vector4> Vectors => _vectors;

    /// <summary>Values of the texture uniforms, at the same indices.</summary>
    internal ReadOnlySpan<Texture?> Textures => _textures;

    public Material Set(string name, float value) => Set(name, new Vector4(value, 0, 0, 0));

    public Material Set(string name, Vector2 value) => Set(name, new Vector4(value, 0, 0));

    public Material Set(string name, Color value) => Set(name, value.AsVector());

    public Material Set(string name, Vector4 value)
    {
        if (Find(name) is >= 0 and var index) _vectors[index] = value;
        return this;
    }

    public Material Set(string name, Texture? value)
    {
        if (Find(name) is >= 0 and var index) _textures[index] = value;
        return this;
    }

    /// <summary>Current value of a uniform. Components that it doesn't have are 0.</summary>
    public Vector4 Get(string name) => Find(name) is >= 0 and var index ? _vectors[index] : default;

    /// <summary>Creates a copy with the same values.</summary>
    public Material Copy() => new(this);

    /// <summary>Index of a uniform, or −1. Unknown names are ignored when values are set, so that one script can drive different shaders.</summary>
    private int Find(string name)
    {
        for (var i = 0; i < ShaderText.Uniforms.Length; i++)
            if (ShaderText.Uniforms[i].Name == name)
                return i;
        return -1;
    }
}
