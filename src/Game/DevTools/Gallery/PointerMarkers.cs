/*
 * Keeps a pool of markers and matches it to the input's pointers every frame, while two texts show
 * the mouse position and the summed wheel movement.
 */
using System.Numerics;

namespace Eightfold;

/// <summary>Shows a marker at the position of the mouse and of each finger.</summary>
public sealed class PointerMarkers : SceneComponent
{
    private readonly List<UiTransform> _markers = [];
    private Vector2 _wheelTotal;

    [FromTemplate] private Template MarkerTemplate { get; set; } = null!;
    [FromTemplate] private Text MousePosition { get; set; } = null!;
    [FromTemplate] private Text Wheel { get; set; } = null!;

    protected override void OnEveryFrame()
    {
        // Markers are added but never removed: after three pointers drop to one, three markers
        // remain and two are inactive.
        var pointers = World.Input.Pointers;
        while (_markers.Count < pointers.Count) _markers.Add((UiTransform)MarkerTemplate.Create(Transform).Transform);
        for (var i = 0; i < _markers.Count; i++)
        {
            _markers[i].Object.ActiveSelf = i < pointers.Count;
            if (i < pointers.Count) Show(pointers[i], _markers[i]);
        }
        // The first pointer is taken to be the mouse, so the list must not be empty.
        var mouse = pointers[0];
        _wheelTotal += mouse.Wheel;
        MousePosition.Write($"{mouse.Position.X:0}, {mouse.Position.Y:0}");
        Wheel.Write($"{_wheelTotal.Y:0.#}");
    }

    private void Show(Pointer pointer, UiTransform marker)
    {
        // Converts from screen to canvas and then into this object's own space, because the
        // markers are its children.
        marker.AnchoredPosition = Rect.InverseTransformPoint(new Vector3(Canvas.FromScreen(pointer.Position), 0)).AsVector2();
        marker.LocalScale = new Vector3(pointer.IsDown ? 1.5f : 1);
    }
}
