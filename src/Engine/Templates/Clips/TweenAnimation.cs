namespace Eightfold.Engine;

/// <summary>A tween that a template describes and code starts.</summary>
public sealed class TweenAnimation : SceneComponent
{
    private Tween? _tween;

    public AnimatedField Field { get; set; } = AnimatedField.Nothing;

    /// <summary>Where it begins; where the value stands unless written.</summary>
    public Amount? From { get; set; }

    public Amount To { get; set; }

    public float Seconds { get; set; } = 0.3f;

    public float Delay { get; set; }

    public Ease Ease { get; set; } = Ease.OutCubic;

    /// <summary>How often it plays; −1 for without end.</summary>
    public int Times { get; set; } = 1;

    /// <summary>Goes back every second time.</summary>
    public bool Yoyo { get; set; }

    /// <summary>Goes on while the game is paused.</summary>
    public bool RealTime { get; set; }

    /// <summary>Starts whenever the object is switched on.</summary>
    public bool OnActivation { get; set; }

    /// <summary>Starts it, from its beginning if it ran already.</summary>
    public Tween Play()
    {
        _tween?.Kill();
        _tween = Object.Animate(Field.Target, Field.Property, To.Numbers, Seconds).Ease(Ease).Delay(Delay).Loop(Times, Yoyo);
        if (RealTime) _tween.InRealTime();
        if (From is { } from) _tween.From(from.Numbers);
        return _tween;
    }

    protected internal override void OnActivated()
    {
        if (!OnActivation) return;
        // What comes out of a pool again and again moves the same way each time.
        if (_tween is not null && From is not null) _tween.Restart();
        else Play();
    }
}
