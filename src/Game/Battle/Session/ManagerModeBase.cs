using System.Numerics;

namespace Eightfold;

/// <summary>
/// Base class of the battle modes. Creates the map and the player's heroes, updates all units, and ends the battle when
/// one side has lost. The modes define the enemies and what follows a victory or a defeat.
/// </summary>
public abstract partial class ManagerModeBase : SceneComponent
{
    /// <summary>Delay between the start of the scene and the hero's appearance.</summary>
    private const float HeroDelaySeconds = 0.5f;

    /// <summary>Maximum wait for the heroes' skins to load. A hero who appears earlier has the previous skin.</summary>
    private const float MaxSkinLoadSeconds = 3;

    /// <summary>
    /// Time after which the player returns to the hub if the fight hasn't started. A file that the hero needs is
    /// damaged in this case.
    /// </summary>
    private const float StartTimeoutSeconds = HeroDelaySeconds + MaxSkinLoadSeconds + 0.5f;

    private const float HudFadeSeconds = 0.3f;

    /// <summary>Width of the area behind an arena's barriers that stays visible, in world units.</summary>
    private const float VisibleWidthBehindBarriers = 0.9f;

    private static ManagerModeBase? _instance;

    private readonly List<EnemyController> _enemies = [];
    private readonly Holes _holes = new();
    private readonly HashSet<object> _hudHiders = [];
    private Modifier? _buff;
    private EventRun? _eventRun;
    private float _fightSeconds;
    private bool _isLeaving;
    private bool _hasFightStarted;

    /// <summary>The running battle, or null.</summary>
    [AliveOrNull]
    public static ManagerModeBase? Instance => _instance.OrNull();

    /// <summary>The player's heroes.</summary>
    public BattleTeam PlayerTeam { get; } = new();

    public HeroSwitch HeroSwitch { get; private set; } = null!;

    public BattleStatistics Statistics { get; private set; } = null!;

    /// <summary>Analytics record of each of the player's heroes.</summary>
    public Dictionary<PlayerController, BattleAnalytics> AnalyticsByHero { get; } = [];

    public BattleMap Map { get; private set; } = null!;

    /// <summary>Arenas of the map that have enemies.</summary>
    public List<ArenaController> Arenas { get; private set; } = [];

    /// <summary>Highest level of the enemies in the waves; 1 without waves. Traps and other hazards have this level, too.</summary>
    public int EnemyLevel { get; private set; } = 1;

    /// <summary>All enemies that have spawned, including dead ones.</summary>
    public IReadOnlyList<EnemyController> Enemies => _enemies;

    /// <summary>Duration of the fight in seconds, rounded up. Never more than the time limit.</summary>
    public int FightSeconds => (int)MathF.Ceiling(TimeLimitSeconds > 0 ? Math.Min(_fightSeconds, TimeLimitSeconds) : _fightSeconds);

    /// <summary>Opponents of the player's heroes.</summary>
    public virtual IReadOnlyList<BaseCharacterController> Opponents => _enemies;

    /// <summary>Seconds on the displayed clock, rounded up: elapsed time, or remaining time if there is a limit.</summary>
    public int DisplayedSeconds => TimeLimitSeconds == 0 ? FightSeconds : Math.Max(0, TimeLimitSeconds - (int)_fightSeconds);

    /// <summary>Whether every arena that the player entered is cleared, so that no barriers stop the hero.</summary>
    public bool AreEnteredArenasCleared => Arenas.TrueForAll(arena => arena.IsStarted == arena.IsCleared);

    /// <summary>Direction to the next arena: 1 for right, -1 for left. That arena can be behind a hero who has jumped over a shaft.</summary>
    public int DirectionToNextArena => Arenas.Find(static arena => !(arena.IsCleared || arena.IsOptional)).OrNull() is { Arena: var next }
        && next.Middle < PlayerTeam.CurrentHero.Position2D.X ? -1 : 1;

    /// <summary>Left and right edge of the arena in which the heroes fight, or of the whole map between fights.</summary>
    public (float Left, float Right) FightBounds => CurrentArena is { Arena: var arena }
        ? (arena.Left, arena.Right)
        : Map.Bounds;

    public BattleMusic Music { get; private set; } = null!;

    /// <summary>Minimum intensity of the music, from 0 to 1. The fight can only raise it.</summary>
    public virtual float MinMusicIntensity => 0;

    /// <summary>Whether a warning is shown before a boss fight.</summary>
    public virtual bool HasBossWarning => true;

