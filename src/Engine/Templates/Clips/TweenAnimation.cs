namespace Eightfold.Engine;

/// <summary>A tween that is defined in a template. It's started by code, or by the activation of its object.</summary>
public sealed class TweenAnimation : SceneComponent
{
    private Tween? _tween;

    public AnimatedField Field { get; set; } = AnimatedField.None;

    /// <summary>Start value; null for the current value. With <see cref="PlaysOnActivation"/>, that is the value at the first activation.</summary>
    public AnimatedValue? From { get; set; }

    public AnimatedValue To { get; set; }

    public float Seconds { get; set; } = 0.3f;

    public float Delay { get; set; }

    public Ease Ease { get; set; } = Ease.OutCubic;

    /// <summary>Number of times that the tween plays; −1 to repeat forever.</summary>
    public int PassCount { get; set; } = 1;

    /// <summary>Whether every second pass plays backwards.</summary>
    public bool Yoyo { get; set; }

    /// <summary>Whether the tween continues while the game is paused.</summary>
    public bool UsesRealTime { get; set; }

    /// <summary>Whether the tween starts each time the object is activated.</summary>
    public bool PlaysOnActivation { get; set; }

    /// <summary>Starts the tween, or restarts it if it's running.</summary>
    public Tween Play()
    {
        _tween?.Kill();
        _tween = Object.Animate(Field.Target, Field.Property, To.Numbers, Seconds).Ease(Ease).Delay(Delay).Loop(PassCount, Yoyo);
        if (UsesRealTime) _tween.InRealTime();
        if (From is { } from) _tween.From(from.Numbers);
        return _tween;
    }

    protected internal override void OnActivated()
    {
        if (!PlaysOnActivation) return;
        // Allocates nothing, and returns to the first start value. A new tween would start at the value where the last one was stopped.
        if (_tween is not null) _tween.Restart();
        else Play();
    }
}
