namespace Eightfold.Engine;

/// <summary>Advances every skeleton that is shown.</summary>
public sealed class SkeletonPlayer
{
    internal void Advance() { }
}
