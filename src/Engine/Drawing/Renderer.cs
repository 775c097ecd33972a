namespace Eightfold.Engine;

/// <summary>
/// Something that is drawn. Order: sorting layer, then order in the layer, then place in the tree; depth never counts.
/// </summary>
public abstract class Renderer : SceneComponent
{
    public int SortingLayer { get; set; }

    public int Order { get; set; }

    /// <summary>Puts its triangles into the batch, in world units (or those of its canvas).</summary>
    protected internal abstract void Draw(Batch batch);
}
