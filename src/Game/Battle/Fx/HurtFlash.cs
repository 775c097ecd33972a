namespace Eightfold;

/// <summary>The edges of the screen flash when something hits a hero of the player's side, even if it can't hurt him.</summary>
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