    /// <summary>
    /// Whether the battle's season or event has ended since the start. The battle still counts, but the player can't
    /// start another one.
    /// </summary>
    public bool HasEventEnded => _eventRun is { } run && !run.IsRunning();

    /// <summary>
    /// The last arena that was entered and isn't cleared; null if there is none. The player can run past the enemies of
    /// an open arena. They then join the fight in the next one.
    /// </summary>
    [AliveOrNull]
    private ArenaController? CurrentArena => Arenas.FindLast(static arena => arena.IsStarted && !arena.IsCleared).OrNull();

    /// <summary>The arena whose barriers lock in the hero; null if there is none.</summary>
    private MapArena? ClosedArena =>
        CurrentArena is { Arena: { IsClosed: true } arena } current && current.Object.Get<ArenaBarriers>()!.AreRaised ? arena : null;

    /// <summary>Whether the skins of the first hero on each side have loaded.</summary>
    private bool AreSkinsLoaded => PlayerTeam.CurrentHero.SkeletonAnimation.IsSkinReady && CurrentOpponent.OrNull()?.SkeletonAnimation.IsSkinReady != false;

    protected static BattleParameters BattleParameters => BattleParameters.Instance;

    /// <summary>Enemy waves of this battle; null in modes in which heroes fight heroes.</summary>
    protected abstract StageSpawn? Waves { get; }

    /// <summary>Time limit in seconds; 0 for none.</summary>
    protected virtual int TimeLimitSeconds => 0;

    /// <summary>Event that this mode belongs to; null for modes that are always available.</summary>
    protected virtual GameEventType? Event => null;

    /// <summary>Screen that the hub opens when the player leaves the battle; none for the home screen.</summary>
    protected virtual HubRequest ReturnScreen => HubRequest.None;

    /// <summary>
    /// Price for starting the battle. Leaving loses it, and a restart costs it again. Free in modes that charge for a
    /// victory only.
    /// </summary>
    public virtual Money EntryPrice => Money.FREE;

    /// <summary>Text of the confirmation for leaving during the fight; null if the player loses nothing by leaving.</summary>
    public virtual string? LeaveWarning =>
        EntryPrice.Value > 0 ? UtilityGame.Format("battle_leave".Localize(), CurrencyTexts.FormatAmount((int)EntryPrice.MoneyType, EntryPrice.Value)) : null;

    /// <summary>Bonus to the stats of the player's heroes in this battle; null for none.</summary>
    protected virtual Modifier? Buff => null;

    /// <summary>Guaranteed rewards for a victory, which the enemies drop as loot.</summary>
    protected virtual IEnumerable<Resource> GuaranteedRewards => [];

    /// <summary>Name of this mode in analytics; null if its battles aren't logged.</summary>
    protected virtual string? AnalyticsName => null;

    /// <summary>Stage number in analytics.</summary>
    protected virtual int AnalyticsStageId => BattleParameters.FullStageId;

    [FromTemplate] protected CameraRig Rig { get; set; } = null!;

    /// <summary>Controls and displays of the fight. They appear with the hero.</summary>
    [FromTemplate] private UiGroup[] HudGroups { get; set; } = [];

    /// <summary>Creates a hero from account data. The hero isn't part of the fight yet.</summary>
    public static PlayerController CreateHero(PlayerHero playerHero, Vector3 position)
    {
        var hero = World.Assets.Template($"Player/controller/Char_{playerHero.HeroId}")!.Create(position, Quaternion.Identity).Get<PlayerController>()!;
        hero.LoadHero(playerHero);
        hero.RecalculateStats();
        return hero;
    }

    /// <summary>Returns to the hub. Unless another screen was requested, the hub opens the one from which the battle was started.</summary>
    public virtual void ReturnToHub()
    {
        if (SceneManager.Instance.PendingHubScreen == HubRequest.None && !HasEventEnded) SceneManager.Instance.PendingHubScreen = ReturnScreen;
        Leave(SceneName.SceneDemo);
    }

    public virtual void PauseGame()
    {
        if (!IsFightInactive && !GameApp.IsPaused) BattleSignals.PauseRequested.Post();
    }

    /// <summary>Restarts the battle.</summary>
    public abstract void Restart();

