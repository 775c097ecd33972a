namespace Eightfold;

/// <summary>Lightning far away: now and then one of the clouds of a sky lights up, some of them twice.</summary>
public sealed class ThunderCloudHandler : SceneComponent
{
    /// <summary>A second flash comes when the first has faded to this.</summary>
    private const float Again = 0.7f;

    private SpriteRenderer? _lit;
    private double _since;
    private bool _canReFlash;

    /// <summary>Seconds of a flash.</summary>
    public float FadeTime { get; set; } = 0.5f;

    /// <summary>Seconds between two of them, on average.</summary>
    public float AppearTime { get; set; } = 2;

    /// <summary>By how much that differs at most.</summary>
    public float AppearTimeRandomAround { get; set; } = 0.5f;

    /// <summary>How often a cloud flashes again at once.</summary>
    public float ReFlashRate { get; set; } = 0.3f;

    /// <summary>As they look when they are lit.</summary>
    [FromTemplate] private SpriteRenderer[] Clouds { get; set; } = [];

    [FromTemplate] private SoundSource Thunder { get; set; } = null!;

    [FromTemplate] private SoundClip[] ThunderClips { get; set; } = [];

    protected override void OnFirstFrame()
    {
        _since = World.Time.Now;
        foreach (var cloud in Clouds) cloud.Enabled = false;
    }

    protected override void OnEveryFrame()
    {
        var seconds = (float)(World.Time.Now - _since);
        if (_lit == null)
        {
            if (seconds > AppearTime + RandNumber.Random(-1f, 1f) * AppearTimeRandomAround) Flash();
            return;
        }
        var strength = (FadeTime - seconds) / FadeTime;
        if (_canReFlash && strength < Again) (_canReFlash, _since) = (false, World.Time.Now);
        else if (strength > 0) _lit.Color = _lit.Color with { A = strength };
        else
        {
            _lit.Enabled = false;
            (_lit, _since) = (null, World.Time.Now);
        }
    }

    private void Flash()
    {
        if (Clouds.Length == 0) return;
        _lit = Clouds[RandNumber.Random(0, Clouds.Length)];
        _lit.Enabled = true;
        (_since, _canReFlash) = (World.Time.Now, RandNumber.Random(0f, 1f) < ReFlashRate);
        if (ThunderClips.Length == 0) return;
        Thunder.Clip = ThunderClips[RandNumber.Random(0, ThunderClips.Length)];
        Thunder.Play();
    }
}
