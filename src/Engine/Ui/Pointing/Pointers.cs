using System.Numerics;

namespace Eightfold.Engine;

/// <summary>Offers each press to the user interface first; what it takes never reaches the game below.</summary>
public sealed class Pointers
{
    private readonly List<PointerPath> _paths = [];

    /// <summary>The control that keys and gamepad work on.</summary>
    public Focus Focus { get; } = new();

    /// <summary>Several fingers press at a time. Without, a finger presses nothing while another one does.</summary>
    public bool IsMultiTouch { get; set; } = true;

    /// <summary>The uppermost graphic that a press at this point of the window would reach, as drawn last; or null.</summary>
    [return: AliveOrNull]
    public Graphic? At(Vector2 pixels)
    {
        var drawn = World.Painter.Drawn;
        Canvas? canvas = null;
        var point = Vector2.Zero;
        for (var i = drawn.Length - 1; i >= 0; i--)
        {
            if (drawn[i] is not Graphic { TakesPointer: true, IsActive: true, Canvas: { } own } graphic) continue;
            if (!ReferenceEquals(own, canvas)) point = (canvas = own).Camera.FromScreen(pixels);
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
                PathOf(pointers[i]).Follow();
            }
            catch (Exception error)
            {
                Log.Error($"a press: {error}");
            }
    }

    internal bool MayPress(Pointer pointer)
    {
        if (IsMultiTouch) return true;
        foreach (var other in World.Input.Pointers)
            if (other is { IsDown: true, IsTaken: true } && other != pointer)
                return false;
        return true;
    }

    private PointerPath PathOf(Pointer pointer)
    {
        foreach (var path in _paths)
            if (ReferenceEquals(path.Pointer, pointer)) return path;
        _paths.RemoveAll(static path => path.IsOver);
        var added = new PointerPath(pointer);
        _paths.Add(added);
        return added;
    }
}
