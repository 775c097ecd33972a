using System.Globalization;
using System.Numerics;
using System.Text.RegularExpressions;

namespace Eightfold.Engine;

/// <summary>
/// Source code of a shader, and the uniforms it declares. The code defines <c>vec4 shade()</c>, and can use everything
/// in <see cref="Prologue"/>.
/// </summary>
internal sealed partial class ShaderText : IAsset<ShaderText>
{
    public const string VertexShader = """
        #version 330
        layout(location = 0) in vec2 corner;
        layout(location = 1) in vec2 texturePlace;
        layout(location = 2) in vec4 color;
        layout(location = 3) in vec4 darkColor;
        uniform vec3 toClipX;
        uniform vec3 toClipY;
        out vec2 at;
        out vec2 place;
        out vec4 light;
        out vec4 dark;
        void main()
        {
            at = texturePlace;
            place = corner;
            light = color;
            dark = darkColor;
            gl_Position = vec4(dot(toClipX, vec3(corner, 1)), dot(toClipY, vec3(corner, 1)), 0, 1);
        }
        """;

    /// <summary>Common code that precedes each shader's own. All colours are premultiplied.</summary>
    private const string Prologue = """
        #version 330
        in vec2 at;                 // place in the texture, 0 to 1, y down
        in vec2 place;              // place in the camera's units
        in vec4 light;              // tint of the light parts
        in vec4 dark;               // tint of the dark parts
        uniform sampler2D picture;
        uniform vec4 part;          // the sprite's part of the texture: corner and size
        uniform float time;         // seconds of the game
        out vec4 result;

        vec4 tinted(vec4 texel) { return vec4(texel.rgb * light.rgb + (texel.a - texel.rgb) * dark.rgb, texel.a * light.a); }

        // The picture at a place of the sprite, 0 to 1.
        vec4 within(vec2 share) { return texture(picture, part.xy + clamp(share, 0.0, 1.0) * part.zw); }

        #ifdef MASKED
        uniform sampler2D mask;
        uniform vec4 maskPart;
        uniform vec3 toMaskX;
        uniform vec3 toMaskY;
        float seen()
        {
            vec2 share = vec2(dot(toMaskX, vec3(place, 1)), dot(toMaskY, vec3(place, 1)));
            if (share != clamp(share, 0.0, 1.0)) return 0.0;
            return texture(mask, maskPart.xy + share * maskPart.zw).a;
        }
        #else
        float seen() { return 1.0; }
        #endif

        """;

    public static readonly ShaderText Default = new("plain", "vec4 shade() { return tinted(texture(picture, at)); }");

    public ShaderText(string name, string source)
    {
        Name = name;
        Source = source;
        Uniforms = [.. Declaration().Matches(source).Select(match =>
            new ShaderUniform(match.Groups["name"].Value, match.Groups["type"].Value, Numbers(match.Groups["value"].Value)))];
        UsesUvArea = source.Contains("within(") || Regex.IsMatch(source, @"\bpart\b");
    }

    static ShaderText? IAsset<ShaderText>.Load(AssetStore assets, string name) =>
        assets.ReadText($"shaders/{name}.glsl") is { } source ? new ShaderText(name, source) : null;

    public string Name { get; }

    public string Source { get; }

    /// <summary>Uniforms in the order of their declarations. Materials keep their values in the same order.</summary>
    public ShaderUniform[] Uniforms { get; }

    /// <summary>Whether the shader reads the sprite's UV rectangle.</summary>
    public bool UsesUvArea { get; }

    public string FullSource(bool masked) =>
        (masked ? Prologue.Replace("#version 330", "#version 330\n#define MASKED") : Prologue)
        + "#line 1\n" + Source + "\nvoid main() { result = shade() * seen(); }\n";

    private static Vector4 Numbers(string text)
    {
        Span<float> found = stackalloc float[4];
        var count = 0;
        foreach (Match match in Number().Matches(text[(text.IndexOf('(') + 1)..]))
            if (count < 4)
                found[count++] = float.Parse(match.Value, CultureInfo.InvariantCulture);
        return new Vector4(found);
    }

    [GeneratedRegex(@"^\s*uniform\s+(?<type>\w+)\s+(?<name>\w+)\s*(=\s*(?<value>[^;]+))?;", RegexOptions.Multiline)]
    private static partial Regex Declaration();

    [GeneratedRegex(@"-?\d*\.?\d+")]
    private static partial Regex Number();
}

/// <summary>A uniform that a shader declares, with its default value.</summary>
internal sealed record ShaderUniform(string Name, string Type, Vector4 Default);
