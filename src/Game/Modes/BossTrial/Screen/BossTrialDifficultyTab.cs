namespace Eightfold;

/// <summary>Difficulty tab of the boss trial: number of completed quests, or the level that unlocks the difficulty.</summary>
public sealed class BossTrialDifficultyTab : SceneComponent
{
    public DifficultyLevel Difficulty { get; set; }

    public Toggle Toggle => Object.Get<Toggle>()!;

    [FromTemplate] private Text Label { get; set; } = null!;
    [FromTemplate] private Image[] Stars { get; set; } = [];

    /// <summary>Shown while the difficulty is locked.</summary>
    [FromTemplate] private SceneObject Locked { get; set; } = null!;

    /// <summary>Account level that unlocks the difficulty.</summary>
    [FromTemplate] private Text RequiredLevel { get; set; } = null!;

    public void Show()
    {
        var (player, isOpen) = (PlayerContext.Local, BossTrialBattles.IsDifficultyUnlocked(PlayerContext.Local, Difficulty));
        Label.Content = UtilityGame.GetDifficultyName(Difficulty);
        var completedCount = BossTrialBattles.GetCompletedQuests(player.Account, Difficulty).Count;
        for (var i = 0; i < Stars.Length; i++)
        {
            Stars[i].Object.ActiveSelf = isOpen;
            Stars[i].Sprite = IconHelper.GetStageStar(i < completedCount);
        }
        Locked.ActiveSelf = !isOpen;
        RequiredLevel.Content = $"{"level".Localize()} {AssetPaths.BossTrialLevels.Get()!.GetMinLevel(Difficulty)}";
    }
}
