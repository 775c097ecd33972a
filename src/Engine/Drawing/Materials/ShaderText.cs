/*
 * Finds the uniforms in a fragment shader's text and wraps that text into a complete GLSL source.
 * The constructor scans only the shader's own text, so uniforms of the common prologue don't
 * appear in the list. Material copies the defaults once and then addresses its values by index
 * into that list, so the order must stay as it was at construction. FullSource joins prologue,
 * shader and a generated main, with or without masking.
 */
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
    /// <summary>
    /// The outputs must match the inputs of the prologue in name and type, or the program doesn't
    /// link. toClipX and toClipY are the rows of an affine transform: each yields one clip
    /// coordinate from (x, y, 1), with the offset as its third component.
    /// </summary>
    public const string VertexShader = """
        #version 330
        layout(location = 0) in vec2 inPosition;
        layout(location = 1) in vec2 inUv;
        layout(location = 2) in vec4 inTint;
        layout(location = 3) in vec4 inDarkTint;
        uniform vec3 toClipX;
        uniform vec3 toClipY;
        out vec2 uv;
        out vec2 position;
        out vec4 tint;
        out vec4 darkTint;
        void main()
        {
            uv = inUv;
            position = inPosition;
            tint = inTint;
            darkTint = inDarkTint;
            gl_Position = vec4(dot(toClipX, vec3(inPosition, 1)), dot(toClipY, vec3(inPosition, 1)), 0, 1);
        }
        """;

    /// <summary>Common code that precedes each shader's own. All colours are premultiplied.</summary>
    private const string Prologue = """
        #version 330
        in vec2 uv;                     // texture coordinates, 0 to 1, y down
        in vec2 position;               // in world space
        in vec4 tint;                   // tint of the light parts
        in vec4 darkTint;               // tint of the dark parts
        uniform sampler2D mainTexture;  // contains the sprite; for a camera's pass, its image
        uniform vec4 uvArea;            // the sprite's area of the texture: corner and size
        uniform float time;             // game time in seconds; starts again at 0 every hour
        out vec4 fragColor;

        // Applies the tints of the object.
        vec4 applyTint(vec4 texel) { return vec4(texel.rgb * tint.rgb + (texel.a - texel.rgb) * darkTint.rgb, texel.a * tint.a); }

        // Samples the sprite at coordinates from 0 to 1 within it.
        vec4 sampleSprite(vec2 spriteUv) { return texture(mainTexture, uvArea.xy + clamp(spriteUv, 0.0, 1.0) * uvArea.zw); }

        #ifdef MASKED
        uniform sampler2D mask;
        uniform vec4 maskUvArea;
        uniform vec3 toMaskX;
        uniform vec3 toMaskY;
        float maskAlpha()
        {
            vec2 maskUv = vec2(dot(toMaskX, vec3(position, 1)), dot(toMaskY, vec3(position, 1)));
            if (maskUv != clamp(maskUv, 0.0, 1.0)) return 0.0;
            return texture(mask, maskUvArea.xy + maskUv * maskUvArea.zw).a;
        }
        #else
        float maskAlpha() { return 1.0; }
        #endif

        """;

    /// <summary>
    /// Declares no uniforms, so a material that falls back to it ignores every Set.
    /// </summary>
    public static readonly ShaderText Default = new("plain", "vec4 shade() { return applyTint(texture(mainTexture, uv)); }");

    public ShaderText(string name, string source)
    {
        Name = name;
        Source = source;
        Uniforms = [.. UniformDeclaration().Matches(source).Select(match =>
            new ShaderUniform(match.Groups["name"].Value, match.Groups["type"].Value, ParseNumbers(match.Groups["value"].Value)))];
        // A shader that calls sampleSprite reads uvArea through the prologue without naming it,
        // hence the two tests.
        UsesUvArea = source.Contains("sampleSprite(") || Regex.IsMatch(source, @"\buvArea\b");
    }

    static ShaderText? IAsset<ShaderText>.Load(AssetStore assets, string name) =>
        assets.ReadText($"shaders/{name}.glsl") is { } source ? new ShaderText(name, source) : null;

    public string Name { get; }

    public string Source { get; }

    /// <summary>Uniforms in the order of their declarations. Materials keep their values in the same order.</summary>
    public ShaderUniform[] Uniforms { get; }

    /// <summary>Whether the shader reads the sprite's UV rectangle.</summary>
    public bool UsesUvArea { get; }

    public string FullSource(bool isMasked) =>
        (isMasked ? Prologue.Replace("#version 330", "#version 330\n#define MASKED") : Prologue)
        + "#line 1\n" + Source + "\nvoid main() { fragColor = shade() * maskAlpha(); }\n";

    private static Vector4 ParseNumbers(string text)
    {
        Span<float> found = stackalloc float[4];
        var count = 0;
        // Starts after the bracket, so that the 4 in "vec4(1, 0.5, 0, 1)" isn't taken for a
        // component. A bare "0.4" has no bracket: IndexOf gives −1, and reading starts at 0.
        // Numbers after the fourth are ignored.
        foreach (Match match in Number().Matches(text[(text.IndexOf('(') + 1)..]))
            if (count < 4)
                found[count++] = float.Parse(match.Value, CultureInfo.InvariantCulture);
        return new Vector4(found);
    }

    /// <summary>
    /// Anchored to the start of a line, which skips declarations behind //. The value is optional:
    /// "uniform float _Level;" leaves its group empty.
    /// </summary>
    [GeneratedRegex(@"^\s*uniform\s+(?<type>\w+)\s+(?<name>\w+)\s*(=\s*(?<value>[^;]+))?;", RegexOptions.Multiline)]
    private static partial Regex UniformDeclaration();

    [GeneratedRegex(@"-?\d*\.?\d+")]
    private static partial Regex Number();
}

/// <summary>A uniform that a shader declares, with its default value.</summary>
internal sealed record ShaderUniform(string Name, string Type, Vector4 Default);
