using System.Numerics;

namespace Eightfold.Engine;

/// <summary>Sequence of camera stops: the camera moves to each of them and holds there for a time.</summary>
public sealed class Cinematic
{
    /// <summary>Rounding tolerance for comparing times, in seconds.</summary>
    private const float Tolerance = 0.001f;

    /// <summary>Fraction of the previous movement that remains after each frame, so that a moving camera doesn't stop suddenly.</summary>
    private const float SlowdownRate = 0.89f;

    private int _stopIndex = -1;
    private float _elapsedSeconds;
    private Vector2 _startCenter;

    /// <summary>Movement of the camera per frame that remains from before the stop.</summary>
    private Vector2 _previousMovement;
    private float _startZoom = 1;
    private float _zoom = 1;
    private bool _isReached;
    private Action? _onEnded;

    public List<CameraStop> Stops { get; } = [];

    public bool IsPlaying => _stopIndex >= 0;

    /// <summary>Plays the sequence from the first stop.</summary>
    /// <param name="onEnded">Called after the hold time of the last stop, or when <see cref="Cancel"/> ends the sequence early.</param>
    public void Play(Action? onEnded = null)
    {
        _onEnded = onEnded;
        if (Stops.Count == 0) End();
        else BeginStop(0);
    }

    /// <summary>Ends the sequence early. The camera returns to its target.</summary>
    public void Cancel()
    {
        if (IsPlaying) End();
    }

    /// <param name="lastMovement">Movement of the camera in the last frame.</param>
    /// <returns>False when no sequence is playing, so that the camera can follow its target.</returns>
    internal bool Advance(float delta, Vector2 lastMovement, ref Vector2 center, out float zoom)
    {
        if (!IsPlaying)
        {
            // Zooms back to normal while the camera returns to its target.
            zoom = _zoom += (1 - _zoom) * Math.Min(1, delta * 5);
            return false;
        }
        if (_elapsedSeconds == 0) (_startCenter, _previousMovement) = (center, lastMovement);
        if (delta > 0) _startCenter += _previousMovement *= SlowdownRate;
        var stop = Stops[_stopIndex];
        _elapsedSeconds += delta;
        var progress = stop.MoveSeconds <= 0 ? 1 : Easing.Apply(stop.Ease, Math.Min(1, _elapsedSeconds / stop.MoveSeconds));
        if (stop.Target is { } target && target != null) center = Vector2.Lerp(_startCenter, target.DrawnPosition.AsVector2() + stop.Offset, progress);
        zoom = _zoom = float.Lerp(_startZoom, stop.Zoom, progress);
        if (_elapsedSeconds + Tolerance >= stop.MoveSeconds && !_isReached)
        {
            _isReached = true;
            if (stop.OnReached is { } reached) Log.Guard(reached, "callback of a camera stop");
        }
        // The callback may have stopped or restarted the sequence.
        if (IsPlaying && _isReached && _elapsedSeconds + Tolerance >= stop.MoveSeconds + stop.HoldSeconds)
        {
            if (_stopIndex + 1 < Stops.Count) BeginStop(_stopIndex + 1);
            else End();
        }
        return true;
    }

    private void BeginStop(int index)
    {
        (_stopIndex, _elapsedSeconds, _startZoom, _isReached) = (index, 0, _zoom, false);
    }

    private void End()
    {
        _stopIndex = -1;
        var onEnded = _onEnded;
        _onEnded = null;
        if (onEnded is not null) Log.Guard(onEnded, "callback of a cinematic");
    }
}

/// <summary>A stop of a camera sequence. The camera moves there in <see cref="MoveSeconds"/> seconds and stays for <see cref="HoldSeconds"/> seconds.</summary>
public sealed record CameraStop(Transform? Target)
{
    public CameraStop() : this(Target: null) { }

    /// <summary>Offset from the target to the centre of the view.</summary>
    public Vector2 Offset { get; init; }
    public float MoveSeconds { get; init; } = 1;
    public float HoldSeconds { get; init; } = 1;
    public float Zoom { get; init; } = 1;
    public Ease Ease { get; init; } = Ease.InOutSine;

    /// <summary>Called when the camera has arrived.</summary>
    public Action? OnReached { get; init; }
}
