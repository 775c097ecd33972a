namespace Eightfold;

/// <summary>
/// An arena duel between the player's heroes and another player's team, which is controlled by AI. A team without
/// living heroes loses. When time runs out, the team with the larger fraction of its health left wins.
/// </summary>
public sealed class ManagerPVPMode : ManagerModeBase
{
    /// <summary>Countdown before the fight. Both heroes ignore input until it ends.</summary>
    private const float CountdownSeconds = 3;

    /// <summary>How long the start message stays on screen.</summary>
    private const float StartMessageSeconds = 0.8f;

    private double _startTime = double.PositiveInfinity;
    private long _damageDealt;
    private long _damageReceived;

    public HeroSwitch OpponentSwitcher { get; private set; } = null!;

    public override IReadOnlyList<BaseCharacterController> Opponents => OpponentTeam.Heroes;

    /// <summary>Countdown until the fight. 0 while the start message is shown; −1 before the countdown and after the message.</summary>
    public int SecondsToStart =>
        World.Time.Now > _startTime + StartMessageSeconds || double.IsInfinity(_startTime) ? -1 : Math.Max(0, (int)Math.Ceiling(_startTime - World.Time.Now));

    /// <summary>Remaining fraction of a team's total health.</summary>
    public static float GetHealthFraction(BattleTeam team)
    {
        var (health, maxHealth) = (0f, 0f);
        foreach (var hero in team.Heroes) (health, maxHealth) = (health + Math.Max(0, hero.Stats.Health.Value), maxHealth + hero.Stats.Health.Max);
        return maxHealth > 0 ? health / maxHealth : 0;
    }

    protected override StageSpawn? Waves => null;

    protected override int TimeLimitSeconds => Config.ArenaBattleDuration;

    protected override GameEventType? Event => GameEventType.ARENA;

    protected override Modifier Buff => Config.HeroBonuses.GetModifier();

    private static ArenaConfigData Config => AssetPaths.ArenaConfig.Get()!;

    private static ArenaOpponentInfo? Opponent => ArenaDuels.Opponent;

    /// <summary>Does nothing: a duel can't be paused. Leaving it counts as a defeat.</summary>
    public override void PauseGame() { }

    public override void Restart() { }

    public override void OnPetSpawned(PetController pet) => World.Assets.Template("effects/common/self_signal")!.Create(pet.SideMarkerParent);

    protected override void OnCreated()
    {
        // If developers start the scene directly, the player fights a copy of his own team.
        if (BattleParameters.Map is null) BattleParameters.PrepareArena(null);
        base.OnCreated();
        SpawnOpponents();
        DuelCamera.Begin(this, Rig);
        BattleSignals.OpponentKilled.Listen(this, _ =>
        {
            if (OpponentTeam.CanReplaceDeadHero && !IsFightInactive) OpponentSwitcher.ReplaceDeadHero();
        });
    }

    protected override void StartFight()
    {
        base.StartFight();
        foreach (var hero in PlayerTeam.Heroes) hero.PlayerTag!.ActiveSelf = true;
        ActivateOpponent();
        _startTime = World.Time.Now + CountdownSeconds;
        if (Opponent is { } opponent) Track(opponent);
        foreach (var hero in new[] { PlayerTeam.CurrentHero, CurrentOpponent! }) hero.Statuses.Request(this, UnitStatus.InputBlocked, CountdownSeconds);
    }

    /// <summary>If both teams fall at once, or have equal health when time runs out, the player wins.</summary>
    protected override bool? GetOutcome(bool isTimeOver) =>
        OpponentTeam.AliveCount == 0 ? true
        : PlayerTeam.AliveCount == 0 ? false
        : isTimeOver ? GetHealthFraction(PlayerTeam) >= GetHealthFraction(OpponentTeam)
        : null;

    protected override void OnHeroKilled(PlayerController hero)
    {
        if (!hero.IsBot && PlayerTeam.CanReplaceDeadHero && !IsFightInactive) HeroSwitch.ReplaceDeadHero();
    }

    /// <summary>Opens the result screen after the same delay as a victory.</summary>
    protected override void OnLost() => OnWon();

    private void SpawnOpponents()
    {
        OpponentTeam.Data = BattleParameters.OpponentTeam ?? PlayerTeam.Data;
        OpponentSwitcher = new HeroSwitch(this, OpponentTeam);
        var elo = DataAccountPlayer.PlayerArena?.Elo ?? 0;
        foreach (var record in OpponentTeam.Data.Heroes)
        {
            var hero = CreateOpponent(record, BotController.GetTable(record.HeroId, elo), OpponentSwitcher);
            ApplyBuff(hero);
            hero.CombatEvents.Subscribe(CharacterEventType.OnDealDamageAll, (_, damage) => _damageReceived += (long)damage!.Total);
            hero.Object.ActiveSelf = false;
        }
        foreach (var hero in PlayerTeam.Heroes)
            hero.CombatEvents.Subscribe(CharacterEventType.OnDealDamageAll, (_, damage) => _damageDealt += (long)damage!.Total);
    }

    /// <summary>Reports the result to the server, unless it's a test duel without an opponent from the server.</summary>
    protected override void ShowResult()
    {
        ShowHud(false);
        ArenaSignals.DuelEnded.Post(HasWon);
        SceneManager.Instance.PendingHubScreen = HubRequest.OpenArena;
        if (Opponent is not { } opponent)
        {
            ReturnToHub();
            return;
        }
        Track(opponent, HasWon);
        var statistics = Statistics.CreateReport();
        statistics.DefeatedHeroIds = [.. OpponentTeam.Heroes.Where(hero => hero.State.IsDead).Select(hero => hero.Id)];
        ArenaHandler.ReportResult(opponent, HasWon, statistics, result =>
            MainMenuCanvas.Open<ModuleUIArenaResult>(PanelType.ArenaBattleResult)?.Show(
                new ArenaBattleSummary(FightSeconds, _damageDealt, _damageReceived, opponent.PlayerName, opponent.Elo, OpponentTeam.CurrentHero.Id,
                    PlayerTeam.CurrentHero.Id),
                result, HasWon), refused: ReturnToHub);
    }

    private void Track(ArenaOpponentInfo opponent, bool? isWin = null) =>
        ArenaTracking.Track(PlayerTeam.Data.Heroes, DataAccountPlayer.PlayerArena?.Elo ?? 0, opponent, FightSeconds, isWin);
}
