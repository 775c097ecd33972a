using System.Numerics;

namespace Eightfold.Engine;

/// <summary>
/// Shows other pictures only where its own sprite is opaque: a stain on the tiles of a map. Their renderers are
/// switched off, so that they aren't drawn a second time on their own.
/// </summary>
public sealed class SpriteMask : Renderer
{
    public Sprite? Sprite { get; set; }

    /// <summary>What lies under it, back to front; one can lie under several masks. Destroyed and hidden ones are skipped.</summary>
    public List<SpriteRenderer> Inside { get; } = [];

    protected internal override void Draw(Batch batch)
    {
        if (Sprite is not { Texture: { } texture } sprite) return;
        var size = sprite.Size / SpriteRenderer.UnitsPerWorldUnit;
        batch.Mask = new Mask(texture, sprite.Part, Transform.ToPlane, new Area(-size * sprite.Pivot, size));
        foreach (var inside in Inside)
        {
            if (inside == null || !inside.Object.IsActive) continue;
            batch.Material = inside.Material;
            inside.Draw(batch);
        }
    }
}
