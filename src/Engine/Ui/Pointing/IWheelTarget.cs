using System.Numerics;

namespace Eightfold.Engine;

/// <summary>A component that is turned by the wheel while the pointer is over it.</summary>
public interface IWheelTarget
{
    /// <summary>Answers false to leave it to what lies above in the tree.</summary>
    bool OnWheel(Vector2 notches);
}
