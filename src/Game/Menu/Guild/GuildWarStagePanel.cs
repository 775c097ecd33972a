/*
 * Shows the stage that is selected on the guild war map. GuildWarMap calls Show with the stage and
 * its data, and Show fills the whole panel from them. It also stores the stage and the data id for
 * the button handlers, which are added once in OnCreated. When a tab, a claim or a new team alters
 * what is shown, the handlers invoke Changed, and the map answers by showing itself and this panel
 * again.
 */
namespace Eightfold;

/// <summary>Details of a guild war stage: its progress, the members' contributions, the reward, and the button that starts the battle.</summary>
public sealed class GuildWarStagePanel : SceneComponent
{
    private CellList<GuildContributionRow> _contributionRows = null!;
    private int _stage;
    private int _dataId;

    /// <summary>Called when the panel has to be shown again.</summary>
    public Action? Changed { get; set; }

    [FromTemplate] private Text Title { get; set; } = null!;
    [FromTemplate] private Text StageName { get; set; } = null!;

    /// <summary>Progress of the guild on the stage.</summary>
    [FromTemplate] private Text ProgressText { get; set; } = null!;
    [FromTemplate] private Image Progress { get; set; } = null!;
    [FromTemplate] private Toggle ProgressTab { get; set; } = null!;

    /// <summary>Contributions of the members.</summary>
    [FromTemplate] private SceneObject ContributionList { get; set; } = null!;

    [FromTemplate] private ScrollView ContributionView { get; set; } = null!;
    [FromTemplate] private Template ContributionTemplate { get; set; } = null!;
    [FromTemplate] private SceneObject NoContributions { get; set; } = null!;
    [FromTemplate] private SceneObject RewardArea { get; set; } = null!;
    [FromTemplate] private ModuleShowRewards Rewards { get; set; } = null!;
    [FromTemplate] private Button ClaimButton { get; set; } = null!;

    /// <summary>Badge on the tab with the reward.</summary>
    [FromTemplate] private SceneObject ClaimableMark { get; set; } = null!;

    [FromTemplate] private HeroPortraits Team { get; set; } = null!;

    /// <summary>Opens the selection of the team.</summary>
    [FromTemplate] private Button ChangeButton { get; set; } = null!;
    [FromTemplate] private Button FightButton { get; set; } = null!;

    /// <summary>
    /// The caller decides on canFight: the map passes true only in the war phase and for the
    /// guild's current stage, so that a won or future stage can be viewed but not fought.
    /// </summary>
    public void Show(int stage, int dataId, GuildDetail guild, PlayerEventGuildWar playerWar, bool canFight)
    {
        (_stage, _dataId) = (stage, dataId);
        Title.Content = UtilityGame.Format("war_stage".Localize(), stage);
        StageName.Key = $"war_stage_{stage}";
        var progressPercent = playerWar.War.GetStagePercent(stage);
        (ProgressText.Content, Progress.FillAmount) = (string.Create(Text.Culture, $"{progressPercent:N2}%"), progressPercent / GuildWar.MaxPercent);
        var contributions = GuildContributionRow.GetContributions(guild, playerWar.War, stage);
        // The rows are filled even while the reward tab is open; the tab only decides which area
        // is visible.
        _contributionRows.Show(contributions, (cell, entry) => cell.Show(entry.Member, entry.Contribution));
        (ContributionList.ActiveSelf, RewardArea.ActiveSelf, NoContributions.ActiveSelf) = (ProgressTab.On, !ProgressTab.On, contributions.Count == 0);
        Rewards.ShowRewards(AssetPaths.GuildWarStageRewardData.Get(dataId)![stage]!.Rewards, isClaimed: playerWar.ClaimedStageIds.Contains(stage));
        // One result drives both the button and the badge, so the badge appears exactly when the
        // reward can be claimed, also while the other tab is open.
        ClaimButton.Interactable = ClaimableMark.ActiveSelf = playerWar.CanClaimReward(stage);
        Team.Show(DataAccountPlayer.PlayerHeroes!.GetOwnFormation(TypeMode.GuildMode));
        FightButton.Interactable = canFight;
    }

    protected override void OnCreated()
    {
        _contributionRows = new CellList<GuildContributionRow>(ContributionTemplate, ContributionView.Content);
        // Show reads the state of the tab, so switching it needs nothing but another refresh.
        ProgressTab.Changed.Add(_ => Changed?.Invoke());
        // The refresh goes through the map, so the chest on the island changes together with this
        // panel.
        ClaimButton.Clicked.Add(_ => GuildHandler.ClaimStageReward(_stage, () => Changed?.Invoke()));
        ChangeButton.Clicked.Add(_ => ModuleUISwitchHero.Open(TypeMode.GuildMode, () => Changed?.Invoke()));
        // The battle starts in the callback given to PlayStage, not directly on the click.
        FightButton.Clicked.Add(_ => GuildHandler.PlayStage(_stage, () => MapLevelManager.Instance.StartGuildWar(_dataId, _stage)));
    }
}
