using System.Numerics;

namespace Eightfold.Engine;

/// <summary>Component that handles drags which start on its element or its children.</summary>
public interface IDragTarget
{
    /// <summary>Called when a pointer goes down that may start a drag.</summary>
    void OnTouch(Pointer pointer) { }

    /// <summary>
    /// Returns false to pass this drag on to the next target above in the tree. If none accepts it, all are called again
    /// in the next frame.
    /// </summary>
    /// <param name="move">Movement since the press, in canvas units. May be reduced to its smaller component, for diagonal drags.</param>
    bool OnDragBegin(Pointer pointer, Vector2 move);

    /// <param name="move">Movement since the last call, in canvas units.</param>
    void OnDrag(Pointer pointer, Vector2 move);

    void OnDragEnd(Pointer pointer);
}
