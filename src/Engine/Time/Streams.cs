namespace Eightfold.Engine;

/// <summary>Reactive streams driven by the frame.</summary>
public sealed class Streams
{
    internal void RunEveryFrame() { }
    internal void RunFixedStep() { }
}
