namespace Eightfold.Engine;

/// <summary>The colours that the layers of a part are drawn with, packed for the batch.</summary>
internal readonly struct PartLight
{
    /// <summary>Pure light would lose its colour in front of a bright sky.</summary>
    private const float HaloCovers = 0.6f;

    private const float EdgeStrength = 0.8f;

    private readonly Color _tint;
    private readonly Color _dark;
    private readonly float _glow;
    private readonly uint _ink;
    private readonly uint _rim;
    private readonly uint _light;
    private readonly uint _halo;

    /// <param name="dark">Added to the dark parts, as much as its alpha says.</param>
    /// <param name="glow">0: nothing shines.</param>
    public PartLight(Color tint, Color dark, float glow)
    {
        (_tint, _dark, _glow) = (tint, dark, glow);
        var scene = tint * World.Skeletons.Light;
        _ink = Batch.Pack(tint);
        _rim = Batch.Pack(scene);
        _light = Batch.Pack(tint.Fade(glow));
        _halo = Shine(tint.Fade(glow), HaloCovers);
        Edge = Batch.Pack(scene.Fade(EdgeStrength));
        Dark = dark.A <= 0 ? 0 : Batch.PackDark(dark, dark.A * tint.A);
    }

    public uint Dark { get; }

    /// <summary>The outline in the light of the scene.</summary>
    public uint Edge { get; }

    public uint this[PartLayer layer] => layer switch
    {
        PartLayer.Ink => _ink,
        PartLayer.Rim => _rim,
        PartLayer.Light => _light,
        _ => _halo,
    };

    /// <summary>A light that covers what is behind it by that share and adds itself to the rest.</summary>
    public static uint Shine(Color color, float covers) =>
        new Color(color.R * color.A, color.G * color.A, color.B * color.A, color.A * covers).Packed;

    /// <summary>The same light on a part with a colour of its own.</summary>
    public PartLight On(Color color) => new(_tint * color, _dark, _glow);
}
