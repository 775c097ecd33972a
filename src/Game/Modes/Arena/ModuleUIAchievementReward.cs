/*
 * Shows the arena ranks as buttons and lets the player claim the reward of the selected rank, or
 * all open rewards at once. Choosing a rank goes through Select, which stores it in _selected and
 * calls Refresh. Refresh redraws buttons, progress bar and details from the account's achievement
 * progress. Claim signals and account reloads lead to Refresh as well, so the panel catches up
 * when the data changes.
 */
namespace Eightfold;

/// <summary>Popup with the one-time rewards for reaching each arena rank.</summary>
public sealed class ModuleUIAchievementReward : AnimatedPanel
{
    private RankCategory _selected;

    /// <summary>Buttons of the ranks, from the lowest to the highest.</summary>
    [FromTemplate] private ArenaRankCategoryButton[] RankButtons { get; set; } = [];

    [FromTemplate] private ProgressBar RankProgress { get; set; } = null!;
    [FromTemplate] private Text Title { get; set; } = null!;
    [FromTemplate] private ModuleShowRewards Rewards { get; set; } = null!;
    [FromTemplate] private Button ClaimButton { get; set; } = null!;
    [FromTemplate] private Text StatusTxt { get; set; } = null!;
    [FromTemplate] private Text CurrentRank { get; set; } = null!;
    [FromTemplate] private Button ClaimAllButton { get; set; } = null!;

    private static ArenaRankDefinitionData Definitions => AssetPaths.ArenaRankDefinitionData.Get()!;

    private static Dictionary<int, QuestProgress>? Progress => DataAccountPlayer.PlayerAchievement?.ArenaAchievementProgress;

    protected override void OnCreated()
    {
        // A button's position is cast to RankCategory here and in Refresh, so the template has to
        // keep the buttons in the order of the enum's values.
        for (var i = 0; i < RankButtons.Length; i++)
        {
            // Declared inside the loop so that each handler captures its own category. A captured
            // i would equal RankButtons.Length by the time of a click.
            var category = (RankCategory)i;
            RankButtons[i].Toggle.WhenTurnedOn(() => Select(category));
        }
        ClaimButton.Clicked.Add(_ => QuestAchievementHandler.ClaimArenaAchievement(AchievementOf(_selected)!.Id));
        ClaimAllButton.Clicked.Add(_ => QuestAchievementHandler.ClaimAllArenaAchievement());
        SignalBase.Listen(this, Refresh, QuestSignals.ArenaAchievementClaimed, QuestSignals.AllArenaAchievementsClaimed);
    }

    /// <summary>Selects the player's current rank.</summary>
    protected override void OnShow()
    {
        // The latest duel may have reached a new rank, which only the server has recorded.
        AccountDataHandler.RequestParts(PlayerDataType.ACHIEVEMENT);
        if (ArenaRankDisplay.GetRank(DataAccountPlayer.PlayerArena?.Elo ?? 0) is not { } rank) return;
        CurrentRank.Content = $"{"current_rank".Localize()}  <color={TextColors.Primary}>{rank.GetName(ArenaRankDisplay.OwnBadgeIndex)}</color>";
        var category = Definitions.GetRankCategory(rank.Number);
        RankButtons[(int)category].Toggle.On = true;
        Select(category);
    }

    protected internal override void OnAccountReloaded() => Refresh();

    /// <summary>
    /// Takes the first achievement whose MinElo falls into a rank of this category; null if there
    /// is none.
    /// </summary>
    private static ArenaAchievement? AchievementOf(RankCategory category) => AssetPaths.AchievementArenaData.Get()!.Achievements
        .Find(achievement => AssetPaths.ArenaRanks.Get()!.GetArenaRank(achievement.MinElo) is { } rank
            && Definitions.GetRankCategory(rank.Number) == category);

    /// <summary>
    /// A missing achievement, progress table or entry counts as Doing, so nothing looks claimable
    /// before the progress has been loaded.
    /// </summary>
    private static QuestState StateOf(RankCategory category) =>
        AchievementOf(category) is { } achievement && Progress?.GetValueOrDefault(achievement.Id) is { } progress ? progress.State : QuestState.Doing;

    private void Select(RankCategory category)
    {
        _selected = category;
        Refresh();
    }

    private void Refresh()
    {
        // Signals and account reloads can also arrive while the panel is closed.
        if (!IsOpened) return;
        var highestReachedIndex = 0;
        for (var i = 0; i < RankButtons.Length; i++)
        {
            var state = StateOf((RankCategory)i);
            RankButtons[i].Show((RankCategory)i, state);
            // Keeps the last index that is Done or Claimed, not a count, so a gap below it doesn't
            // lower the bar.
            if (state != QuestState.Doing) highestReachedIndex = i;
        }
        // With five buttons and index 2 the bar stands at 2 / 4 = 0.5. The float divisor prevents
        // integer division, and it needs at least two buttons to be above zero.
        RankProgress.SetInstantly(highestReachedIndex / (RankButtons.Length - 1f));
        ClaimAllButton.Interactable = Progress?.Any(QuestState.Done) == true;
        if (AchievementOf(_selected) is not { } achievement) return;
        // The rank can't be null here, because AchievementOf skips achievements whose MinElo has
        // no rank.
        var (selectedState, rank) = (StateOf(_selected), AssetPaths.ArenaRanks.Get()!.GetArenaRank(achievement.MinElo)!);
        Title.Content = $"{"get_rank".Localize()} {rank.GetName()} {"firt_time".Localize()}";
        Rewards.ShowRewards(achievement.Rewards, "×{0}", isClaimed: selectedState == QuestState.Claimed);
        ClaimButton.Interactable = selectedState == QuestState.Done;
        // An unreached rank also reads "claim", but its button is disabled by the line above.
        StatusTxt.Key = selectedState == QuestState.Claimed ? "claimed" : "claim";
    }
}
