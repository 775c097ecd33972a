using System.Numerics;

namespace Eightfold.Engine;

/// <summary>
/// Shows things of the world inside the user interface: skeletons, particles, sprites. They stand below its element,
/// at its pivot, in their own units, and are drawn in its place of the tree.
/// </summary>
public sealed class WorldHost : SceneComponent
{
    private readonly List<Renderer> _guests = [];
    private int _treeVersion = -1;

    /// <summary>Units of the canvas for one of the world.</summary>
    public float Scale { get; set; } = 100;

    /// <summary>What the guests are children of.</summary>
    public Transform Place { get; private set; } = null!;

    protected internal override void OnCreated()
    {
        Place = new SceneObject("guests", Transform).Transform;
        Place.LocalScale = new Vector3(Scale);
    }

    protected internal override void OnLateFrame()
    {
        if (_treeVersion == World.Scenes.TreeVersion || Rect.Scope.Canvas is not { } canvas) return;
        _guests.Clear();
        Place.Object.GetAllInChildren(_guests);
        foreach (var guest in _guests)
        {
            guest.Object.Layer = canvas.Object.Layer == 0 ? Camera.UiLayer : canvas.Object.Layer;
            guest.SortingLayer = canvas.SortingLayer;
            guest.Order = canvas.Order;
        }
        _treeVersion = World.Scenes.TreeVersion;
    }
}
