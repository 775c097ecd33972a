namespace Eightfold.Engine;

/// <summary>
/// Draws other sprites only where its own sprite is opaque, such as a stain on the tiles of a map. The renderers of
/// these sprites are disabled, so that they aren't drawn a second time.
/// </summary>
public sealed class SpriteMask : Renderer
{
    public Sprite? Sprite { get; set; }

    /// <summary>Masked renderers, back to front. A renderer can belong to several masks. Destroyed and inactive ones are skipped.</summary>
    public List<SpriteRenderer> MaskedRenderers { get; } = [];

    protected internal override void Draw(Batch batch)
    {
        if (Sprite is not { Texture: { } texture } sprite) return;
        var size = sprite.Size / SpriteRenderer.SpriteUnitsPerWorldUnit;
        batch.Mask = new Mask(texture, sprite.UvArea, Transform.ToWorld2D, new Area(-size * sprite.Pivot, size));
        foreach (var masked in MaskedRenderers)
        {
            if (masked == null || !masked.Object.IsActive) continue;
            batch.Material = masked.Material;
            masked.Draw(batch);
        }
    }
}