    /// <summary>Records an action of the hero on the field for analytics.</summary>
    public void RecordForAnalytics(BattleMetric metric, int value = 0)
    {
        var hero = PlayerTeam.CurrentHero;
        if (!AnalyticsByHero.TryGetValue(hero, out var analytics))
            AnalyticsByHero[hero] = analytics = new BattleAnalytics(BattleParameters.BattleId, AnalyticsStageId, hero);
        analytics.Record(metric, value);
    }

    /// <summary>Called when one of the player's pets has spawned. Modes in which the opponent also has pets mark the player's pet.</summary>
    public virtual void OnPetSpawned(PetController pet) { }

    /// <summary>Sets the elapsed time, for developers.</summary>
    internal void SetClock(int seconds) => _fightSeconds = seconds;

    protected override void OnCreated()
    {
        _instance = this;
        _eventRun = Event is { } type ? DataAccountPlayer.PlayerEventTimes.GetRun(type) : null;
        World.Pointers.IsMultiTouch = true;
        HeroControls.BindKeys();
        BattleSignals.EnemySpawned.Listen(this, AddEnemy);
        BattleSignals.EnemyKilled.Listen(this, enemy => _hasBossDied |= enemy.IsBoss && !enemy.IsOptional);
        BattleSignals.HeroKilled.Listen(this, OnHeroKilled);
        BattleSignals.HeroSpawned.Listen(this, hero => Rig.Target = HeroCameraTarget.GetOrCreate(hero));
        BattleSignals.OpponentSpawned.Listen(this, hero => CurrentOpponent = hero);
        BattleSignals.ElevatorRideChanged.Listen(this, isCarried => ShowHud(!isCarried, Map));
        AppSignals.BackKeyPressed.Listen(this, PauseGame);
        Statistics = new BattleStatistics(this);
        CreateMap();
        CreatePlayerTeam();
        Music = new BattleMusic(this);
    }

    protected override void OnFirstFrame()
    {
        this.InvokeAfter(HeroDelaySeconds, () =>
        {
            var deadline = World.Time.Now + MaxSkinLoadSeconds;
            After(Wait.For(() => AreSkinsLoaded || World.Time.Now > deadline), StartFight);
        });
        this.InvokeAfter(StartTimeoutSeconds, () =>
        {
            if (_hasFightStarted) return;
            AppSignals.SceneLoadFailed.Post();
            ReturnToHub();
        });
        // Only now, because some battles move the heroes to another start position. Last, because it fails if a hero is damaged.
        Rig.Target = HeroCameraTarget.GetOrCreate(PlayerTeam.CurrentHero);
    }

    protected override void OnFixedStep()
    {
        // A hero who is being switched out still moves.
        foreach (var hero in PlayerTeam.Heroes)
            if (hero.Object.IsActive) hero.FixedUpdateCharacter();
        for (var i = 0; i < _enemies.Count; i++) _enemies[i].FixedUpdateCharacter();
        foreach (var hero in OpponentTeam.Heroes)
            if (hero.Object.IsActive) hero.FixedUpdateCharacter();
    }

    protected override void OnEveryFrame()
    {
        var hero = PlayerTeam.CurrentHero;
        hero.UpdateCharacter();
        _holes.HandleFall(hero, ClosedArena);
        foreach (var other in PlayerTeam.Heroes)
            if (!other.Object.IsActive) other.EffectManager.OnEveryFrame(World.Time.Delta);
        if (hero.InputHandler.IsSwitchRequested && HeroSwitch.Switch(useSwitchSkill: true)) hero.InputHandler.ConsumeSwitch();
        // Not a foreach loop: an enemy can spawn another one while it is updated.
        for (var i = 0; i < _enemies.Count; i++)
        {
            _enemies[i].Target = hero;
            _enemies[i].UpdateCharacter();
            Holes.HandleFall(_enemies[i]);
        }
        if (!IsFightInactive)
        {
            _hasFightStarted = true;
            UpdateOutcome(hero);
        }
        // Auto-play needs no gamepad.
        if (World.Input.HasLostGamepad && !GameManager.Instance.IsAutoAttackOn) PauseGame();
        UpdateCameraRange();
        Music.UpdateIntensity();
        if (OpponentTeam.Heroes.Count > 0) UpdateOpponents();
    }

    protected override void OnAppPaused(bool paused) => PauseIfUnfocused();

    protected override void OnTeardown()
    {
        SoundManager.Instance.EndSlowMotion();
        World.Sound.Music.Intensity = 1;
    }

    /// <summary>Marks the scene as being left. Returns false if it already is.</summary>
    protected bool TryBeginLeaving() => !_isLeaving && (_isLeaving = true);

