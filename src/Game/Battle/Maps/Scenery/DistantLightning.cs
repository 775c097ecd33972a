namespace Eightfold;

/// <summary>Distant lightning: lights up a random cloud of the sky at intervals, sometimes twice.</summary>
public sealed class DistantLightning : SceneComponent
{
    /// <summary>Alpha of the first flash at which a second one begins.</summary>
    private const float SecondFlashAlpha = 0.7f;

    private SpriteRenderer? _litCloud;
    private double _phaseStartTime;
    private bool _hasSecondFlash;

    /// <summary>Duration of a flash in seconds.</summary>
    public float FlashSeconds { get; set; } = 0.5f;

    /// <summary>Seconds from the end of a flash to the next one, without the random deviation.</summary>
    public float FlashInterval { get; set; } = 2;

    /// <summary>Maximum random deviation from <see cref="FlashInterval"/> in either direction, in seconds.</summary>
    public float MaxIntervalDeviation { get; set; } = 0.5f;

    /// <summary>Probability of a second flash, from 0 to 1.</summary>
    public float SecondFlashChance { get; set; } = 0.3f;

    /// <summary>Images of the lit clouds.</summary>
    [FromTemplate] private SpriteRenderer[] Clouds { get; set; } = [];

    [FromTemplate] private SoundSource Thunder { get; set; } = null!;

    [FromTemplate] private SoundClip[] ThunderClips { get; set; } = [];

    protected override void OnFirstFrame()
    {
        _phaseStartTime = World.Time.Now;
        foreach (var cloud in Clouds) cloud.Enabled = false;
    }

    protected override void OnEveryFrame()
    {
        var seconds = (float)(World.Time.Now - _phaseStartTime);
        if (_litCloud == null)
        {
            if (World.Time.Delta > 0 && seconds > FlashInterval + RandNumber.Random(-1f, 1f) * MaxIntervalDeviation) Flash();
            return;
        }
        var strength = (FlashSeconds - seconds) / FlashSeconds;
        if (_hasSecondFlash && strength < SecondFlashAlpha) (_hasSecondFlash, _phaseStartTime) = (false, World.Time.Now);
        else if (strength > 0) _litCloud.Color = _litCloud.Color with { A = strength };
        else
        {
            _litCloud.Enabled = false;
            (_litCloud, _phaseStartTime) = (null, World.Time.Now);
        }
    }

    private void Flash()
    {
        if (Clouds.Length == 0) return;
        _litCloud = Clouds[RandNumber.Random(0, Clouds.Length)];
        _litCloud.Enabled = true;
        (_phaseStartTime, _hasSecondFlash) = (World.Time.Now, RandNumber.Random(0f, 1f) < SecondFlashChance);
        if (ThunderClips.Length == 0) return;
        Thunder.Clip = ThunderClips[RandNumber.Random(0, ThunderClips.Length)];
        Thunder.Play();
    }
}
