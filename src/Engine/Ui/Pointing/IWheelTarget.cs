using System.Numerics;

namespace Eightfold.Engine;

/// <summary>Component that handles the mouse wheel while the pointer is over it.</summary>
public interface IWheelTarget
{
    /// <summary>Returns false to pass the event on to the next target above in the tree.</summary>
    bool OnWheel(Vector2 notches);
}
