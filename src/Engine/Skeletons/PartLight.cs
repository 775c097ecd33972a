namespace Eightfold.Engine;

/// <summary>Vertex colours for the layers of a part, packed for the batch.</summary>
internal readonly struct PartLight
{
    /// <summary>Blend factor of halos, from additive (0) to opaque (1). Purely additive light would lose its colour against a bright sky.</summary>
    private const float HaloBlendFactor = 0.6f;

    private const float RimLightStrength = 0.8f;

    private readonly Color _tint;
    private readonly Color _darkTint;
    private readonly float _glow;
    private readonly uint _ink;
    private readonly uint _rim;
    private readonly uint _light;
    private readonly uint _halo;

    /// <param name="darkTint">Tint of the dark areas. Its alpha is the strength.</param>
    /// <param name="glow">Brightness of the glowing layers; 0 for none.</param>
    public PartLight(Color tint, Color darkTint, float glow)
    {
        (_tint, _darkTint, _glow) = (tint, darkTint, glow);
        var sceneTint = tint * World.Skeletons.LightColor;
        _ink = Batch.Pack(tint);
        _rim = Batch.Pack(sceneTint);
        _light = Batch.Pack(tint.Fade(glow));
        _halo = PackLight(tint.Fade(glow), HaloBlendFactor);
        RimLight = Batch.Pack(sceneTint.Fade(RimLightStrength));
        DarkTint = darkTint.A <= 0 ? 0 : Batch.PackDark(darkTint, darkTint.A * tint.A);
    }

    public uint DarkTint { get; }

    /// <summary>Colour of the rim light behind the figure.</summary>
    public uint RimLight { get; }

    public uint this[PartLayer layer] => layer switch
    {
        PartLayer.Ink => _ink,
        PartLayer.Rim => _rim,
        PartLayer.Light => _light,
        _ => _halo,
    };

    /// <summary>Packs a light colour. <paramref name="blendFactor"/> is the blend factor from additive (0) to opaque (1).</summary>
    public static uint PackLight(Color color, float blendFactor) =>
        new Color(color.R * color.A, color.G * color.A, color.B * color.A, color.A * blendFactor).Packed;

    /// <summary>Returns the same colours, multiplied by the tint of a single part.</summary>
    public PartLight WithTint(Color color) => new(_tint * color, _darkTint, _glow);
}
