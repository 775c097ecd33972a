namespace Eightfold.Engine;

/// <summary>Draws the <see cref="Skeleton"/> of its object in the UI. Added automatically.</summary>
public sealed class SkeletonGraphic : Graphic
{
    private Skeleton? _skeleton;

    protected internal override bool IsLoaded => Object.Get<Skeleton>()?.IsSkinReady != false;

    protected override void Paint(Batch batch)
    {
        if (_skeleton == null) _skeleton = Object.Get<Skeleton>();
        if (_skeleton != null) _skeleton.Draw(batch, Tint * _skeleton.Color);
    }
}
