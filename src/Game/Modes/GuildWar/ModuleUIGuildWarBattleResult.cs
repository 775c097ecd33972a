namespace Eightfold;

/// <summary>Result screen of a guild war battle: the player's contribution and the stage's progress.</summary>
public sealed class ModuleUIGuildWarBattleResult : UnanimatedPanel
{
    private const float CountUpSeconds = 1.2f;

    private CellList<GuildContributionRow> _contributions = null!;

    [FromTemplate] private Text Stage { get; set; } = null!;

    /// <summary>Contribution of this battle, in percent of the stage.</summary>
    [FromTemplate] private Text ContributionText { get; set; } = null!;

    /// <summary>Shown if the player has reached the maximum contribution to this stage.</summary>
    [FromTemplate] private SceneObject MaxContributionNote { get; set; } = null!;
    /// <summary>Name of the guild, or the reason why the battle doesn't count.</summary>
    [FromTemplate] private Text GuildName { get; set; } = null!;
    /// <summary>Progress of the stage in percent.</summary>
    [FromTemplate] private Text StageProgressText { get; set; } = null!;
    [FromTemplate] private Image Progress { get; set; } = null!;

    /// <summary>Progress before this battle, drawn over the bar of the total progress.</summary>
    [FromTemplate] private Image PreviousProgress { get; set; } = null!;

    [FromTemplate] private ScrollView View { get; set; } = null!;
    [FromTemplate] private Template ContributionTemplate { get; set; } = null!;
    [FromTemplate] private TeamLineup Team { get; set; } = null!;

    public void Show(int stage, GuildWarBattleResponse result)
    {
        SoundManager.Instance.FadeMusic(fadeIn: false, 3);
        SoundManager.Instance.PlaySound(result.Contribution > 0 ? SoundType.Victory : SoundType.Defeat);
        IgnoreKeys(CountUpSeconds);
        Stage.Content = UtilityGame.Format("war_stage".Localize(), stage);
        Team.Show(DataAccountPlayer.PlayerHeroes!.GetOwnFormation(TypeMode.GuildMode));
        Object.AnimateNumber(0, result.Contribution, CountUpSeconds, value => ContributionText.Write($"{value:N2}%")).Ease(Ease.Linear).InRealTime();
        if (result.LogicCode != LogicCode.SUCCESS)
        {
            // The player is no longer in the guild, or the war has ended.
            GuildName.Key = result.LogicCode switch
            {
                LogicCode.GUILD_NOT_FOUND => "war_too_late",
                LogicCode.BATTLE_NOT_FOUND => "war_forgotten",
                _ => "war_ended",
            };
            StageProgressText.Content = "";
            Progress.FillAmount = PreviousProgress.FillAmount = 0;
            return;
        }
        if (DataAccountPlayer.PlayerGuild?.GuildDetail is not { } guild || LiveEvents.GuildWar.TypedProgress is not { War: var war }) return;
        var (player, percent) = (NetworkController.ConnectionHandler!.PlayerId, war.GetStagePercent(stage));
        MaxContributionNote.ActiveSelf = war.GetContribution(player, stage)
            >= AssetPaths.GuildWarConfigData.Get(BattleParameters.Instance.ConfigurationId)!.GetMaxPlayerContribution(guild.AllMembers.Count);
        (GuildName.Content, StageProgressText.Content) = (RichText.Escape(guild.GuildName), string.Create(Text.Culture, $"{percent:N2}%"));
        (Progress.FillAmount, PreviousProgress.FillAmount) = (percent / GuildWar.MaxPercent, (percent - result.Contribution) / GuildWar.MaxPercent);
        _contributions.Show(GuildContributionRow.GetContributions(guild, war, stage),
            (cell, entry) => cell.Show(entry.Member, entry.Contribution));
    }

    /// <summary>Returns to the guild war screen.</summary>
    public override void Close() => ManagerModeBase.Instance?.ReturnToHub();

    protected override void OnCreated() => _contributions = new CellList<GuildContributionRow>(ContributionTemplate, View.Content);
}
