using System.Numerics;

namespace Eightfold.Engine;

/// <summary>
/// Moves the camera on its object: after a target, within bounds, along a list of stops, and with a shake on top.
/// Switched off, it leaves the camera where it stands.
/// </summary>
public sealed class CameraRig : SceneComponent
{
    private const float SecondsToScope = 0.8f;

    /// <summary>Whoever is shown so large is shown in the middle, whatever the scope.</summary>
    private const float CloseZoom = 1.5f;

    private readonly CameraShake _shake = new();
    private readonly Material _fringe = new("fringe");
    private readonly Material _curtain = new("curtain");
    private Camera? _camera;
    private float _height;
    private Vector2 _center;
    private Vector2 _ahead;
    private Vector2 _lastGoal;
    private bool _isPlaced;
    private (float Left, float Right) _kept;
    private float _keeping;

    public Transform? Target { get; set; }

    /// <summary>From the target to the middle of the picture.</summary>
    public Vector2 Offset { get; set; }

    /// <summary>Seconds by which it lags behind, sideways and upwards; 0 sticks to the target.</summary>
    public Vector2 Smoothness { get; set; } = new(0.12f, 0.18f);

    /// <summary>World units by which it lags behind at most when the target rises: who leaps up stays in the picture.</summary>
    public float MostLag { get; set; } = float.PositiveInfinity;

    /// <summary>How far it looks ahead of a target that moves, sideways and upwards.</summary>
    public Vector2 LookAhead { get; set; }

    /// <summary>What the picture never shows more of; null for no bound.</summary>
    public float? Left { get; set; }

    public float? Right { get; set; }

    public float? Bottom { get; set; }

    public float? Top { get; set; }

    /// <summary>What matters for now: the picture follows its target only as far as it shows nothing else. It gets there and back without haste.</summary>
    public (float Left, float Right)? Scope { get; set; }

    /// <summary>2 shows everything twice as large.</summary>
    public float Zoom { get; set; } = 1;

    /// <summary>The same on top of that, for who takes a closer look whatever the game shows: the target stays where it is seen.</summary>
    public float Closeness { get; set; } = 1;

    /// <summary>Splits the colours at the edges of the picture, 0 to 1.</summary>
    public float Fringe { get; set; }

    /// <summary>Stops to show before it returns to its target.</summary>
    public Cinematic Cinematic { get; set; } = new();

    /// <summary>The middle of the picture, without the shake.</summary>
    public Vector2 Center => _center;

    /// <summary>Goes to its target at once: at the start, or when that was placed anew.</summary>
    public void Snap() => _isPlaced = false;

    /// <summary>Shakes on top of what already shakes.</summary>
    public void Shake(ShakeStrength strength) => _shake.Start(strength);

    /// <summary>Zooms over so many seconds.</summary>
    public Tween ZoomTo(float zoom, float seconds) => Object.Count(Zoom, zoom, seconds, value => Zoom = value).Named("zoom").Ease(Ease.InOutSine);

    /// <summary>Looks closer over so many seconds, also while the game stands still.</summary>
    public Tween LookCloser(float closeness, float seconds) =>
        Object.Count(Closeness, closeness, seconds, value => Closeness = value).InRealTime().Named("closeness").Ease(Ease.OutSine);

    /// <summary>Opens the picture out of black.</summary>
    public Tween Enter(float seconds = 0.6f) => Draw(1, 0, seconds);

    /// <summary>Closes it.</summary>
    public Tween Exit(float seconds = 0.6f) => Draw(0, 1, seconds);

    protected internal override void OnActivated()
    {
        _camera = Object.Get<Camera>();
        if (_camera is not { } camera) return;
        _height = camera.Height;
        _center = Transform.Position.AsVector2();
        _isPlaced = false;
    }

    protected internal override void OnLateFrame()
    {
        if (_camera is not { } camera || camera == null) return;
        var delta = World.Time.Delta;
        if (!Cinematic.Advance(delta, ref _center, out var zoom)) Follow(delta, camera.Size.X / 2);
        camera.Height = _height / Math.Max(0.05f, Zoom * Closeness * zoom);
        _center = Bound(_center, camera.Size / 2);

        _shake.Advance((float)Clock.FrameLength);
        var place = LookCloser() + _shake.Offset;
        Transform.Place(new Vector3(place, Transform.Position.Z), Rotations.FromEuler(0, 0, _shake.Turn));
        Show(camera, _fringe, Fringe);
        Show(camera, _curtain, _curtain.Get("amount").X);
    }

    private Vector2 LookCloser()
    {
        if (Closeness == 1 || Target is not { } target || target == null) return _center;
        var eye = target.DrawnPosition.AsVector2();
        return eye + (_center - eye) / Closeness;
    }

    private void Follow(float delta, float half)
    {
        if (Target is not { } target || target == null) return;
        var goal = target.DrawnPosition.AsVector2() + Offset;
        if (_isPlaced && delta > 0)
        {
            // Looks the way the target goes, however fast it does.
            var way = goal - _lastGoal;
            var sense = new Vector2(Sense(way.X / delta), Sense(way.Y / delta));
            _ahead += (sense * LookAhead - _ahead) * Share(delta, 0.35f);
        }
        _lastGoal = goal;
        goal += _ahead;
        goal.X = KeepToScope(goal.X, half, delta);
        _center = _isPlaced
            ? _center + (goal - _center) * new Vector2(Share(delta, Smoothness.X), Share(delta, Smoothness.Y))
            : goal;
        _center.Y = Math.Max(_center.Y, goal.Y - MostLag);
        _isPlaced = true;
    }

    /// <summary>It leaves one scope before it turns to the next.</summary>
    private float KeepToScope(float x, float half, float delta)
    {
        if (_keeping == 0 && Scope is { } next) _kept = next;
        _keeping = Math.Clamp(_keeping + (Scope == _kept ? delta : -delta) / SecondsToScope, 0, 1);
        var share = Easing.Apply(Ease.InOutSine, _keeping) * Math.Clamp((CloseZoom - Zoom) / (CloseZoom - 1), 0, 1);
        return float.Lerp(x, Bound(x, _kept.Left + half, _kept.Right - half), share);
    }

    private Vector2 Bound(Vector2 center, Vector2 half) => new(
        Bound(center.X, Left + half.X, Right - half.X),
        Bound(center.Y, Bottom + half.Y, Top - half.Y));

    /// <summary>Between bounds that are narrower than the picture it stays in the middle.</summary>
    private static float Bound(float value, float? least, float? most)
    {
        if (least > most) return (least.Value + most.Value) / 2;
        return Math.Clamp(value, least ?? float.MinValue, most ?? float.MaxValue);
    }

    /// <summary>The share of the way that is gone in this frame: the same at every length of it.</summary>
    private static float Share(float delta, float lag) => lag <= 0 ? 1 : 1 - MathF.Exp(-delta / lag);

    private static float Sense(float speed) => MathF.Abs(speed) < 0.5f ? 0 : MathF.Sign(speed);

    private Tween Draw(float from, float to, float seconds)
    {
        _curtain.Set("amount", from);
        return Object.Count(from, to, seconds, value => _curtain.Set("amount", value)).InRealTime().Named("curtain").Ease(Ease.InOutSine);
    }

    /// <summary>A pass that changes nothing would still cost a picture.</summary>
    private static void Show(Camera camera, Material pass, float amount)
    {
        pass.Set("amount", amount);
        if (amount > 0 == camera.Passes.Contains(pass)) return;
        if (amount > 0) camera.Passes.Add(pass);
        else camera.Passes.Remove(pass);
    }
}
