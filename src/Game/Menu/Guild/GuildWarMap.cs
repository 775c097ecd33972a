using System.Numerics;

namespace Eightfold;

/// <summary>Map of the guild war: an island for each stage, and details of the selected one.</summary>
public sealed class GuildWarMap : SceneComponent
{
    private const float Step = 190;

    private CellList<GuildWarIsle> _isles = null!;

    /// <summary>Selected stage. 0 stands for the guild's current stage, and follows it to the next one.</summary>
    private int _picked;

    private GuildWarPhase _phase;

    [FromTemplate] private Text Clock { get; set; } = null!;

    /// <summary>Lets the leader choose when the war starts.</summary>
    [FromTemplate] private Button HourButton { get; set; } = null!;

    [FromTemplate] private ScrollView Isles { get; set; } = null!;
    [FromTemplate] private Template IsleTemplate { get; set; } = null!;
    [FromTemplate] private GuildWarStagePanel Panel { get; set; } = null!;

    private static EventTime? Season => DataAccountPlayer.PlayerEventTimes.GetEventTime(GameEventType.GUILD_WAR);

    private static int DataId => Season?.DataId ?? 1;

    private static GuildDetail? Guild => DataAccountPlayer.PlayerGuild?.GuildDetail;

    private static PlayerEventGuildWar Own => LiveEvents.GuildWar.Player ??= new PlayerEventGuildWar();

    private static int Stages => Loaders.GuildWarStageRewardData.Get(DataId)!.Steps.Count;

    private int Picked => _picked > 0 ? _picked : Math.Min(Own.War.CurrentGuildStageId, Stages);

    private static (GuildWarPhase Now, long Until) Phase => Loaders.GuildWarStartTimeConfig.Get(DataId)!.At(Own.War, Season, GameManager.GetCurrentTime());

    /// <summary>Describes the phase of the war and the time left, in one line.</summary>
    public static string Tell()
    {
        var (phase, until) = Phase;
        var left = TimeHelper.ToTimeSpanString(Math.Max(0, until - GameManager.GetCurrentTime()));
        return phase switch
        {
            GuildWarPhase.Over => "war_over".Localize(),
            GuildWarPhase.Choosing => UtilityGame.Format("war_choosing".Localize(), left),
            GuildWarPhase.Waiting => UtilityGame.Format("war_begins_in".Localize(), left),
            _ => UtilityGame.Format("war_ends_in".Localize(), left),
        };
    }

    public void OnClickReward() =>
        MainMenuCanvas.Open<ModuleUISeasonReward>(MainMenuPanelType.SeasonRewardPopup)?.InitData(Loaders.GuildWarRankConfigData.Get(DataId)!.Ranks);

    public void Show()
    {
        if (Guild is not { } guild) return;
        var (picked, stages, isWar) = (Picked, Stages, Phase.Now == GuildWarPhase.War);
        for (var stage = 1; stage <= stages; stage++)
        {
            var isle = _isles.Show(stage - 1);
            isle.Show(stage, guild.Avatar, Own, isWar, stage == picked, isLast: stage == stages);
        }
        Panel.Show(picked, DataId, guild, Own, canFight: isWar && picked == Own.War.CurrentGuildStageId);
        ShowClock();
    }

    protected override void OnCreated()
    {
        _isles = new CellList<GuildWarIsle>(IsleTemplate, Isles.Content, isle => isle.Picked = stage =>
        {
            _picked = stage == Own.War.CurrentGuildStageId ? 0 : stage;
            Show();
        });
        Panel.Changed = Show;
        HourButton.Clicked.Add(_ => MainMenuCanvas.Open<ModuleUIGuildWarSetupTime>(MainMenuPanelType.GuildWarSetupTime)?.InitData(Season!));
    }

    protected override void OnActivated()
    {
        (_picked, _phase) = (0, Phase.Now);
        Every(1, ShowClock);
        // Centres the current stage. The islands are laid out in the next frame.
        After(Wait.NextFrame, () => Isles.ScrollTo(new Vector2((Picked - 3) * Step, 0)));
    }

    private void ShowClock()
    {
        if (Guild is not { } guild) return;
        Clock.Content = Tell();
        HourButton.Object.ActiveSelf = guild.LeaderId == NetworkController.ConnectionHandler?.PlayerId && Phase.Now == GuildWarPhase.Choosing;
        if (Phase.Now == _phase) return;
        if (_phase == GuildWarPhase.War) PopupManager_uGUI.Instance.OpenNotification("season_over".Localize());
        // Reloads the guild, because a new phase changes who may fight. A new war begins at the first stage.
        (_picked, _phase) = (0, Phase.Now);
        Isles.ScrollTo(Vector2.Zero);
        GuildHandler.Renew();
    }
}
