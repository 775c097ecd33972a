using System.Numerics;

namespace Eightfold.Engine;

/// <summary>
/// Moves the camera on its object: it follows a target within bounds, plays cinematics, and shakes. While disabled, it
/// leaves the camera in place.
/// </summary>
public sealed class CameraRig : SceneComponent
{
    private const float FocusBlendSeconds = 0.8f;

    /// <summary>Duration of the transition to another target, in real time.</summary>
    private const float TargetBlendSeconds = 0.35f;

    /// <summary>From this zoom on, the target stays centred and <see cref="FocusRange"/> is ignored.</summary>
    private const float CenteringZoom = 1.5f;

    private readonly CameraShake _shake = new();
    private readonly Material _aberrationMaterial = new("fringe");
    private readonly Material _fadeMaterial = new("curtain");
    private Camera? _camera;
    private float _unzoomedHeight;
    private Vector2 _center;
    private Vector2 _lookAheadOffset;
    private Vector2 _lastDestination;
    private Vector2 _lastMovement;
    private Transform? _lastTarget;

    /// <summary>Offset to the previous target, and progress of the transition from there, 0 to 1.</summary>
    private Vector2 _previousTargetOffset;
    private float _targetBlend;
    private bool _isPositioned;
    private (float Left, float Right) _activeFocusRange;
    private float _focusBlend;

    public Transform? Target { get; set; }

    /// <summary>Offset from the target to the centre of the view.</summary>
    public Vector2 Offset { get; set; }

    /// <summary>Smoothing time in seconds, horizontally and vertically; 0 follows the target exactly.</summary>
    public Vector2 SmoothingSeconds { get; set; } = new(0.12f, 0.18f);

    /// <summary>Maximum distance in world units by which the camera lags below a rising target, so that a jumping hero stays in view.</summary>
    public float MaxLag { get; set; } = float.PositiveInfinity;

    /// <summary>Look-ahead distance for a moving target, horizontally and vertically.</summary>
    public Vector2 LookAhead { get; set; }

    /// <summary>Left bound of the view in world units; null for none.</summary>
    public float? Left { get; set; }

    /// <summary>Right bound of the view; null for none.</summary>
    public float? Right { get; set; }

    /// <summary>Lower bound of the view; null for none.</summary>
    public float? Bottom { get; set; }

    /// <summary>Upper bound of the view; null for none.</summary>
    public float? Top { get; set; }

    /// <summary>
    /// Horizontal range that the view should stay within for now, such as a closed arena. The camera blends in and out
    /// of it smoothly.
    /// </summary>
    public (float Left, float Right)? FocusRange { get; set; }

    /// <summary>Magnification: 2 shows everything twice as large.</summary>
    public float Zoom { get; set; } = 1;

    /// <summary>Additional zoom for a close-up, multiplied with <see cref="Zoom"/>. The target stays where it is on the screen.</summary>
    public float CloseUpZoom { get; set; } = 1;

    /// <summary>Strength of the chromatic aberration at the edges of the view, 0 to 1.</summary>
    public float ChromaticAberration { get; set; }

    /// <summary>Sequence of camera stops that is played before the camera returns to its target.</summary>
    public Cinematic Cinematic { get; set; } = new();

    /// <summary>Centre of the view, without the shake and the close-up.</summary>
    public Vector2 Center => _center;

    /// <summary>Jumps to the target without smoothing: at the start, or after the target was teleported.</summary>
    public void Snap() => _isPositioned = false;

    /// <summary>Starts a shake. A weaker one than the current is ignored.</summary>
    public void Shake(ShakeStrength strength) => _shake.Start(strength);

    /// <summary>Changes the zoom smoothly.</summary>
    public Tween ZoomTo(float zoom, float seconds)
    {
        Object.KillTweens("zoom");
        return Object.AnimateNumber(Zoom, zoom, seconds, value => Zoom = value).Named("zoom").Ease(Ease.InOutSine);
    }

    /// <summary>Changes the close-up zoom smoothly, even while the game is paused.</summary>
    public Tween CloseUpTo(float zoom, float seconds) =>
        Object.AnimateNumber(CloseUpZoom, zoom, seconds, value => CloseUpZoom = value).InRealTime().Named("closeness").Ease(Ease.OutSine);

    /// <summary>Fades in from black.</summary>
    public Tween FadeIn(float seconds = 0.6f) => Fade(1, 0, seconds);

    /// <summary>Fades out to black.</summary>
    public Tween FadeOut(float seconds = 0.6f) => Fade(0, 1, seconds);

    protected internal override void OnCreated()
    {
        if (Object.Get<Camera>() is { } camera) (_camera, _unzoomedHeight) = (camera, camera.Height);
    }

    protected internal override void OnActivated() => (_center, _isPositioned) = (Transform.Position.AsVector2(), false);

    protected internal override void OnLateFrame()
    {
        if (_camera is not { } camera || camera == null) return;
        var delta = World.Time.Delta;
        var lastCenter = _center;
        if (!Cinematic.Advance(delta, _lastMovement, ref _center, out var zoom)) Follow(delta, camera.FullSize / 2);
        else (_lastTarget, _lastDestination, _previousTargetOffset) = (null, _center, default);
        (camera.Height, camera.CloseUpZoom) = (_unzoomedHeight / Math.Max(0.05f, Zoom * zoom), CloseUpZoom);
        _center = Clamp(_center, camera.FullSize / 2);
        _lastMovement = _center - lastCenter;

        _shake.Advance((float)Clock.FrameLength);
        var position = CloseUpCenter() + _shake.Offset;
        Transform.Teleport(new Vector3(position, Transform.Position.Z), Rotations.FromEuler(0, 0, _shake.Rotation));
        SetPass(camera, _aberrationMaterial, ChromaticAberration);
        SetPass(camera, _fadeMaterial, _fadeMaterial.Get("amount").X);
    }

