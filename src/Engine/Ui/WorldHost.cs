using System.Numerics;

namespace Eightfold.Engine;

/// <summary>
/// Shows things of the world inside the user interface: particles, sprites, skeletons, on its object or below. Their
/// units are those of the world, and they are drawn in its place of the tree.
/// </summary>
public sealed class WorldHost : SceneComponent
{
    private readonly List<Renderer> _guests = [];
    private int _treeVersion = -1;

    /// <summary>Units of the canvas for one of the world.</summary>
    public float Scale { get; set; } = 100;

    protected internal override void OnCreated() => Transform.LocalScale = new Vector3(Scale);

    /// <summary>Guests come and go; the canvas sorts them as if they were its own.</summary>
    protected internal override void OnLateFrame()
    {
        if (_treeVersion == World.Scenes.TreeVersion || Rect.Scope.Canvas is not { } canvas) return;
        _guests.Clear();
        Object.GetAllInChildren(_guests);
        foreach (var guest in _guests)
        {
            guest.Object.Layer = canvas.Object.Layer == 0 ? Camera.UiLayer : canvas.Object.Layer;
            (guest.SortingLayer, guest.Order) = canvas.Sorting;
        }
        _treeVersion = World.Scenes.TreeVersion;
    }
}
