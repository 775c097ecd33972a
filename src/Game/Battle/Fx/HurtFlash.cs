namespace Eightfold;

/// <summary>Flash at the edges of the screen when one of the player's heroes is hit, even if the hit does no damage.</summary>
public sealed class HurtFlash : SceneComponent
{
    private const float FlashSeconds = 0.35f;

    private Image _image = null!;
    private float _remainingSeconds;

    public bool IsFlashing => _remainingSeconds > 0;

    public void Begin() => _remainingSeconds = FlashSeconds;

    protected override void OnCreated()
    {
        _image = Object.Get<Image>()!;
        UpdateAlpha();
    }

    protected override void OnLateFrame()
    {
        if (_remainingSeconds <= 0) return;
        _remainingSeconds -= World.Time.Delta;
        UpdateAlpha();
    }

    private void UpdateAlpha() => _image.Color = _image.Color with { A = 0.55f * Math.Max(0, _remainingSeconds) / FlashSeconds };
}
