namespace Eightfold.Engine;

/// <summary>
/// Something that is drawn. Order: sorting layer, then order in the layer, then place in the tree; depth never counts.
/// </summary>
public abstract class Renderer : SceneComponent
{
    private SortingLayer _sortingLayer;
    private int _order;
    private bool _hasOwnMaterial;

    public SortingLayer SortingLayer
    {
        get => _sortingLayer;
        set
        {
            if (_sortingLayer == value) return;
            _sortingLayer = value;
            OrderChanged();
        }
    }

    public int Order
    {
        get => _order;
        set
        {
            if (_order == value) return;
            _order = value;
            OrderChanged();
        }
    }

    /// <summary>The shader it is drawn with, and its values; null for the plain one.</summary>
    public Material? Material
    {
        get;
        set
        {
            field = value;
            _hasOwnMaterial = false;
        }
    }

    /// <summary>Its material for it alone, so that a new value changes nobody else; null while it has none.</summary>
    public Material? OwnMaterial
    {
        get
        {
            if (_hasOwnMaterial || Material is null) return Material;
            Material = Material.Copy();
            _hasOwnMaterial = true;
            return Material;
        }
    }

    /// <summary>What it covers in world units (or those of its canvas); null when it can't tell.</summary>
    public virtual Area? Bounds => null;

    /// <summary>Where it is sorted in: with all that lies on the same canvas, if it does.</summary>
    internal (SortingLayer Layer, int Order) Sorting =>
        Transform is UiTransform { Scope.Canvas: { } canvas } ? canvas.Sorting : (_sortingLayer, _order);

    /// <summary>Another renderer draws it in its own picture; the camera doesn't.</summary>
    internal bool IsHosted
    {
        get;
        set
        {
            field = value;
            OrderChanged();
        }
    }

    /// <summary>The bit of the layer by which cameras choose what they show.</summary>
    internal int IsSeenOn => 1 << (Object.Layer == 0 && Transform is UiTransform ? Camera.UiLayer : Object.Layer);

    /// <summary>
    /// Puts its triangles into the batch, in world units (or those of its canvas). The batch arrives with the
    /// renderer's material, clipped as its parents want, and without mask; it drops quads that nobody sees.
    /// </summary>
    protected internal abstract void Draw(Batch batch);

    /// <summary>To be called when <see cref="Sorting"/> answers something new.</summary>
    protected internal void OrderChanged() => World.Scenes.TreeVersion++;
}
