using System.Numerics;

namespace Eightfold;

/// <summary>HUD elements of every battle: time, combo, low-health warning and auto-play toggles.</summary>
public abstract class ControlUIModeBase : SceneComponent
{
    /// <summary>Fraction of the hero's health below which the edges of the screen glow red.</summary>
    private const float LowHealthFraction = 0.1f;

    private int _shownSecond = -1;
    private ComboCounter? _combo;
    private Tween? _comboPulse;

    protected static ManagerModeBase Battle => ManagerModeBase.Instance!;

    [FromTemplate] protected Text TimeText { get; set; } = null!;

    [FromTemplate] protected Toggle AutoAttack { get; set; } = null!;
    [FromTemplate] protected Toggle AutoSkill { get; set; } = null!;

    [FromTemplate] protected SceneObject ComboPanel { get; set; } = null!;
    [FromTemplate] protected Text HitCount { get; set; } = null!;
    [FromTemplate] protected Text HitsLabel { get; set; } = null!;
    /// <summary>Time left to continue the combo.</summary>
    [FromTemplate] protected Image? ComboTimeLeft { get; set; }

    /// <summary>Red glow at the edges of the screen while the hero's health is low.</summary>
    [FromTemplate] protected SceneObject LowHealthGlow { get; set; } = null!;

    /// <summary>Ends the time in which the player can collect a boss's loot after the victory.</summary>
    [FromTemplate] private SceneObject? EndLootingButton { get; set; }

    /// <summary>Ends the time for collecting loot. Called by <see cref="EndLootingButton"/>.</summary>
    public void EndLooting() => Battle.EndLootCollection();

    public void SetAutoAttack(bool isOn)
    {
        GameManager.Instance.IsAutoAttackOn = isOn;
        Battle.PlayerTeam.CurrentHero.AutoPlay.ApplySettings();
    }

    public void SetAutoSkill(bool isOn)
    {
        GameManager.Instance.IsAutoSkillOn = isOn;
        Battle.PlayerTeam.CurrentHero.AutoPlay.ApplySettings();
    }

    protected override void OnCreated()
    {
        AutoAttack.SetSilently(GameManager.Instance.IsAutoAttackOn);
        AutoSkill.SetSilently(GameManager.Instance.IsAutoSkillOn);
        BattleSignals.HeroSpawned.Listen(this, hero =>
        {
            hero.AutoPlay.ApplySettings();
            ShowLowHealth();
        });
        BattleSignals.HeroHealthChanged.Listen(this, ShowLowHealth);
        BattleSignals.ComboChanged.Listen(this, ShowCombo);
    }

    protected override void OnEveryFrame()
    {
        if (EndLootingButton.OrNull() is { } endLootingButton) endLootingButton.ActiveSelf = Battle.CanEndLootCollection;
        if (ComboPanel.ActiveSelf && ComboTimeLeft.OrNull() is { } bar && _combo.OrNull() is { } combo) bar.FillAmount = combo.RemainingFraction;
        if (Battle.DisplayedSeconds == _shownSecond) return;
        _shownSecond = Battle.DisplayedSeconds;
        TimeText.Content = $"{_shownSecond / 60:00}:{_shownSecond % 60:00}";
        OnNewSecond(_shownSecond);
    }

    /// <summary>Called when the displayed time changes.</summary>
    protected virtual void OnNewSecond(int second) { }

    private void ShowLowHealth()
    {
        var health = Battle.PlayerTeam.CurrentHero.Stats.Health;
        LowHealthGlow.ActiveSelf = !health.IsDead && health.Fraction <= LowHealthFraction;
    }

    private void ShowCombo(ComboCounter combo)
    {
        _combo = combo;
        ComboPanel.ActiveSelf = combo.HitCount > 0;
        HitCount.Write($"{combo.HitCount}");
        HitsLabel.Key = combo.HitCount == 1 ? "hit" : "hits";
        _comboPulse ??= ComboPanel.Transform.ScaleTo(1, 0.12f).From(new Vector3(1.25f));
        _comboPulse.Restart();
    }
}