    protected void Leave(SceneName scene)
    {
        if (!TryBeginLeaving()) return;
        PlayerLocalData.Instance.SaveRunningBattleStamina(0);
        SceneManager.Instance.LoadScene(scene);
    }

    /// <summary>Shows or hides the controls and displays of the fight. They are visible only if no requester hides them.</summary>
    /// <param name="requester">
    /// Object that hides or shows them. The object that has hidden them also has to show them again. The battle itself
    /// by default.
    /// </param>
    public void ShowHud(bool isShown, object? requester = null)
    {
        if (isShown) _hudHiders.Remove(requester ?? this);
        else _hudHiders.Add(requester ?? this);
        foreach (var group in HudGroups) group.FadeTo(_hudHiders.Count == 0 ? 1 : 0, HudFadeSeconds).InRealTime();
    }

    /// <summary>Keeps the camera within the arena while barriers lock in the hero, so that the arena's enemies are visible.</summary>
    private void UpdateCameraRange() =>
        Rig.FocusRange = ClosedArena is { } arena ? (arena.Left - VisibleWidthBehindBarriers, arena.Right + VisibleWidthBehindBarriers) : null;

    private void CreateMap()
    {
        var waves = Waves;
        EnemyLevel = waves?.MaxEnemyLevel ?? 1;
        Map = BattleParameters.Map!.Create().Get<BattleMap>()!;
        (Rig.Left, Rig.Right) = Map.CameraRange;
        if (Rig.Bottom > Map.CameraBottom) Rig.Bottom = Map.CameraBottom;
        if (waves is null) return;
        Arenas = Map.Arenas.FindAll(arena => arena.Index < waves.Zones.Count);
        foreach (var arena in Arenas) arena.WavePlan = waves.Zones[arena.Index];
        List<GuardSpawner> guardSpawners = [];
        Map.Object.GetAllInChildren(guardSpawners);
        _ = new LootDrops(this, GuaranteedRewards, guardSpawners.Count + Arenas.Sum(static arena => arena.WavePlan!.CountEnemies()));
        foreach (var enemy in waves.EnemyIds)
            if (((EnemyIdEnum)enemy).FindTemplate() is { } template)
                SmartPool.Instance.Preload(template, 1);
    }

    private void CreatePlayerTeam()
    {
        PlayerTeam.Data = BattleParameters.PlayerTeam ?? new TeamData();
        // Developers can start the scene by itself. Then two new heroes fight.
        if (PlayerTeam.Data.Heroes.Count == 0) PlayerTeam.Data.Heroes.AddRange([new PlayerHero(0), new PlayerHero(1)]);
        _buff = Buff;
        foreach (var playerHero in PlayerTeam.Data.Heroes)
        {
            var hero = CreateHero(playerHero, Map.PlayerStartPosition);
            PlayerTeam.Heroes.Add(hero);
            ApplyBuff(hero);
            hero.Object.ActiveSelf = false;
        }
        HeroSwitch = new HeroSwitch(this, PlayerTeam);
    }

    /// <summary>
    /// Applies the battle's stat bonus to a hero. The modifier is always the same object, so that another call doesn't
    /// add it twice.
    /// </summary>
    protected void ApplyBuff(PlayerController hero)
    {
        if (_buff is null) return;
        hero.ModifierRouter.ApplyModifier(_buff);
        // Shields and heals are fractions of the maximum health with this bonus.
        hero.Stats.StatCollection.InitStat(StatType.MaxHealth, hero.Stats.Health.Max);
    }

    /// <summary>Starts the fight.</summary>
    protected virtual void StartFight()
    {
        var hero = PlayerTeam.CurrentHero;
        hero.Object.ActiveSelf = true;
        hero.EnterBattle();
        IsFightInactive = false;
        BattleSignals.HeroSpawned.Post(hero);
        BattleSignals.UltimateGlowColorChanged.Post(hero);
        ShowHud(true);
        PauseIfUnfocused();
    }

    /// <summary>Pauses the battle if the window has no focus, which it may have lost during loading or during an ad for a revival.</summary>
    private void PauseIfUnfocused()
    {
        if (!World.HasFocus) PauseGame();
    }

    /// <summary>Adds a new enemy to the list. A revived one is already in it.</summary>
    private void AddEnemy(EnemyController enemy)
    {
        if (!_enemies.Contains(enemy)) _enemies.Add(enemy);
    }
}
