using System.Numerics;

namespace Eightfold.Engine;

/// <summary>
/// A change that takes time. It starts by itself in this frame; hiding its owner completes it, or ends it if it
/// is endless.
/// </summary>
public class Tween
{
    public Tween Ease(Ease ease) => this;

    /// <summary>Seconds before it starts.</summary>
    public Tween Delay(float seconds) => this;

    /// <summary>Plays it so many times, or without end; <paramref name="yoyo"/> goes back every second time.</summary>
    public Tween Loop(int times = -1, bool yoyo = false) => this;

    /// <summary>Goes on while the game is paused.</summary>
    public Tween InRealTime() => this;

    /// <summary>A name to kill it by; a new tween doesn't end an old one of the same name.</summary>
    public Tween Named(string name) => this;

    /// <summary>Where it begins, set at once, instead of where the value stands when it starts.</summary>
    public Tween From(Vector4 value) => this;

    public Tween From(float value) => From(new Vector4(value));
    public Tween From(Vector2 value) => From(new Vector4(value, 0, 0));
    public Tween From(Vector3 value) => From(new Vector4(value, 0));
    public Tween From(Color value) => From(value.AsVector());

    public Tween OnStart(Action call) => this;
    public Tween OnUpdate(Action call) => this;

    /// <summary>Told when it has played through or is completed, never when it is killed.</summary>
    public Tween OnComplete(Action call) => this;

    /// <summary>Seconds of all its finite loops, without the delay.</summary>
    public float Duration => 0;

    public bool IsPlaying => false;

    /// <summary>Ends it where it is.</summary>
    public void Kill() { }

    /// <summary>Jumps to its end.</summary>
    public void Complete() { }

    public void PlayForward() { }
    public void PlayBackward() { }

    /// <summary>Plays it from its beginning, also after it has ended.</summary>
    public void Restart() { }
}
