using System.Numerics;

namespace Eightfold;

/// <summary>HUD elements of every battle: time, combo, low-health warning and auto-play toggles.</summary>
public abstract class ControlUIModeBase : SceneComponent
{
    /// <summary>Fraction of the hero's health below which the edges of the screen glow red.</summary>
    private const float LowHealthFraction = 0.1f;

    private int _second = -1;
    private ComboSystemHandler? _combo;
    private Tween? _comboPulse;

    protected static ManagerModeBase Battle => ManagerModeBase.Instance!;

    [FromTemplate] protected Text TxtTime { get; set; } = null!;

    [FromTemplate] protected Toggle AutoAttack { get; set; } = null!;
    [FromTemplate] protected Toggle AutoSkill { get; set; } = null!;

    [FromTemplate] protected SceneObject ComboHit { get; set; } = null!;
    [FromTemplate] protected Text TxtHit { get; set; } = null!;
    [FromTemplate] protected Text Hits { get; set; } = null!;
    /// <summary>Time left to continue the combo.</summary>
    [FromTemplate] protected Image? ComboLeft { get; set; }

    /// <summary>Red glow at the edges of the screen while the hero's health is low.</summary>
    [FromTemplate] protected SceneObject BloodHurtLower { get; set; } = null!;

    /// <summary>Ends the time in which the player can collect a boss's loot after the victory.</summary>
    [FromTemplate] private SceneObject? GoOnButton { get; set; }

    public void GoOn() => Battle.EndLootCollection();

    public void SetAutoAttack(bool active)
    {
        GameManager.Instance.IsActivedAutoAttack = active;
        Battle.UserInGame.CurrentController.AutoController.CheckAutoPlayer();
    }

    public void SetAutoSkill(bool active)
    {
        GameManager.Instance.IsActivedAutoSkill = active;
        Battle.UserInGame.CurrentController.AutoController.CheckAutoPlayer();
    }

    protected override void OnCreated()
    {
        AutoAttack.SetSilently(GameManager.Instance.IsActivedAutoAttack);
        AutoSkill.SetSilently(GameManager.Instance.IsActivedAutoSkill);
        BattleSignals.SpawnPlayer.Listen(this, hero =>
        {
            hero.AutoController.CheckAutoPlayer();
            ShowLowHealth();
        });
        BattleSignals.ChangeHP.Listen(this, ShowLowHealth);
        BattleSignals.ComboHit.Listen(this, ShowCombo);
    }

    protected override void OnEveryFrame()
    {
        if (GoOnButton.OrNull() is { } goOn) goOn.ActiveSelf = Battle.IsCollectingLoot;
        if (ComboHit.ActiveSelf && ComboLeft.OrNull() is { } bar && _combo.OrNull() is { } combo) bar.Fill = combo.RemainingFraction;
        if (Battle.DisplayedSeconds == _second) return;
        _second = Battle.DisplayedSeconds;
        TxtTime.Content = $"{_second / 60:00}:{_second % 60:00}";
        OnNewSecond(_second);
    }

    protected virtual void OnNewSecond(int second) { }

    private void ShowLowHealth()
    {
        var health = Battle.UserInGame.CurrentController.Stat.Health;
        BloodHurtLower.ActiveSelf = !health.IsDead && health.Percent <= LowHealthFraction;
    }

    private void ShowCombo(ComboSystemHandler combo)
    {
        _combo = combo;
        ComboHit.ActiveSelf = combo.Total > 0;
        TxtHit.Write($"{combo.Total}");
        Hits.Key = combo.Total == 1 ? "hit" : "hits";
        _comboPulse ??= ComboHit.Transform.ScaleTo(1, 0.12f).From(new Vector3(1.25f));
        _comboPulse.Restart();
    }
}
