namespace Eightfold.Engine;

/// <summary>All colliders: casts, overlaps and contacts.</summary>
public sealed class Collisions
{
    internal void Step() { }
}
