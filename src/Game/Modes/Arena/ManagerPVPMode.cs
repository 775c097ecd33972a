namespace Eightfold;

/// <summary>
/// A duel in the pit: the player's heroes against those of somebody else, who are played by the computer. Whoever has
/// nobody left has lost; when time runs out, the side that keeps the greater share of its health has won.
/// </summary>
public sealed class ManagerPVPMode : ManagerModeBase
{
    /// <summary>Both are seen, and stand, until the numbers have fallen.</summary>
    private const float SecondLockActionAllHeroes = 3;

    /// <summary>The word with which it begins is read so long.</summary>
    private const float SecondsOfWord = 0.8f;

    private double _start = double.PositiveInfinity;
    private long _damageDealt;
    private long _damageReceived;

    public SwitchCharacter SwitchHeroAI { get; private set; } = null!;

    public override IReadOnlyList<BaseCharacterController> Foes => UserAIInGame.Controllers;

    /// <summary>0 as it begins, and −1 afterwards.</summary>
    public int SecondsToStart =>
        World.Time.Now > _start + SecondsOfWord || double.IsInfinity(_start) ? -1 : Math.Max(0, (int)Math.Ceiling(_start - World.Time.Now));

    /// <summary>What a side keeps of all that its heroes can bear.</summary>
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

    /// <summary>Whoever goes out in the middle of a duel has lost it: nothing stops it.</summary>
    public override void PauseGame() { }

    public override void ReplayGame() { }

    public override void CreatePetSignal(PetController pet) => World.Assets.Template("effects/common/self_signal")!.Create(pet.SelfSignal);

    protected override void OnCreated()
    {
        // The scene can also be tried by itself: then one fights oneself.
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

    /// <summary>Where both fall at once, and where both have kept as much, the player has won.</summary>
    protected override bool? Judge(bool isTimeOver) =>
        UserAIInGame.NumberAlive == 0 ? true
        : UserInGame.NumberAlive == 0 ? false
        : isTimeOver ? GetHealth(UserInGame) >= GetHealth(UserAIInGame)
        : null;

    protected override void OnPlayerDead(PlayerController hero)
    {
        if (!hero.IsHeroAI && UserInGame.CanSwitchOnDie && !IsFinishGame) SwitchPlayer.SwitchOnDie();
    }

    /// <summary>It is seen as long as a victory.</summary>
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

    /// <summary>Where nobody was found, as in a developer's scene, there is nothing to report.</summary>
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
