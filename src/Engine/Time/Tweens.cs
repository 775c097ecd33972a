namespace Eightfold.Engine;

/// <summary>Moves, turns, fades and counts over time.</summary>
public sealed class Tweens
{
    internal void Advance() { }
}
