using System.Numerics;

namespace Eightfold.Engine;

/// <summary>
/// An animation of a value over time. It starts automatically in the current frame. When its owner is deactivated, the
/// tween jumps to its end, or stops if it's endless.
/// </summary>
public abstract class Tween
{
    private const int Endless = -1;

    private Action? _onStart;
    private Action? _onUpdate;
    private Action? _onComplete;
    private Ease _ease = Engine.Ease.OutSine;
    private float _delay;
    private int _loopCount = 1;
    private bool _isYoyo;
    private bool _usesRealTime;

    private float _remainingDelay;
    private float _elapsed;
    private int _loopIndex;
    private bool _hasStarted;
    private bool _isBackward;
    private bool _isKilled;
    private bool _isRegistered;
    private long _startFrame;

    private protected Tween(SceneObject owner)
    {
        Owner = owner;
        Play(backward: false);
    }

    /// <summary>Duration of all loops in seconds, without the delay; infinite for an endless tween.</summary>
    public float Duration => _loopCount == Endless ? float.PositiveInfinity : LoopDuration * _loopCount;

    public bool IsPlaying { get; private set; }

    internal SceneObject Owner { get; }

    internal string? Name { get; private set; }

    /// <summary>Duration of one loop in seconds.</summary>
    private protected abstract float LoopDuration { get; }

    public Tween Ease(Ease ease)
    {
        _ease = ease;
        return this;
    }

    /// <summary>Sets the delay in seconds before the tween starts.</summary>
    public Tween Delay(float seconds)
    {
        _delay = _remainingDelay = seconds;
        return this;
    }

    /// <summary>Repeats the tween, endlessly by default. With <paramref name="yoyo"/>, every second loop runs backward.</summary>
    public Tween Loop(int times = Endless, bool yoyo = false)
    {
        (_loopCount, _isYoyo) = (times < 0 ? Endless : Math.Max(1, times), yoyo);
        return this;
    }

    /// <summary>Uses real time, so that the tween continues while the game is paused.</summary>
    public Tween InRealTime()
    {
        _usesRealTime = true;
        return this;
    }

    /// <summary>Names the tween, so that <see cref="TweenExtensions.KillTweens"/> can stop it.</summary>
    public Tween Named(string name)
    {
        Name = name;
        return this;
    }

    /// <summary>Sets the start value, and applies it immediately. By default, the tween starts at the current value.</summary>
    public virtual Tween From(Vector4 value) => this;

    public Tween From(float value) => From(new Vector4(value));
    public Tween From(Vector2 value) => From(new Vector4(value, 0, 0));
    public Tween From(Vector3 value) => From(new Vector4(value, 0));

    public Tween OnStart(Action call)
    {
        _onStart += call;
        return this;
    }

    public Tween OnUpdate(Action call)
    {
        _onUpdate += call;
        return this;
    }

    /// <summary>
    /// Adds a callback for the end of the tween. It's called when the tween has played to its end or is completed, but
    /// not when it's killed or has played backward.
    /// </summary>
    public Tween OnComplete(Action call)
    {
        _onComplete += call;
        return this;
    }

    /// <summary>Stops the tween at its current value.</summary>
    public void Kill()
    {
        _isKilled = true;
        StopPlaying();
        OnKilled();
    }

    /// <summary>Jumps to the end value. An endless tween stops at its current value.</summary>
    public void Complete()
    {
        if (!IsPlaying) return;
        if (_loopCount == Endless) Kill();
        else Seek(_isBackward ? 0 : Duration);
    }

    /// <summary>Continues forward from the current position, for example after the tween has played backward.</summary>
    public void PlayForward() => Play(backward: false);

    /// <summary>Plays back to the start from the current position.</summary>
    public void PlayBackward() => Play(backward: true);

    /// <summary>Plays again from the start, including the delay.</summary>
    public void Restart()
    {
        Rewind();
        Play(backward: false);
    }

    /// <summary>Stops the tween and returns to the start.</summary>
    public void Rewind()
    {
        StopPlaying();
        if (_hasStarted) ResetLoop();
        (_elapsed, _loopIndex, _remainingDelay, _hasStarted) = (0, 0, _delay, false);
    }

