namespace Eightfold;

/// <summary>
/// Battle of a Survival 2 wave. It's won when all enemies are dead, and lost when time runs out. The hero keeps the
/// health left from the previous wave and has the buffs of all collected cards.
/// </summary>
public sealed class ManagerSurvival2Mode : ManagerModeBase
{
    public static int WaveId => BattleParameters.MapId;

    public override float MinMusicIntensity => WaveId > Rules.TotalWave * 2 / 3 ? 1 : WaveId > Rules.TotalWave / 3 ? 0.6f : 0.2f;

    public static string WaveName => $"{(WaveId == Rules.TotalWave ? "final_wave" : "wave").Localize()} {WaveId}";

    public override string LeaveWarning => UtilityGame.Format("gauntlet_leave".Localize(), ItemTexts.GetNextTicketsMessage());

    protected override StageSpawn Waves => Survival2DataCollection.Current.GetSpawn(WaveId);

    protected override int TimeToFinish => Rules.StageClearTime;

    protected override GameEventType? Event => GameEventType.SURVIVAL2;

    protected override HubRequest ReturnScreen => HubRequest.OpenSurvival2;

    /// <summary>False: a hero who dies together with the last enemy has no health left for the next wave.</summary>
    protected override bool CanDeadHeroWin => false;

    protected override Modifier Buff => Survival2Cards.GetModifier(Survival2DataCollection.Current.Cards, Run);

    private static Survival2Config Rules => Survival2DataCollection.Current.Config;

    private static PlayerSurvival2? Run => DataAccountPlayer.PlayerSurvival2;

    private float Health => UserInGame.Controllers[0].Stat.Health.Percent;

    public override void BackMenu()
    {
        if (Run is not null) Survival2Handler.LeaveSurvival2();
        base.BackMenu();
    }

    /// <summary>Does nothing: retrying a wave needs a new ticket.</summary>
    public override void ReplayGame() { }

    protected override void OnCreated()
    {
        // Default for developers who start the scene directly.
        if (BattleParameters.Map is null) BattleParameters.SaveDataSurvival2(wave: 1);
        base.OnCreated();
        if (Run is { HealthPercent: > 0 and < 1 } run) UserInGame.Controllers[0].Stat.Health.MinusPercent(1 - run.HealthPercent);
    }

    protected override void OnEveryFrame()
    {
        foreach (var zone in Zones) zone.AlertSpawnPoint(UserInGame.CurrentController);
        base.OnEveryFrame();
    }

    protected override void ShowResult()
    {
        if (IsWinGame) Survival2Handler.WinSurvival2(Health, Math.Min(TotalTimePlay, TimeToFinish), WaveId, ShowWin, refused: BackMenu);
        else Survival2Handler.LoseSurvival2(() => OpenResult().ShowLose(this), refused: BackMenu);
    }

    /// <summary>Lets the player choose a card, then shows the result. After the end of the season, no card is offered.</summary>
    private void ShowWin(FullReward reward)
    {
        if (Run!.OfferedWave == WaveId && !HasEventEnded)
            MainMenuCanvas.Open<ModuleUIChooseCard>(MainMenuPanelType.ChooseCardPopup)!.InitData(WaveId, ShowResult);
        else ShowResult();

        void ShowResult() => OpenResult().ShowWin(this, reward, canNextWave: WaveId < Rules.TotalWave);
    }

    private ModuleUISurvival2Result OpenResult()
    {
        ShowHud(false);
        return MainMenuCanvas.Open<ModuleUISurvival2Result>(MainMenuPanelType.Survival2Result)!;
    }
}
