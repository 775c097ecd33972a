using System.Numerics;

namespace Eightfold;

/// <summary>
/// Stain of blood or poison on the ground, which fades. Masks limit it to the ground tiles, so that no part hangs in
/// the air beyond an edge.
/// </summary>
public sealed class GroundStain : SceneComponent
{
    /// <summary>Maximum number of visible stains.</summary>
    public const int MaxCount = 10;

    private const float DefaultSeconds = 3;

    /// <summary>Size of the largest ground tiles, in cells. These are the gentle slopes.</summary>
    private const int MaxTileWidth = 3, MaxTileHeight = 2;

    private float _totalSeconds;
    private float _remainingSeconds;

    /// <summary>Number of visible stains.</summary>
    public static int TotalCount { get; private set; }

    public List<Sprite> Sprites { get; } = [];

    /// <summary>Masks for the ground tiles below the stain. If there are more tiles than masks, the stain isn't drawn on the remaining tiles.</summary>
    public List<SpriteMask> Masks { get; } = [];

    [FromTemplate] private SpriteRenderer Sprite { get; set; } = null!;

    /// <summary>Sets how many seconds the stain is visible in all.</summary>
    public void SetDuration(float seconds) => (_remainingSeconds, _totalSeconds) = (_remainingSeconds + seconds - _totalSeconds, seconds);

    /// <summary>
    /// Picks a random sprite, rotates it to lie along the ground, and masks it with the ground tiles. Must be called
    /// after the stain was placed.
    /// </summary>
    public void LieOn(Hit ground, List<Tilemap> maps)
    {
        (Sprite.Sprite, Sprite.FlipX) = (Sprites[RandNumber.Cosmetic.Next(Sprites.Count)], RandNumber.Cosmetic.Next(2) == 0);
        Sprite.Transform.LocalRotation = Terrain.RotationOn(ground);
        var (area, usedMasks) = (Sprite.Bounds!.Value, 0);
        foreach (var map in maps)
        {
            if (map == null) continue;
            var (from, to) = (map.CellAt(area.Min), map.CellAt(area.Max));
            // A tile belongs to its lower left cell.
            for (var x = from.X - MaxTileWidth + 1; x <= to.X; x++)
                for (var y = from.Y - MaxTileHeight + 1; y <= to.Y; y++)
                    if (usedMasks < Masks.Count && map.SpriteAt(x, y) is { } tile && map.MatrixAt(x, y).Translation is var position
                        && new Area(position, tile.BodySize / SpriteRenderer.SpriteUnitsPerWorldUnit).Overlaps(area))
                        SetMask(Masks[usedMasks++], tile, position);
        }
        for (; usedMasks < Masks.Count; usedMasks++) Masks[usedMasks].Sprite = null;
    }

    protected override void OnCreated()
    {
        foreach (var mask in Masks) mask.MaskedRenderers.Add(Sprite);
    }

    protected override void OnActivated()
    {
        TotalCount++;
        _remainingSeconds = _totalSeconds = DefaultSeconds;
        Sprite.Color = Sprite.Color with { A = 1 };
    }

    protected override void OnLateFrame()
    {
        _remainingSeconds -= World.Time.Delta;
        if (_remainingSeconds > 0) Sprite.Color = Sprite.Color with { A = _remainingSeconds / _totalSeconds };
        else SmartPool.Instance.Despawn(Object);
    }

    protected override void OnDeactivated() => TotalCount--;

    private static void SetMask(SpriteMask mask, Sprite tile, Vector2 position)
    {
        mask.Sprite = tile;
        mask.Transform.Teleport(new Vector3(position, 0));
    }
}
