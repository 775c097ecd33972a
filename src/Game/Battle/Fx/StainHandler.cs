using System.Numerics;

namespace Eightfold;

/// <summary>
/// Stain of blood or poison on the ground, which fades. Masks limit it to the ground tiles, so that no part hangs in
/// the air beyond an edge.
/// </summary>
public sealed class StainHandler : SceneComponent
{
    /// <summary>Maximum number of visible stains.</summary>
    public const int MaxCount = 10;

    private const float Usual = 3;

    private float _fadeTime;
    private float _left;

    /// <summary>Number of visible stains.</summary>
    public static int TotalCount { get; private set; }

    public List<Sprite> Sprites { get; } = [];

    /// <summary>Masks for the ground tiles below the stain. If there are more tiles than masks, the stain isn't drawn on the others.</summary>
    public List<SpriteMask> Masks { get; } = [];

    [FromTemplate] private SpriteRenderer Sprite { get; set; } = null!;

    /// <summary>Sets how many seconds the stain is visible in all.</summary>
    public void SetFadeTime(float fadeTime) => (_left, _fadeTime) = (_left + fadeTime - _fadeTime, fadeTime);

    /// <summary>Picks a random sprite and masks it with the ground tiles. Must be called after the stain was placed.</summary>
    public void LieOn(List<Tilemap> maps)
    {
        (Sprite.Sprite, Sprite.FlipX) = (Sprites[RandNumber.Cosmetic.Next(Sprites.Count)], RandNumber.Cosmetic.Next(2) == 0);
        var (area, used) = (Sprite.Bounds!.Value, 0);
        foreach (var map in maps)
        {
            if (map == null) continue;
            var (from, to) = (map.CellAt(area.Min), map.CellAt(area.Max));
            for (var x = from.X; x <= to.X; x++)
                for (var y = from.Y; y <= to.Y; y++)
                    if (used < Masks.Count && map.SpriteAt(x, y) is { } tile)
                        Cover(Masks[used++], tile, map.MatrixAt(x, y).Translation);
        }
        for (; used < Masks.Count; used++) Masks[used].Sprite = null;
    }

    protected override void OnCreated()
    {
        foreach (var mask in Masks) mask.MaskedRenderers.Add(Sprite);
    }

    protected override void OnActivated()
    {
        TotalCount++;
        _left = _fadeTime = Usual;
        Sprite.Color = Sprite.Color with { A = 1 };
    }

    protected override void OnLateFrame()
    {
        _left -= World.Time.Delta;
        if (_left > 0) Sprite.Color = Sprite.Color with { A = _left / _fadeTime };
        else SmartPool.Instance.Despawn(Object);
    }

    protected override void OnDeactivated() => TotalCount--;

    private static void Cover(SpriteMask mask, Sprite tile, Vector2 place)
    {
        mask.Sprite = tile;
        mask.Transform.Place(new Vector3(place, 0));
    }
}
