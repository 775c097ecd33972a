namespace Eightfold;

/// <summary>What a battle shows beside the fight: the hero, the time, how many enemies are left, and the combo.</summary>
public sealed class ControlUIPVE : SceneComponent
{
    /// <summary>Of his health: the screen turns red.</summary>
    private const float Low = 0.25f;

    private int _second = -1;

    [FromTemplate] private Text TxtTime { get; set; } = null!;

    /// <summary>One for each zone of the stage.</summary>
    [FromTemplate] private Image[] Pips { get; set; } = [];

    /// <summary>Points on once an arena is cleared.</summary>
    [FromTemplate] private SceneObject Ahead { get; set; } = null!;

    [FromTemplate] private Toggle AutoAttack { get; set; } = null!;
    [FromTemplate] private Toggle AutoSkill { get; set; } = null!;

    [FromTemplate] private SceneObject ComboHit { get; set; } = null!;
    [FromTemplate] private Text TxtHit { get; set; } = null!;
    [FromTemplate] private SceneObject BloodHurtLower { get; set; } = null!;

    private static ManagerPVEMode Battle => (ManagerPVEMode)ManagerModeBase.Instance!;

    protected override void OnCreated()
    {
        AutoAttack.SetSilently(GameManager.Instance.IsActivedAutoAttack);
        AutoSkill.SetSilently(GameManager.Instance.IsActivedAutoSkill);
        BattleSignals.SpawnPlayer.Listen(this, hero =>
        {
            ((PlayerController)hero!).AutoController.CheckAutoPlayer();
            ShowDanger();
        });
        BattleSignals.ChangeHP.Listen(this, ShowDanger);
        BattleSignals.ComboHit.Listen(this, combo => ShowCombo(combo.Total));
    }

    protected override void OnEveryFrame()
    {
        if (Battle.TotalTimePlay == _second) return;
        _second = Battle.TotalTimePlay;
        TxtTime.Content = $"{_second / 60:00}:{_second % 60:00}";
        for (var i = 0; i < Pips.Length; i++) ShowPip(i);
        Ahead.ActiveSelf = Battle.Zones.Exists(zone => zone.IsFinish) && Battle.IsWayFree
            && !Battle.Zones.TrueForAll(zone => zone.IsFinish);
    }

    public void Pause() => Battle.PauseGame();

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

    private void ShowPip(int index)
    {
        Pips[index].Object.ActiveSelf = index < Battle.Zones.Count;
        if (index >= Battle.Zones.Count) return;
        var zone = Battle.Zones[index];
        Pips[index].Color = Color.Hex(zone.IsFinish ? "#FFD06A" : zone.IsStarted ? "#FFFFFF" : "#FFFFFF40");
    }

    private void ShowDanger()
    {
        var health = Battle.UserInGame.CurrentController.Stat.Health;
        BloodHurtLower.ActiveSelf = !health.IsDead && health.Percent <= Low;
    }

    private void ShowCombo(int hits)
    {
        ComboHit.ActiveSelf = hits > 1;
        TxtHit.Content = $"{hits}";
        ComboHit.Transform.ScaleTo(new System.Numerics.Vector3(1), 0.12f).From(new System.Numerics.Vector3(1.25f));
    }
}
