namespace Eightfold.Engine;

/// <summary>Tweens, pauses and calls one after another; more can be added while it runs.</summary>
public sealed class Sequence : Tween
{
    public Sequence Then(Tween tween) => this;
    public Sequence Then(Action call) => this;
    public Sequence Pause(float seconds) => this;

    /// <summary>Beside what was added last.</summary>
    public Sequence With(Tween tween) => this;
}
