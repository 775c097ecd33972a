namespace Eightfold;

/// <summary>The edges of the screen flash when the player's own hero is hurt.</summary>
public sealed class HurtFlash : SceneComponent
{
    private const float Seconds = 0.35f;

    private Image _edge = null!;
    private float _left;

    protected override void OnCreated()
    {
        _edge = Object.Get<Image>()!;
        Show();
        this.RegisterListener(EventID.PlayerTakeHit, (_, unit) =>
        {
            if (unit is PlayerController { IsHeroAI: false }) _left = Seconds;
        });
    }

    protected override void OnLateFrame()
    {
        if (_left <= 0) return;
        _left -= World.Time.Delta;
        Show();
    }

    private void Show() => _edge.Color = _edge.Color with { A = 0.55f * Math.Max(0, _left) / Seconds };
}
