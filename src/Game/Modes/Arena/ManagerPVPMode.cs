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

    public SwitchCharacter SwitchHeroAI { get; private set; } = null!;

    public override IReadOnlyList<BaseCharacterController> Opponents => UserAIInGame.Controllers;

    /// <summary>Countdown until the fight. 0 while the start message is shown; −1 before the countdown and after the message.</summary>
    public int SecondsToStart =>
        World.Time.Now > _startTime + StartMessageSeconds || double.IsInfinity(_startTime) ? -1 : Math.Max(0, (int)Math.Ceiling(_startTime - World.Time.Now));

    /// <summary>Remaining fraction of a team's total health.</summary>
    public static float GetHealth(CharacterInfoPlay side)
    {
        var (health, maxHealth) = (0f, 0f);
        foreach (var hero in side.Controllers) (health, maxHealth) = (health + Math.Max(0, hero.Stat.Health.Value), maxHealth + hero.Stat.Health.Max);
        return maxHealth > 0 ? health / maxHealth : 0;
    }

    protected override StageSpawn? Waves => null;

    protected override int TimeToFinish => Config.ArenaBattleDuration;

    protected override GameEventType? Event => GameEventType.ARENA;

    protected override Modifier Buff => Config.BuffOpt.GetModifier();

    private static ArenaConfigData Config => Loaders.ArenaConfig.Get()!;

    private static ArenaOpponentInfo? Opponent => ArenaGameplaySceneData.ArenaOpponentInfo;

    /// <summary>Does nothing: a duel can't be paused. Leaving it counts as a defeat.</summary>
    public override void PauseGame() { }

    public override void ReplayGame() { }

    public override void CreatePetSignal(PetController pet) => World.Assets.Template("effects/common/self_signal")!.Create(pet.SelfSignal);

    protected override void OnCreated()
    {
        // If developers start the scene directly, the player fights a copy of his own team.
        if (BattleParameters.Map is null) BattleParameters.SaveDataPVP(null);
        base.OnCreated();
        SpawnOpponents();
        DuelCamera.Begin(this, Rig);
        BattleSignals.HeroAIDead.Listen(this, _ =>
        {
            if (UserAIInGame.CanSwitchOnDie && !IsFinishGame) SwitchHeroAI.SwitchOnDie();
        });
    }

    protected override void BeginPlay()
    {
        base.BeginPlay();
        foreach (var hero in UserInGame.Controllers) hero.PlayerTag!.ActiveSelf = true;
        ActivateOpponent();
        _startTime = World.Time.Now + CountdownSeconds;
        if (Opponent is { } opponent) Track(opponent);
        foreach (var hero in new[] { UserInGame.CurrentController, HeroAI! }) hero.Statuses.Request(this, UnitStatus.InputBlocked, CountdownSeconds);
    }

    /// <summary>If both teams fall at once, or have equal health when time runs out, the player wins.</summary>
    protected override bool? GetOutcome(bool isTimeOver) =>
        UserAIInGame.NumberAlive == 0 ? true
        : UserInGame.NumberAlive == 0 ? false
        : isTimeOver ? GetHealth(UserInGame) >= GetHealth(UserAIInGame)
        : null;

    protected override void OnPlayerDead(PlayerController hero)
    {
        if (!hero.IsHeroAI && UserInGame.CanSwitchOnDie && !IsFinishGame) SwitchPlayer.SwitchOnDie();
    }

    /// <summary>Opens the result screen after the same delay as a victory.</summary>
    protected override void LoseGame() => WinGame();

    private void SpawnOpponents()
    {
        UserAIInGame.DataPlay = BattleParameters.EnemyUserPlayData ?? UserInGame.DataPlay;
        SwitchHeroAI = new SwitchCharacter(this, UserAIInGame);
        var elo = DataAccountPlayer.PlayerArena?.Elo ?? 0;
        foreach (var record in UserAIInGame.DataPlay.ListPlayerHero)
        {
            var hero = CreateOpponent(record, PlayerAIController.GetTable(record.HeroId, elo), SwitchHeroAI);
            ApplyBuff(hero);
            hero.CharacterTriggerEvent.RegisterTrigger(CharacterEventType.OnDealDamageAll, (_, damage) => _damageReceived += (long)damage!.Total);
            hero.Object.ActiveSelf = false;
        }
        foreach (var hero in UserInGame.Controllers)
            hero.CharacterTriggerEvent.RegisterTrigger(CharacterEventType.OnDealDamageAll, (_, damage) => _damageDealt += (long)damage!.Total);
    }

    /// <summary>Reports the result to the server, unless it's a test duel without an opponent from the server.</summary>
    protected override void ShowResult()
    {
        ShowHud(false);
        ArenaSignals.ArenaResult.Post(IsWinGame);
        SceneManager.Instance.EventChangeScene = HubRequest.OpenArena;
        if (Opponent is not { } opponent)
        {
            BackMenu();
            return;
        }
        Track(opponent, IsWinGame);
        var statistics = Statistics.CreateReport();
        statistics.HeroesKilled = [.. UserAIInGame.Controllers.Where(hero => hero.State.IsDead).Select(hero => hero.Id)];
        ArenaHandler.CompleteArena(opponent, IsWinGame, statistics, result =>
            MainMenuCanvas.Open<ModuleUIArenaResult>(MainMenuPanelType.ArenaBattleResult)?.Show(
                new ArenaInfoMessage(TotalTimePlay, _damageDealt, _damageReceived, opponent.PlayerName, opponent.Elo, UserAIInGame.CurrentController.Id,
                    UserInGame.CurrentController.Id),
                result, IsWinGame), refused: BackMenu);
    }

    private void Track(ArenaOpponentInfo opponent, bool? isWin = null) =>
        ArenaTracking.Track(UserInGame.DataPlay.ListPlayerHero, DataAccountPlayer.PlayerArena?.Elo ?? 0, opponent, TotalTimePlay, isWin);
}
