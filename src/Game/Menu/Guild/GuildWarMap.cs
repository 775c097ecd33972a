using System.Numerics;

namespace Eightfold;

/// <summary>Map of the guild war: an island for each stage, and details of the selected one.</summary>
public sealed class GuildWarMap : SceneComponent
{
    private const float IslandSpacing = 190;

    private const float ScrollSeconds = 0.5f;

    private CellList<GuildWarStageIsland> _islands = null!;

    /// <summary>Number of the selected stage. 0 selects the guild's current stage, also when the guild advances to the next one.</summary>
    private int _selectedStage;

    private GuildWarPhase _shownPhase;

    [FromTemplate] private Text PhaseText { get; set; } = null!;

    /// <summary>Button with which the guild's leader chooses when the war starts.</summary>
    [FromTemplate] private Button StartTimeButton { get; set; } = null!;

    [FromTemplate] private ScrollView IslandView { get; set; } = null!;

    /// <summary>Scrolls left to the current stage, if its island is outside the view.</summary>
    [FromTemplate] private Button ScrollLeftButton { get; set; } = null!;

    /// <summary>Scrolls right to the current stage, if its island is outside the view.</summary>
    [FromTemplate] private Button ScrollRightButton { get; set; } = null!;

    [FromTemplate] private Template IslandTemplate { get; set; } = null!;
    [FromTemplate] private GuildWarStagePanel StagePanel { get; set; } = null!;

    private static EventRun? Season => DataAccountPlayer.PlayerEventTimes.GetRun(GameEventType.GUILD_WAR);

    /// <summary>Id of the data tables for the current season.</summary>
    private static int DataId => Season?.DataId ?? 1;

    private static GuildDetail? Guild => DataAccountPlayer.PlayerGuild?.GuildDetail;

    private static PlayerEventGuildWar PlayerWar => LiveEvents.GuildWar.TypedProgress ??= new PlayerEventGuildWar();

    private static int StageCount => AssetPaths.GuildWarStageRewardData.Get(DataId)!.Steps.Count;

    /// <summary>The guild's current stage, or the last one if all are completed.</summary>
    private static int CurrentStage => Math.Min(PlayerWar.War.CurrentStageId, StageCount);

    private int SelectedStage => _selectedStage > 0 ? _selectedStage : CurrentStage;

    private static (GuildWarPhase Now, long Until) Phase =>
        AssetPaths.GuildWarStartTimeConfig.Get(DataId)!.GetPhase(PlayerWar.War, Season, GameManager.GetCurrentTime());

    /// <summary>Describes the phase of the war and the time left, in one line.</summary>
    public static string DescribePhase()
    {
        var (phase, until) = Phase;
        var timeLeft = TimeHelper.FormatTime(Math.Max(0, until - GameManager.GetCurrentTime()));
        return phase switch
        {
            GuildWarPhase.Over => "war_over".Localize(),
            GuildWarPhase.Choosing => UtilityGame.Format("war_choosing".Localize(), timeLeft),
            GuildWarPhase.Waiting => UtilityGame.Format("war_begins_in".Localize(), timeLeft),
            _ => UtilityGame.Format("war_ends_in".Localize(), timeLeft),
        };
    }

    public void OnClickReward() =>
        MainMenuCanvas.Open<ModuleUISeasonReward>(PanelType.SeasonRewardPopup)?.InitData(AssetPaths.GuildWarRankConfigData.Get(DataId)!.Ranges);

    public void Show()
    {
        if (Guild is not { } guild) return;
        var (selected, stageCount, isWar) = (SelectedStage, StageCount, Phase.Now == GuildWarPhase.War);
        for (var stage = 1; stage <= stageCount; stage++)
        {
            var island = _islands.ActivateCell(stage - 1);
            island.Show(stage, guild.EmblemId, PlayerWar, isWar, stage == selected, isLast: stage == stageCount);
        }
        StagePanel.Show(selected, DataId, guild, PlayerWar, canFight: isWar && selected == PlayerWar.War.CurrentStageId);
        UpdatePhase();
        ShowArrows();
    }

    protected override void OnCreated()
    {
        _islands = new CellList<GuildWarStageIsland>(IslandTemplate, IslandView.Content, island => island.Pressed = stage =>
        {
            _selectedStage = stage == PlayerWar.War.CurrentStageId ? 0 : stage;
            Show();
        });
        foreach (var button in (Button[])[ScrollLeftButton, ScrollRightButton]) button.Clicked.Add(_ => ScrollToCurrentStage(ScrollSeconds));
        IslandView.Scrolled.Add(_ => ShowArrows());
        StagePanel.Changed = Show;
        StartTimeButton.Clicked.Add(_ => MainMenuCanvas.Open<ModuleUIGuildWarSetupTime>(PanelType.GuildWarStartTimeSelect)?.InitData(Season!));
    }

    protected override void OnActivated()
    {
        (_selectedStage, _shownPhase) = (0, Phase.Now);
        Every(1, UpdatePhase);
        // The islands are laid out in the next frame.
        After(Wait.NextFrame, () => ScrollToCurrentStage(seconds: 0));
    }

    /// <summary>Centres the current stage.</summary>
    private void ScrollToCurrentStage(float seconds) => IslandView.ScrollTo(new Vector2((CurrentStage - 3) * IslandSpacing, 0), seconds);

    private void ShowArrows()
    {
        var (isWar, offset) = (Phase.Now == GuildWarPhase.War, (CurrentStage - 1) * IslandSpacing - IslandView.Position.X);
        ScrollLeftButton.Object.ActiveSelf = isWar && offset < -IslandSpacing;
        ScrollRightButton.Object.ActiveSelf = isWar && offset > IslandView.Rect.Size.X - IslandSpacing;
    }

    private void UpdatePhase()
    {
        if (Guild is not { } guild) return;
        PhaseText.Content = DescribePhase();
        StartTimeButton.Object.ActiveSelf = guild.LeaderId == NetworkController.ConnectionHandler?.PlayerId && Phase.Now == GuildWarPhase.Choosing;
        if (Phase.Now == _shownPhase) return;
        if (_shownPhase == GuildWarPhase.War) PopupManager.Instance.OpenNotification("season_over".Localize());
        // Reloads the guild, because a new phase changes who may fight. A new war begins at the first stage.
        (_selectedStage, _shownPhase) = (0, Phase.Now);
        IslandView.ScrollTo(Vector2.Zero);
        GuildHandler.Reload();
    }
}
