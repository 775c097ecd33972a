namespace Eightfold.Engine;

/// <summary>
/// Base class of everything that is drawn. Sorted by sorting layer, then by order in the layer, then by position in the
/// tree; never by depth.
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
            InvalidateSorting();
        }
    }

    public int Order
    {
        get => _order;
        set
        {
            if (_order == value) return;
            _order = value;
            InvalidateSorting();
        }
    }

    /// <summary>Shader with its values; null for the default shader.</summary>
    public Material? Material
    {
        get;
        set
        {
            field = value;
            _hasOwnMaterial = false;
        }
    }

    /// <summary>
    /// Material that belongs to this renderer alone, so that changing a value affects no other renderer. Copied on
    /// first use; null without a material.
    /// </summary>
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

    /// <summary>Bounding rectangle in world space; null if unknown.</summary>
    public virtual Area? Bounds => null;

    /// <summary>Sort key. Renderers on a canvas use the canvas's.</summary>
    internal (SortingLayer Layer, int Order) Sorting =>
        Transform is UiTransform { Scope.Canvas: { } canvas } ? canvas.Sorting : (_sortingLayer, _order);

    /// <summary>Whether another renderer draws this one as part of its own image, instead of the camera.</summary>
    internal bool IsDrawnByHost
    {
        get;
        set
        {
            field = value;
            InvalidateSorting();
        }
    }

    /// <summary>Layer as a bit, for the cameras' culling masks.</summary>
    internal int LayerBit => 1 << (Object.Layer == 0 && Transform is UiTransform ? Camera.UiLayer : Object.Layer);

    /// <summary>
    /// Adds triangles to the batch, in world space. The batch is already set to the renderer's material and its
    /// parents' clipping rectangle, without a mask. The batch skips invisible quads.
    /// </summary>
    protected internal abstract void Draw(Batch batch);

    /// <summary>Must be called when <see cref="Sorting"/> changes.</summary>
    protected internal void InvalidateSorting() => World.Scenes.TreeVersion++;
}
