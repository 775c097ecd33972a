namespace Eightfold.Engine;

/// <summary>Sounds and music on two groups.</summary>
public sealed class Mixer
{
    internal void Advance() { }
}