    /// <param name="fraction">Fraction of the change to apply, 0 to 1. Easings that overshoot go slightly beyond.</param>
    private protected abstract void Apply(float fraction);

    /// <summary>Called once the delay is over.</summary>
    private protected virtual void Begin() { }

    /// <summary>Called at the end of a loop. The next loop either runs backward or starts over.</summary>
    private protected virtual void OnLoopEnd(float fraction, bool startsOver) { }

    private protected virtual void ResetLoop() => Apply(0);

    /// <summary>Called when the tween is killed.</summary>
    private protected virtual void OnKilled() { }

    /// <returns>Whether the tween is still playing.</returns>
    internal bool Advance()
    {
        if (IsPlaying)
        {
            // The owner has been deactivated: the tween completes instead of continuing.
            if (Owner.IsDestroyed) Kill();
            else if (!Owner.IsActive) Complete();
            else Advance(_startFrame == World.Time.FrameNumber ? 0 : _usesRealTime ? (float)Clock.FrameLength : World.Time.Delta);
        }
        return _isRegistered = IsPlaying;
    }

    /// <summary>Hands the tween over to a sequence, which controls it from now on. An endless tween plays once there.</summary>
    /// <returns>Duration of the tween in the sequence, including the delay.</returns>
    internal float JoinSequence()
    {
        StopPlaying();
        _loopCount = Math.Max(1, _loopCount);
        return _delay + Duration;
    }

    /// <summary>Seeks to a time in seconds after its start in the sequence.</summary>
    internal void SeekInSequence(float seconds)
    {
        if (_isKilled || Owner.IsDestroyed || (seconds < _delay && !_hasStarted)) return;
        _isBackward = seconds - _delay < _elapsed;
        Seek(seconds - _delay);
    }

    private protected void Play(bool backward)
    {
        (_isBackward, _isKilled) = (backward, false);
        if (IsPlaying) return;
        IsPlaying = true;
        _startFrame = World.Time.FrameNumber;
        Owner.TweenCount++;
        if (_isRegistered) return;
        _isRegistered = true;
        World.Tweens.Add(this);
    }

    private void StopPlaying()
    {
        if (!IsPlaying) return;
        IsPlaying = false;
        Owner.TweenCount--;
    }

    private void Advance(float seconds)
    {
        if (_isBackward)
        {
            Seek(_elapsed - seconds);
            return;
        }
        _remainingDelay -= seconds;
        if (_remainingDelay > Clock.WaitTolerance) return;
        // The part of the frame after the end of the delay counts for the tween.
        Seek(_elapsed + Math.Min(seconds, -_remainingDelay));
    }

    private void Seek(float seconds)
    {
        if (!_hasStarted)
        {
            _hasStarted = true;
            Begin();
            InvokeListeners(_onStart);
        }
        var length = LoopDuration;
        var end = Duration;
        var isOver = _isBackward ? seconds <= Clock.WaitTolerance : seconds >= end - Clock.WaitTolerance;
        _elapsed = isOver ? (_isBackward ? 0 : end) : seconds;
        // Wraps around to keep float precision.
        if (_loopCount == Endless && length > 0) _elapsed %= 2 * length;
        var loop = length > 0 ? (int)(_elapsed / length) : 0;
        if (_loopCount != Endless) loop = Math.Min(loop, _loopCount - 1);
        if (loop != _loopIndex && !_isBackward) OnLoopEnd(_isYoyo && _loopIndex % 2 == 1 ? 0 : 1, startsOver: !_isYoyo);
        _loopIndex = loop;
        var fraction = length > 0 ? Math.Clamp(_elapsed / length - loop, 0, 1) : 1;
        if (_isYoyo && loop % 2 == 1) fraction = 1 - fraction;
        Apply(Easing.Apply(_ease, fraction));
        InvokeListeners(_onUpdate);
        if (!isOver || _isKilled) return;
        StopPlaying();
        if (!_isBackward) InvokeListeners(_onComplete);
    }

    private void InvokeListeners(Action? listeners)
    {
        try
        {
            listeners?.Invoke();
        }
        catch (Exception error)
        {
            Log.Error($"tween of {Owner.Path}: {error}");
        }
    }
}
