/*
 * Keeps one mark per entry in the input's pointer list, places the marks each frame, and writes
 * the first pointer's position and summed wheel travel as text.
 */
using System.Numerics;

namespace Eightfold;

/// <summary>Shows a marker at the position of the mouse and of each finger.</summary>
public sealed class PointerMarks : SceneComponent
{
    private readonly List<UiTransform> _marks = [];
    private Vector2 _wheel;

    [FromTemplate] private Template Mark { get; set; } = null!;
    [FromTemplate] private Text Place { get; set; } = null!;
    [FromTemplate] private Text Wheel { get; set; } = null!;

    protected override void OnEveryFrame()
    {
        var pointers = World.Input.Pointers;
        while (_marks.Count < pointers.Count) _marks.Add((UiTransform)Mark.Create(Transform).Transform);
        for (var i = 0; i < _marks.Count; i++)
        {
            // Marks beyond the current count are hidden and kept for reuse: when three pointers
            // drop to one, marks 1 and 2 are switched off.
            _marks[i].Object.ActiveSelf = i < pointers.Count;
            if (i < pointers.Count) Show(pointers[i], _marks[i]);
        }
        // Entry 0 is read as the mouse, so the list must not be empty.
        var mouse = pointers[0];
        _wheel += mouse.Wheel;
        Place.Write($"{mouse.Position.X:0}, {mouse.Position.Y:0}");
        Wheel.Write($"{_wheel.Y:0.#}");
    }

    private void Show(Pointer pointer, UiTransform mark)
    {
        mark.AnchoredPosition = Rect.InverseTransformPoint(new Vector3(Canvas.FromScreen(pointer.Position), 0)).AsVector2();
        mark.LocalScale = new Vector3(pointer.IsDown ? 1.5f : 1);
    }
}
