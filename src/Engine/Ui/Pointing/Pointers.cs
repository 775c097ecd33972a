using System.Numerics;

namespace Eightfold.Engine;

/// <summary>Dispatches presses to the user interface first. Those that it handles never reach the game.</summary>
public sealed class Pointers
{
    private readonly List<PointerTracker> _trackers = [];

    /// <summary>Focus of keyboard and gamepad.</summary>
    public Focus Focus { get; } = new();

    /// <summary>Whether several fingers can press at the same time. If false, a finger is ignored while another one is pressing.</summary>
    public bool IsMultiTouch { get; set; } = true;

    /// <summary>Returns the topmost graphic that a press at this pixel of the window would hit, in the last drawing order; null for none.</summary>
    [return: AliveOrNull]
    public Graphic? GraphicAt(Vector2 pixels)
    {
        var drawn = World.Painter.DrawnRenderers;
        Canvas? canvas = null;
        var point = Vector2.Zero;
        for (var i = drawn.Length - 1; i >= 0; i--)
        {
            if (drawn[i] is not Graphic { TakesPointer: true, IsActive: true, Canvas: { } graphicCanvas } graphic) continue;
            if (!ReferenceEquals(graphicCanvas, canvas)) point = (canvas = graphicCanvas).Camera.FromScreen(pixels);
            if (graphic.IsHitAt(point)) return graphic;
        }
        return null;
    }

    internal void Dispatch()
    {
        var pointers = World.Input.Pointers;
        for (var i = 0; i < pointers.Count; i++)
            try
            {
                TrackerOf(pointers[i]).Update();
            }
            catch (Exception error)
            {
                Log.Error($"pointer: {error}");
            }
    }

    /// <summary>Ends all presses and drags without a click.</summary>
    internal void CancelPresses()
    {
        foreach (var tracker in _trackers) tracker.CancelPress();
        Focus.CancelPress();
    }

    internal bool CanPress(Pointer pointer)
    {
        if (IsMultiTouch) return true;
        foreach (var other in World.Input.Pointers)
            if (other is { IsDown: true, IsHandled: true } && other != pointer)
                return false;
        return true;
    }

    private PointerTracker TrackerOf(Pointer pointer)
    {
        foreach (var tracker in _trackers)
            if (ReferenceEquals(tracker.Pointer, pointer)) return tracker;
        _trackers.RemoveAll(static tracker => tracker.IsFinished);
        var added = new PointerTracker(pointer);
        _trackers.Add(added);
        return added;
    }
}
