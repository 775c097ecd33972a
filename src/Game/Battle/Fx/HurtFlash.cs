namespace Eightfold;

/// <summary>Flash at the edges of the screen when one of the player's heroes is hit, even if the hit does no damage.</summary>
public sealed class HurtFlash : SceneComponent
{
    private const float Seconds = 0.35f;

    private Image _edge = null!;
    private float _left;

    public bool IsSeen => _left > 0;

    public void Begin() => _left = Seconds;

    protected override void OnCreated()
    {
        _edge = Object.Get<Image>()!;
        Show();
    }

    protected override void OnLateFrame()
    {
        if (_left <= 0) return;
        _left -= World.Time.Delta;
        Show();
    }

    private void Show() => _edge.Color = _edge.Color with { A = 0.55f * Math.Max(0, _left) / Seconds };
}
