using System.Numerics;

namespace Eightfold;

/// <summary>
/// Visual feedback on a unit that was hit: a red flash, which pauses together with the game, and a shake, which
/// doesn't. Belongs on the skeleton's object.
/// </summary>
public sealed class HitFeedback : SceneComponent
{
    private const float FadeStep = 0.05f;

    /// <summary>Minimum game time between two steps of the fading flash. It is less than a frame, so only a pause delays them.</summary>
    private const double FadeStepSeconds = 0.01;

    private const int ShakeFrames = 14;

    private static readonly float[] ShakeAmplitudes = [0.05f, 0.08f, 0.13f];

    private Skeleton _skeleton = null!;
    private Vector3 _shakeOffset;
    private float _shakeAmplitude;
    private int _shakeFrame = ShakeFrames;
    private float _flashAlpha;
    private double _nextFadeTime;

    /// <summary>
    /// Initial opacity of the red flash. Bosses have a weaker one, as they fill the screen and the flash would hide
    /// their next attack.
    /// </summary>
    public float InitialFlashAlpha { get; set; } = 0.5f;

    public void Shake(HitWeight weight)
    {
        (_shakeFrame, _shakeAmplitude) = (0, ShakeAmplitudes[(int)weight]);
        UpdateShake();
    }

    /// <summary>Starts the red flash, or restarts the current one.</summary>
    public void Flash() => SetFlashAlpha(InitialFlashAlpha);

    public void EndFlash() => SetFlashAlpha(0);

    protected override void OnCreated() => _skeleton = Object.Get<Skeleton>()!;

    protected override void OnLateFrame()
    {
        if (_flashAlpha > 0 && World.Time.Now >= _nextFadeTime) SetFlashAlpha(_flashAlpha - FadeStep);
        if (_shakeFrame >= ShakeFrames) return;
        _shakeFrame++;
        UpdateShake();
    }

    protected override void OnDeactivated()
    {
        _shakeFrame = ShakeFrames;
        UpdateShake();
        EndFlash();
    }

    private void SetFlashAlpha(float alpha)
    {
        // Avoids a remainder from rounding errors.
        _flashAlpha = alpha < FadeStep / 2 ? 0 : alpha;
        _nextFadeTime = World.Time.Now + FadeStepSeconds;
        _skeleton.DarkTint = new Color(1, 0, 0, _flashAlpha);
    }

    private void UpdateShake()
    {
        var remaining = 1 - _shakeFrame / (float)ShakeFrames;
        var direction = _shakeFrame % 4 < 2 ? 1 : -1;
        // Applies the difference only, as other code may move the object, too.
        var offset = new Vector3(direction * _shakeAmplitude * remaining * remaining, 0, 0);
        Transform.LocalPosition += offset - _shakeOffset;
        _shakeOffset = offset;
    }
}
