namespace Eightfold.Engine;

/// <summary>The colours that the layers of a part are drawn with, packed for the batch; 0 isn't drawn at all.</summary>
internal readonly struct PartLight
{
    /// <summary>Pure light would lose its colour in front of a bright sky.</summary>
    private const float HaloCovers = 0.6f;

    private readonly Color _tint;
    private readonly Color _dark;
    private readonly float _veil;
    private readonly float _glow;
    private readonly uint _ink;
    private readonly uint _rim;
    private readonly uint _light;
    private readonly uint _halo;

    /// <param name="dark">Added to the dark parts, as much as its alpha says.</param>
    /// <param name="veil">1: only what shines is seen.</param>
    /// <param name="glow">0: nothing shines.</param>
    public PartLight(Color tint, Color dark, float veil, float glow)
    {
        (_tint, _dark, _veil, _glow) = (tint, dark, veil, glow);
        var seen = tint.Fade(1 - veil);
        var shines = tint.Fade(glow);
        _ink = Batch.Pack(seen);
        _rim = Batch.Pack(seen * World.Skeletons.Light);
        Edge = Batch.Pack((seen * World.Skeletons.Light).Fade(0.8f));
        _light = Batch.Pack(shines);
        _halo = Shine(shines, HaloCovers);
        Dark = dark.A <= 0 ? 0 : Batch.PackDark(dark, dark.A * seen.A);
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
    public PartLight On(Color color) => new(_tint * color, _dark, _veil, _glow);
}
