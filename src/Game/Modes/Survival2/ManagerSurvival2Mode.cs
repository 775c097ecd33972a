namespace Eightfold;

/// <summary>
/// Battle of a Survival 2 wave. It's won when all enemies are dead, and lost when time runs out. The hero keeps the
/// health left from the previous wave and has the buffs of all collected cards.
/// </summary>
public sealed class ManagerSurvival2Mode : ManagerModeBase
{
    public static int WaveId => BattleParameters.MapOrFloorId;

    public override float MinMusicIntensity => WaveId > Rules.WaveCount * 2 / 3 ? 1 : WaveId > Rules.WaveCount / 3 ? 0.6f : 0.2f;

    public static string WaveName => $"{(WaveId == Rules.WaveCount ? "final_wave" : "wave").Localize()} {WaveId}";

    public override string LeaveWarning => UtilityGame.Format("gauntlet_leave".Localize(), ItemTexts.GetNextTicketsMessage());

    protected override StageSpawn Waves => Survival2Tables.Current.GetSpawn(WaveId);

    protected override int TimeLimitSeconds => Rules.WaveTimeLimit;

    protected override GameEventType? Event => GameEventType.SURVIVAL2;

    protected override HubRequest ReturnScreen => HubRequest.OpenSurvival2;

    /// <summary>False: a hero who dies together with the last enemy has no health left for the next wave.</summary>
    protected override bool CanDeadHeroWin => false;

    protected override Modifier Buff => Survival2Cards.GetModifier(Survival2Tables.Current.Cards, Run);

    private static Survival2Config Rules => Survival2Tables.Current.Config;

    private static PlayerSurvival2? Run => DataAccountPlayer.PlayerSurvival2;

    private float HealthFraction => PlayerTeam.Heroes[0].Stats.Health.Fraction;

    public override void ReturnToHub()
    {
        if (Run is not null) Survival2Handler.LeaveRun();
        base.ReturnToHub();
    }

    /// <summary>Does nothing: retrying a wave needs a new ticket.</summary>
    public override void Restart() { }

    protected override void OnCreated()
    {
        // Default battle for developers who start the scene directly.
        if (BattleParameters.Map is null) BattleParameters.PrepareSurvival2(wave: 1);
        base.OnCreated();
        if (Run is { HealthFraction: > 0 and < 1 } run) PlayerTeam.Heroes[0].Stats.Health.ReduceByFraction(1 - run.HealthFraction);
    }

    protected override void OnEveryFrame()
    {
        foreach (var arena in Arenas) arena.AlertEnemies(PlayerTeam.CurrentHero);
        base.OnEveryFrame();
    }

    protected override void ShowResult()
    {
        if (HasWon) Survival2Handler.ReportVictory(HealthFraction, FightSeconds, WaveId, ShowWin, refused: ReturnToHub);
        else Survival2Handler.ReportDefeat(() => OpenResult().ShowLose(this), refused: ReturnToHub);
    }

    /// <summary>Lets the player choose a card, then shows the result. After the end of the season, no card is offered.</summary>
    private void ShowWin(FullReward reward)
    {
        if (Run!.OfferedWave == WaveId && !HasEventEnded)
            MainMenuCanvas.Open<ModuleUIChooseCard>(PanelType.BuffCardSelect)!.Show(WaveId, ShowVictoryResult);
        else ShowVictoryResult();

        void ShowVictoryResult() => OpenResult().ShowWin(this, reward, hasNextWave: WaveId < Rules.WaveCount);
    }

    private ModuleUISurvival2Result OpenResult()
    {
        ShowHud(false);
        return MainMenuCanvas.Open<ModuleUISurvival2Result>(PanelType.Survival2Result)!;
    }
}
