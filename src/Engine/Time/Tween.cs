using System.Numerics;

namespace Eightfold.Engine;

/// <summary>
/// A change that takes time. It starts by itself in this frame; hiding its owner completes it, or ends it if it
/// is endless.
/// </summary>
public abstract class Tween
{
    private const int Endless = -1;

    private Action? _onStart;
    private Action? _onUpdate;
    private Action? _onComplete;
    private Ease _ease = Engine.Ease.OutSine;
    private float _delay;
    private int _loops = 1;
    private bool _yoyo;
    private bool _isReal;

    private float _delayLeft;
    private float _at;
    private int _loop;
    private bool _hasStarted;
    private bool _isBackward;
    private bool _isKilled;
    private bool _isListed;
    private long _startedIn;

    private protected Tween(SceneObject owner)
    {
        Owner = owner;
        Play(backward: false);
    }

    /// <summary>Seconds of all its loops, without the delay; infinite for an endless one.</summary>
    public float Duration => _loops == Endless ? float.PositiveInfinity : Length * _loops;

    public bool IsPlaying { get; private set; }

    internal SceneObject Owner { get; }

    internal string? Name { get; private set; }

    /// <summary>Seconds of one loop.</summary>
    private protected abstract float Length { get; }

    public Tween Ease(Ease ease)
    {
        _ease = ease;
        return this;
    }

    /// <summary>Seconds before it starts.</summary>
    public Tween Delay(float seconds)
    {
        _delay = _delayLeft = seconds;
        return this;
    }

    /// <summary>Plays it so many times, or without end; <paramref name="yoyo"/> goes back every second time.</summary>
    public Tween Loop(int times = Endless, bool yoyo = false)
    {
        (_loops, _yoyo) = (times < 0 ? Endless : Math.Max(1, times), yoyo);
        return this;
    }

    /// <summary>Goes on while the game is paused.</summary>
    public Tween InRealTime()
    {
        _isReal = true;
        return this;
    }

    /// <summary>A name to kill it by, among the tweens of its owner.</summary>
    public Tween Named(string name)
    {
        Name = name;
        return this;
    }

    /// <summary>Where it begins, set at once, instead of where the value stands when it starts.</summary>
    public virtual Tween From(Vector4 value) => this;

    public Tween From(float value) => From(new Vector4(value));
    public Tween From(Vector2 value) => From(new Vector4(value, 0, 0));
    public Tween From(Vector3 value) => From(new Vector4(value, 0));
    public Tween From(Color value) => From(value.AsVector());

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

    /// <summary>Told when it has played through or is completed, never when it is killed or has played backward.</summary>
    public Tween OnComplete(Action call)
    {
        _onComplete += call;
        return this;
    }

    /// <summary>Ends it where it is.</summary>
    public void Kill()
    {
        _isKilled = true;
        Rest();
        Leave();
    }

    /// <summary>Jumps to where it goes; an endless one just ends.</summary>
    public void Complete()
    {
        if (!IsPlaying) return;
        if (_loops == Endless) Kill();
        else Seek(_isBackward ? 0 : Duration);
    }

    /// <summary>On from where it stands, also after it has played backward.</summary>
    public void PlayForward() => Play(backward: false);

    /// <summary>Back to its beginning from where it stands.</summary>
    public void PlayBackward() => Play(backward: true);

    /// <summary>From its beginning, delay included, whether it has ended or not.</summary>
    public void Restart()
    {
        Rewind();
        Play(backward: false);
    }

    /// <summary>Stands at its beginning and waits.</summary>
    public void Rewind()
    {
        Rest();
        if (_hasStarted) StartOver();
        (_at, _loop, _delayLeft, _hasStarted) = (0, 0, _delay, false);
    }

    /// <param name="share">0 to 1 of its way, or a little beyond where the ease swings over.</param>
    private protected abstract void Show(float share);

    /// <summary>Called once the delay is over.</summary>
    private protected virtual void Begin() { }

    /// <summary>A loop has come to its last share; the next one turns back from there, or starts over.</summary>
    private protected virtual void EndLoop(float share, bool startsOver) { }

    private protected virtual void StartOver() => Show(0);

    /// <summary>It was killed on its way.</summary>
    private protected virtual void Leave() { }

    /// <returns>Whether it goes on.</returns>
    internal bool Advance()
    {
        if (IsPlaying)
        {
            // Hidden things don't move: they are where they were going.
            if (Owner.IsDestroyed) Kill();
            else if (!Owner.IsActive) Complete();
            else Advance(_startedIn == World.Time.FrameNumber ? 0 : _isReal ? (float)Clock.FrameLength : World.Time.Delta);
        }
        return _isListed = IsPlaying;
    }

    /// <summary>Hands it to a sequence, which moves it from now on; there it ends, even if it was endless.</summary>
    /// <returns>Its length there.</returns>
    internal float JoinSequence()
    {
        Rest();
        _loops = Math.Max(1, _loops);
        return _delay + Duration;
    }

    /// <summary>Moves it as part of a sequence, to so many seconds after its turn came.</summary>
    internal void Follow(float seconds)
    {
        if (_isKilled || Owner.IsDestroyed || (seconds < _delay && !_hasStarted)) return;
        _isBackward = seconds - _delay < _at;
        Seek(seconds - _delay);
    }

    private protected void Play(bool backward)
    {
        (_isBackward, _isKilled) = (backward, false);
        if (IsPlaying) return;
        IsPlaying = true;
        _startedIn = World.Time.FrameNumber;
        Owner.TweenCount++;
        if (_isListed) return;
        _isListed = true;
        World.Tweens.Add(this);
    }

    private void Rest()
    {
        if (!IsPlaying) return;
        IsPlaying = false;
        Owner.TweenCount--;
    }

    private void Advance(float seconds)
    {
        if (_isBackward)
        {
            Seek(_at - seconds);
            return;
        }
        _delayLeft -= seconds;
        if (_delayLeft > Clock.Tolerance) return;
        // What the frame had left after the delay belongs to the tween.
        Seek(_at + Math.Min(seconds, -_delayLeft));
    }

    private void Seek(float at)
    {
        if (!_hasStarted)
        {
            _hasStarted = true;
            Begin();
            Call(_onStart);
        }
        var length = Length;
        var end = Duration;
        var isOver = _isBackward ? at <= Clock.Tolerance : at >= end - Clock.Tolerance;
        _at = isOver ? (_isBackward ? 0 : end) : at;
        // An endless one begins again before its time grows too large to be exact.
        if (_loops == Endless && length > 0) _at %= 2 * length;
        var loop = length > 0 ? (int)(_at / length) : 0;
        if (_loops != Endless) loop = Math.Min(loop, _loops - 1);
        if (loop != _loop && !_isBackward) EndLoop(_yoyo && _loop % 2 == 1 ? 0 : 1, startsOver: !_yoyo);
        _loop = loop;
        var share = length > 0 ? Math.Clamp(_at / length - loop, 0, 1) : 1;
        if (_yoyo && loop % 2 == 1) share = 1 - share;
        Show(Easing.Apply(_ease, share));
        Call(_onUpdate);
        if (!isOver || _isKilled) return;
        Rest();
        if (!_isBackward) Call(_onComplete);
    }

    private void Call(Action? listeners)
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
