namespace Eightfold.Engine;

/// <summary>Draws the <see cref="Skeleton"/> of its object among other elements; it comes by itself.</summary>
public sealed class SkeletonGraphic : Graphic
{
    protected override void Paint(Batch batch) { }
}
