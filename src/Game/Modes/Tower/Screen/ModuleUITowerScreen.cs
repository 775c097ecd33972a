namespace Eightfold;

/// <summary>Tower screen: floors, details of the selected floor, and tabs for the difficulties, each with a tower of its own.</summary>
public sealed class ModuleUITowerScreen : UnanimatedPanel
{
    [FromTemplate] private Toggle NormalToggle { get; set; } = null!;
    [FromTemplate] private Toggle HardToggle { get; set; } = null!;
    [FromTemplate] private FloorSelection FloorSelection { get; set; } = null!;
    [FromTemplate] private TowerCountdown Countdown { get; set; } = null!;

    /// <summary>Shows the tower of a difficulty, at the next floor to play.</summary>
    public void OnClickTab(DifficultyLevel difficulty)
    {
        Countdown.Difficulty = difficulty;
        FloorSelection.Show(difficulty);
    }

    protected override void OnCreated()
    {
        NormalToggle.Changed.Add(isOn => OnTabToggled(isOn, DifficultyLevel.Normal));
        HardToggle.Changed.Add(isOn => OnTabToggled(isOn, DifficultyLevel.Hard));
    }

    /// <summary>
    /// Opens the normal difficulty, or that of the battle just played. If the player returns to the screen, its
    /// difficulty is kept.
    /// </summary>
    protected override void OnShow()
    {
        MainMenuCanvas.ShowMoney(TopBarLayout.Main);
        var isHard = (IsReturning ? Countdown.Difficulty : SceneManager.Instance.PendingTowerDifficulty) == DifficultyLevel.Hard;
        SceneManager.Instance.PendingTowerDifficulty = DifficultyLevel.Normal;
        (isHard ? HardToggle : NormalToggle).SetSilently(true);
        OnClickTab(isHard ? DifficultyLevel.Hard : DifficultyLevel.Normal);
    }

    protected internal override void OnAccountReloaded() => FloorSelection.UpdateProgress();

    private void OnTabToggled(bool isOn, DifficultyLevel difficulty)
    {
        if (isOn) OnClickTab(difficulty);
    }
}
