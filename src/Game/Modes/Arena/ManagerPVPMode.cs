namespace Eightfold;

/// <summary>
/// An arena duel between the player's heroes and another player's team, which is controlled by AI. A team without
/// living heroes loses. When time runs out, the team with the larger fraction of its health left wins.
/// </summary>
public sealed class ManagerPVPMode : ManagerModeBase
{
    /// <summary>Countdown before the fight. Both heroes ignore input until it ends.</summary>
    private const float SecondLockActionAllHeroes = 3;

    /// <summary>How long the start message stays on screen.</summary>
    private const float SecondsOfWord = 0.8f;

    private double _start = double.PositiveInfinity;
    private long _damageDealt;
    private long _damageReceived;

    public SwitchCharacter SwitchHeroAI { get; private set; } = null!;

    public override IReadOnlyList<BaseCharacterController> Foes => UserAIInGame.Controllers;

    /// <summary>Countdown until the fight. 0 while the start message is shown; −1 before the countdown and after the message.</summary>
    public int SecondsToStart =>
        World.Time.Now > _start + SecondsOfWord || double.IsInfinity(_start) ? -1 : Math.Max(0, (int)Math.Ceiling(_start - World.Time.Now));

    /// <summary>Remaining fraction of a team's total health.</summary>
    public static float GetHealth(CharacterInfoPlay side)
    {
        var (left, most) = (0f, 0f);
        foreach (var hero in side.Controllers) (left, most) = (left + Math.Max(0, hero.Stat.Health.Value), most + hero.Stat.Health.Max);
        return most > 0 ? left / most : 0;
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
        if (HandOver.Map is null) HandOver.SaveDataPVP(null);
        base.OnCreated();
        BringOpponents();
        DuelView.Begin(this, Rig);
        BattleSignals.HeroAIDead.Listen(this, _ =>
        {
            if (UserAIInGame.CanSwitchOnDie && !IsFinishGame) SwitchHeroAI.SwitchOnDie();
        });
    }

    protected override void BeginPlay()
    {
        base.BeginPlay();
        foreach (var hero in UserInGame.Controllers) hero.PlayerTag!.ActiveSelf = true;
        BeginOpponent();
        _start = World.Time.Now + SecondLockActionAllHeroes;
        if (Opponent is { } opponent) Track(opponent);
        foreach (var hero in new[] { UserInGame.CurrentController, HeroAI! }) hero.Holds.Request(this, Hold.Deaf, SecondLockActionAllHeroes);
    }

    /// <summary>If both teams fall at once, or have equal health when time runs out, the player wins.</summary>
    protected override bool? Judge(bool isTimeOver) =>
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

    private void BringOpponents()
    {
        UserAIInGame.DataPlay = HandOver.EnemyUserPlayData ?? UserInGame.DataPlay;
        SwitchHeroAI = new SwitchCharacter(this, UserAIInGame);
        var elo = DataAccountPlayer.PlayerArena?.Elo ?? 0;
        foreach (var record in UserAIInGame.DataPlay.ListPlayerHero)
        {
            var hero = BringOpponent(record, PlayerAIController.TableOf(record.HeroId, elo), SwitchHeroAI);
            Strengthen(hero);
            hero.CharacterTriggerEvent.RegisterTrigger(CharacterEventType.OnDealDamageAll, (_, damage) => _damageReceived += (long)damage!.Total);
            hero.Object.ActiveSelf = false;
        }
        foreach (var hero in UserInGame.Controllers)
            hero.CharacterTriggerEvent.RegisterTrigger(CharacterEventType.OnDealDamageAll, (_, damage) => _damageDealt += (long)damage!.Total);
    }

    /// <summary>Without an opponent from the server, as in test duels, there is nothing to report.</summary>
    protected override void Conclude()
    {
        ShowAids(false);
        ArenaSignals.ArenaResult.Post(IsWinGame);
        SceneManager.Instance.EventChangeScene = TypeEventScene.OpenArena;
        if (Opponent is not { } opponent)
        {
            BackMenu();
            return;
        }
        Track(opponent, IsWinGame);
        var statistics = Statistics.Report();
        statistics.HeroesKilled = [.. UserAIInGame.Controllers.Where(hero => hero.State.IsDead).Select(hero => hero.Id)];
        ArenaHandler.CompleteArena(opponent, IsWinGame, statistics, result =>
            MainMenuCanvas.Open<ModuleUIArenaResult>(MainMenuPanelType.ArenaBattleResult)?.Show(
                new ArenaInfoMessage(TotalTimePlay, _damageDealt, _damageReceived, opponent.PlayerName, opponent.Elo, UserAIInGame.CurrentController.Id,
                    UserInGame.CurrentController.Id),
                result, IsWinGame), refused: BackMenu);
    }

    private void Track(ArenaOpponentInfo opponent, bool? isWin = null) =>
        ArenaTracking.Note(UserInGame.DataPlay.ListPlayerHero, DataAccountPlayer.PlayerArena?.Elo ?? 0, opponent, TotalTimePlay, isWin);
}
