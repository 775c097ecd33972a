using System.Numerics;

namespace Eightfold.Engine;

/// <summary>A component that follows a pointer which went down on its element or its children and then moved.</summary>
public interface IDragTarget
{
    /// <summary>A pointer went down that may come to drag it.</summary>
    void OnTouch(Pointer pointer) { }

    /// <summary>Answers false to leave this drag to what lies above in the tree.</summary>
    /// <param name="move">Since the press, in units of the canvas.</param>
    bool OnDragBegin(Pointer pointer, Vector2 move);

    /// <param name="move">Since the last call, in units of the canvas.</param>
    void OnDrag(Pointer pointer, Vector2 move);

    void OnDragEnd(Pointer pointer);
}