    private Vector2 CloseUpCenter()
    {
        if (CloseUpZoom == 1 || Target is not { } target || target == null) return _center;
        var focus = target.DrawnPosition.AsVector2();
        return focus + (_center - focus) / CloseUpZoom;
    }

    private void Follow(float delta, Vector2 halfSize)
    {
        if (Target is not { } target || target == null) return;
        var destination = target.DrawnPosition.AsVector2() + Offset;
        BlendTargets(target, destination, delta);
        if (_isPositioned && delta > 0)
        {
            // The look-ahead depends on the target's direction, not on its speed.
            var movement = destination - _lastDestination;
            var direction = new Vector2(DirectionOf(movement.X / delta), DirectionOf(movement.Y / delta));
            _lookAheadOffset += (direction * LookAhead - _lookAheadOffset) * SmoothingFactor(delta, 0.35f);
        }
        _lastDestination = destination;
        destination += _lookAheadOffset + PreviousTargetOffset;
        destination.X = ApplyFocusRange(destination.X, halfSize.X, delta);
        // Slows down before the limits of the view.
        destination = Clamp(destination, halfSize);
        _center = _isPositioned
            ? _center + (destination - _center) * new Vector2(SmoothingFactor(delta, SmoothingSeconds.X), SmoothingFactor(delta, SmoothingSeconds.Y))
            : destination;
        // Approaches the maximum gradually: a sudden stop of the lag would jolt the view. Without a delta, the view rests.
        if (destination.Y - _center.Y is > 0 and var lag)
            _center.Y = destination.Y - lag / MathF.Sqrt(1 + lag * lag / (MaxLag * MaxLag) * delta / (float)Clock.FrameLength);
        _isPositioned = true;
    }

    private Vector2 PreviousTargetOffset => _previousTargetOffset * (1 - Easing.Apply(Ease.InOutSine, _targetBlend));

    /// <summary>Begins and continues the transition to a new target. Without it, the view would jolt if the targets are far apart.</summary>
    private void BlendTargets(Transform target, Vector2 destination, float delta)
    {
        if (!_isPositioned || _lastTarget != target)
        {
            (_previousTargetOffset, _targetBlend) = (_isPositioned ? PreviousTargetOffset + _lastDestination - destination : default, 0);
            (_lastTarget, _lastDestination) = (target, destination);
        }
        if (delta > 0) _targetBlend = Math.Min(1, _targetBlend + (float)Clock.FrameLength / TargetBlendSeconds);
    }

    /// <summary>
    /// Moves a coordinate into the focus range, blending smoothly. The previous range is blended out completely before
    /// a new one takes effect.
    /// </summary>
    private float ApplyFocusRange(float x, float halfSize, float delta)
    {
        if (_focusBlend == 0 && FocusRange is { } next) _activeFocusRange = next;
        _focusBlend = Math.Clamp(_focusBlend + (FocusRange == _activeFocusRange ? delta : -delta) / FocusBlendSeconds, 0, 1);
        var weight = Easing.Apply(Ease.InOutSine, _focusBlend) * Math.Clamp((CenteringZoom - Zoom) / (CenteringZoom - 1), 0, 1);
        return float.Lerp(x, Clamp(x, _activeFocusRange.Left + halfSize, _activeFocusRange.Right - halfSize), weight);
    }

    private Vector2 Clamp(Vector2 center, Vector2 halfSize) => new(
        Clamp(center.X, Left + halfSize.X, Right - halfSize.X),
        Clamp(center.Y, Bottom + halfSize.Y, Top - halfSize.Y));

    /// <summary>Clamps a coordinate. Between bounds that are narrower than the view, it's centred.</summary>
    private static float Clamp(float value, float? min, float? max)
    {
        if (min > max) return (min.Value + max.Value) / 2;
        return Math.Clamp(value, min ?? float.MinValue, max ?? float.MaxValue);
    }

    /// <summary>Fraction of the remaining distance to cover in this frame. Independent of the frame rate.</summary>
    private static float SmoothingFactor(float delta, float smoothingSeconds) => smoothingSeconds <= 0 ? 1 : 1 - MathF.Exp(-delta / smoothingSeconds);

    private static float DirectionOf(float speed) => MathF.Abs(speed) < 0.5f ? 0 : MathF.Sign(speed);

    private Tween Fade(float from, float to, float seconds)
    {
        _fadeMaterial.Set("amount", from);
        return Object.AnimateNumber(from, to, seconds, value => _fadeMaterial.Set("amount", value)).InRealTime().Named("curtain").Ease(Ease.InOutSine);
    }

    /// <summary>Adds the pass only while it has an effect: each pass costs a full-screen draw.</summary>
    private static void SetPass(Camera camera, Material pass, float amount)
    {
        pass.Set("amount", amount);
        if (amount > 0 == camera.PostProcessingPasses.Contains(pass)) return;
        if (amount > 0) camera.PostProcessingPasses.Add(pass);
        else camera.PostProcessingPasses.Remove(pass);
    }
}
