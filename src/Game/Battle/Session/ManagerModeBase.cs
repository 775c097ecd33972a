using System.Numerics;

namespace Eightfold;

/// <summary>
/// A battle. It builds the map, brings the player's heroes onto it, drives all who fight, and ends when a side has lost.
/// What a kind of battle has of its own are its overrides: who comes, and what a victory and a defeat lead to.
/// </summary>
public abstract partial class ManagerModeBase : SceneComponent
{
    /// <summary>The map is seen before the hero.</summary>
    private const float SecondsToHero = 0.5f;

    /// <summary>Nobody comes in the clothes of yesterday, if the new ones don't take longer than this.</summary>
    private const float MostSecondsToDress = 3;

    /// <summary>By then it has begun, or never does: something that the hero needs is damaged.</summary>
    private const float MostSecondsToBegin = SecondsToHero + MostSecondsToDress + 0.5f;

    private const float FadeSeconds = 0.3f;

    /// <summary>So much of what lies behind the barriers is seen.</summary>
    private const float BehindBarriers = 0.9f;

    private static ManagerModeBase? _instance;

    private readonly List<EnemyController> _enemies = [];
    private readonly Holes _holes = new();
    private readonly HashSet<object> _aidsHiders = [];
    private Modifier? _buff;
    private EventTime? _run;
    private float _time;
    private bool _isLeaving;
    private bool _isFought;

    /// <summary>The battle that runs, or null.</summary>
    [AliveOrNull]
    public static ManagerModeBase? Instance => _instance.OrNull();

    /// <summary>The player's side.</summary>
    public CharacterInfoPlay UserInGame { get; } = new();

    public SwitchCharacter SwitchPlayer { get; private set; } = null!;

    public BattleStatistics Statistics { get; private set; } = null!;

    /// <summary>What each hero has done so far.</summary>
    public Dictionary<PlayerController, BattleEndTracking> Deeds { get; } = [];

    public ManagerMapPVE Map { get; private set; } = null!;

    /// <summary>The arenas of the map in which somebody waits.</summary>
    public List<ManagerTurnSpawnEnemy> Zones { get; private set; } = [];

    /// <summary>That of those who come, and of what else hurts there.</summary>
    public int EnemyLevel { get; private set; } = 1;

    /// <summary>Who has come so far, the dead among them.</summary>
    public IReadOnlyList<EnemyController> Enemies => _enemies;

    /// <summary>Seconds of the fight, the one that has begun included.</summary>
    public int TotalTimePlay => (int)MathF.Ceiling(_time);

    /// <summary>Whom the player's heroes fight.</summary>
    public virtual IReadOnlyList<BaseCharacterController> Foes => _enemies;

    /// <summary>What the clock shows: the time it takes, or what is left of it.</summary>
    public int ShownTime => TimeToFinish == 0 ? TotalTimePlay : Math.Max(0, TimeToFinish - TotalTimePlay);

    /// <summary>Nothing holds the heroes where they are: every arena that was entered is cleared.</summary>
    public bool IsWayFree => Zones.TrueForAll(zone => zone.IsStarted == zone.IsFinish);

    /// <summary>To the next fight, 1 is right: one can jump over a shaft and have to go back.</summary>
    public int WayOn => Zones.Find(static zone => !(zone.IsFinish || zone.NoCountDie)).OrNull() is { Arena: var next }
        && next.Middle < UserInGame.CurrentController.Position2D.X ? -1 : 1;

    /// <summary>The edges of where they fight now.</summary>
    public (float Left, float Right) Gates => ZoneFoughtIn is { Arena: var arena }
        ? (arena.Left, arena.Right)
        : (Map.MapLeft, Map.MapRight);

    public BattleMusic Music { get; private set; } = null!;

    /// <summary>How much is at stake whoever is there, from 0 to 1: the music goes by it.</summary>
    public virtual float LeastExcitement => 0;

    /// <summary>Who nears a boss is warned.</summary>
    public virtual bool IsBossAnnounced => true;

    /// <summary>The season or the event in which it was begun has ended meanwhile. It counts all the same, but nobody can begin another one.</summary>
    public bool IsOutlasted => _run is { } run && !run.IsInTime();

    /// <summary>One can run past those who wait in an open arena: then they fight in the next one.</summary>
    [AliveOrNull]
    private ManagerTurnSpawnEnemy? ZoneFoughtIn => Zones.FindLast(static zone => zone.IsStarted && !zone.IsFinish).OrNull();

    /// <summary>Where barriers keep the hero now; null on the way.</summary>
    private MapArena? ClosedArena => ZoneFoughtIn is { Arena: { IsClosed: true } arena } ? arena : null;

    /// <summary>Those who are seen first, on both sides.</summary>
    private bool AreDressed => UserInGame.CurrentController.SkeletonAnimation.IsSkinReady && HeroAI.OrNull()?.SkeletonAnimation.IsSkinReady != false;

    protected static DataSceneManager HandOver => DataSceneManager.Instance;

    /// <summary>Who comes; null where only heroes meet.</summary>
    protected abstract StageSpawn? Waves { get; }

    /// <summary>Seconds in which it has to be won; 0 for no hurry.</summary>
    protected virtual int TimeToFinish => 0;

    /// <summary>Whose runs it belongs to; null for what can be fought at any time.</summary>
    protected virtual GameEventType? Event => null;

    /// <summary>What the hub opens for whoever leaves; none for the home screen.</summary>
    protected virtual TypeEventScene WayBack => TypeEventScene.None;

    /// <summary>What it took to be let in: who leaves has lost it, and who begins anew pays it again. Free where only a victory takes it.</summary>
    public virtual Money Entry => Money.FREE;

    /// <summary>What is asked of who wants to go home in the middle of it; null where he loses nothing.</summary>
    public virtual string? Farewell =>
        Entry.Value > 0 ? UtilityGame.Format("battle_leave".Localize(), CurrencyTexts.Count((int)Entry.MoneyType, Entry.Value)) : null;

    /// <summary>Makes the player's heroes stronger for this battle.</summary>
    protected virtual Modifier? Buff => null;

    /// <summary>What a victory pays for sure: enemies drop it.</summary>
    protected virtual IEnumerable<Resource> Spoils => [];

    /// <summary>By what name those who balance the game hear of it; null for nothing.</summary>
    protected virtual string? TrackingName => null;

    /// <summary>The stage that is told with them.</summary>
    protected virtual int TrackedStage => HandOver.FullStageId;

    [FromTemplate] protected CameraRig Rig { get; set; } = null!;

    /// <summary>What is read and pressed during the fight: it comes with the hero, and goes before the result.</summary>
    [FromTemplate] private Group[] Aids { get; set; } = [];

    /// <summary>A hero of an account's record, not yet in play.</summary>
    public static PlayerController InitHero(PlayerHero record, Vector3 place)
    {
        var hero = World.Assets.Template($"Player/controller/Char_{record.HeroId}")!.Create(place, Quaternion.Identity).Get<PlayerController>()!;
        hero.LoadDataHero(record);
        hero.UpdateInfo();
        return hero;
    }

    /// <summary>Back to the hub, once: to where the battle was begun, unless something else was asked for.</summary>
    public virtual void BackMenu()
    {
        if (SceneManager.Instance.EventChangeScene == TypeEventScene.None && !IsOutlasted) SceneManager.Instance.EventChangeScene = WayBack;
        Leave(NameScene.SceneDemo);
    }

    public virtual void PauseGame()
    {
        if (!IsFinishGame && !GameApp.IsGamePause) BattleSignals.Pause.Post();
    }

    /// <summary>The same battle from the beginning.</summary>
    public abstract void ReplayGame();

    /// <summary>The hero on the field did something.</summary>
    public void BattleEndTrackingUpdate(BattleEndTrackingParam param, int value = 0)
    {
        var hero = UserInGame.CurrentController;
        if (!Deeds.TryGetValue(hero, out var deeds)) Deeds[hero] = deeds = new BattleEndTracking(HandOver.BattleId, TrackedStage, hero);
        deeds.ParamUpdate(param, value);
    }

    /// <summary>A pet of the player's side has come. Where both sides have some, a mark tells them apart.</summary>
    public virtual void CreatePetSignal(PetController pet) { }

    /// <summary>For developers who don't want to wait.</summary>
    internal void SetClock(int seconds) => _time = seconds;

    protected override void OnCreated()
    {
        _instance = this;
        _run = Event is { } type ? DataAccountPlayer.PlayerEventTimes.GetEventTime(type) : null;
        World.Pointers.IsMultiTouch = true;
        HeroControls.BindKeys();
        BattleSignals.SpawnEnemy.Listen(this, Join);
        BattleSignals.KillEnemy.Listen(this, enemy => _hasBossDied |= enemy.IsBoss && !enemy.DontCountDie);
        BattleSignals.KillPlayer.Listen(this, OnPlayerDead);
        BattleSignals.SpawnPlayer.Listen(this, hero => Rig.Target = HeroEye.Of(hero));
        BattleSignals.SpawnAIHero.Listen(this, hero => HeroAI = hero);
        BattleSignals.CarryPlayer.Listen(this, isCarried => ShowAids(!isCarried, Map));
        AppSignals.EscapeButton.Listen(this, PauseGame);
        Statistics = new BattleStatistics(this);
        InitMap();
        InitPlayer();
        Music = new BattleMusic(this);
    }

    protected override void OnFirstFrame()
    {
        this.StartDelayMethod(SecondsToHero, () =>
        {
            var latest = World.Time.Now + MostSecondsToDress;
            After(Wait.For(() => AreDressed || World.Time.Now > latest), BeginPlay);
        });
        this.StartDelayMethod(MostSecondsToBegin, () =>
        {
            if (_isFought) return;
            AppSignals.NoWayIn.Post();
            BackMenu();
        });
    }

    protected override void OnFixedStep()
    {
        // Who is on his way out still glides.
        foreach (var hero in UserInGame.Controllers)
            if (hero.Object.IsActive) hero.FixedUpdateCharacter();
        for (var i = 0; i < _enemies.Count; i++) _enemies[i].FixedUpdateCharacter();
        foreach (var hero in UserAIInGame.Controllers)
            if (hero.Object.IsActive) hero.FixedUpdateCharacter();
    }

    protected override void OnEveryFrame()
    {
        var hero = UserInGame.CurrentController;
        hero.UpdateCharacter();
        _holes.Watch(hero, ClosedArena);
        foreach (var other in UserInGame.Controllers)
            if (!other.Object.IsActive) other.EffectManager.OnEveryFrame(World.Time.Delta);
        if (hero.InputHandler.IsSwitch && SwitchPlayer.Switch(useSwitchSkill: true)) hero.InputHandler.TakeSwitch();
        // One may come out of another on the way.
        for (var i = 0; i < _enemies.Count; i++)
        {
            _enemies[i].Target = hero;
            _enemies[i].UpdateCharacter();
            Holes.Watch(_enemies[i]);
        }
        if (!IsFinishGame)
        {
            _isFought = true;
            Referee(hero);
        }
        // What fights by itself needs no hands.
        if (World.Input.HasLostGamepad && !GameManager.Instance.IsActivedAutoAttack) PauseGame();
        ShowArena();
        Music.Follow();
        if (UserAIInGame.Controllers.Count > 0) PlayOpponents();
    }

    protected override void OnAppPaused(bool paused) => WaitForWhoLooksElsewhere();

    protected override void OnTeardown()
    {
        SoundManager.Instance.TranslateToMainSnapshot();
        World.Sound.Music.Intensity = 1;
    }

    /// <summary>False for who is on the way out already.</summary>
    protected bool TryLeave() => !_isLeaving && (_isLeaving = true);

    protected void Leave(NameScene scene)
    {
        if (!TryLeave()) return;
        PlayerLocalData.Instance.SaveFightStamina(0);
        SceneManager.Instance.LoadScene(scene);
    }

    /// <summary>They are seen while nobody hides them.</summary>
    /// <param name="asker">Who has hidden them shows them again; by default the battle itself.</param>
    public void ShowAids(bool isShown, object? asker = null)
    {
        if (isShown) _aidsHiders.Remove(asker ?? this);
        else _aidsHiders.Add(asker ?? this);
        foreach (var aid in Aids) aid.FadeTo(_aidsHiders.Count == 0 ? 1 : 0, FadeSeconds).InRealTime();
    }

    /// <summary>While it is closed, the room in the picture belongs to those who can come.</summary>
    private void ShowArena() => Rig.FocusRange = ClosedArena is { } arena ? (arena.Left - BehindBarriers, arena.Right + BehindBarriers) : null;

    private void InitMap()
    {
        var waves = Waves;
        EnemyLevel = waves?.Level ?? 1;
        Map = HandOver.Map!.Create().Get<ManagerMapPVE>()!;
        (Rig.Left, Rig.Right) = Map.Sight;
        if (waves is null) return;
        Zones = Map.SpawnPoints.FindAll(zone => zone.IndexSpawn < waves.SpawnPoints.Count);
        foreach (var zone in Zones) zone.ListTurnEnemy = waves.SpawnPoints[zone.IndexSpawn];
        List<PreSpawnUnitHandler> watchers = [];
        Map.Object.GetAllInChildren(watchers);
        _ = new Finds(this, Spoils, watchers.Count + Zones.Sum(static zone => zone.ListTurnEnemy!.CountEnemy()));
        foreach (var enemy in waves.EnemyIds)
            if (((EnemyIdEnum)enemy).FindTemplate() is { } kind)
                SmartPool.Instance.Preload(kind, 1);
    }

    private void InitPlayer()
    {
        UserInGame.DataPlay = HandOver.UserPlayData ?? new DataUserPlay();
        // The scene can also be tried by itself: then two beginners fight.
        if (UserInGame.DataPlay.ListPlayerHero.Count == 0) UserInGame.DataPlay.ListPlayerHero.AddRange([new PlayerHero(0), new PlayerHero(1)]);
        _buff = Buff;
        foreach (var record in UserInGame.DataPlay.ListPlayerHero)
        {
            var hero = InitHero(record, Map.PosStartPlayer);
            UserInGame.Controllers.Add(hero);
            Strengthen(hero);
            hero.Object.ActiveSelf = false;
        }
        SwitchPlayer = new SwitchCharacter(this, UserInGame);
        Rig.Target = HeroEye.Of(UserInGame.CurrentController);
    }

    /// <summary>Always by the same modifier: what a hero has already isn't added again.</summary>
    protected void Strengthen(PlayerController hero)
    {
        if (_buff is null) return;
        hero.ModifierBridge.ApplyModifier(_buff);
        // Shields and cures are shares of all that he can bear now.
        hero.Stat.StatCollection.InitStat(StatType.MaxHealth, hero.Stat.Health.Max);
    }

    /// <summary>The fight begins.</summary>
    protected virtual void BeginPlay()
    {
        var hero = UserInGame.CurrentController;
        hero.Object.ActiveSelf = true;
        hero.GamePlayStart();
        IsFinishGame = false;
        BattleSignals.SpawnPlayer.Post(hero);
        BattleSignals.ChangeEffectUltimate.Post(hero);
        ShowAids(true);
        WaitForWhoLooksElsewhere();
    }

    /// <summary>He isn't struck meanwhile, also if he turned away while it was loaded, or while a video paid for his revival.</summary>
    private void WaitForWhoLooksElsewhere()
    {
        if (!World.HasFocus) PauseGame();
    }

    /// <summary>One that lives again is there already.</summary>
    private void Join(EnemyController enemy)
    {
        if (!_enemies.Contains(enemy)) _enemies.Add(enemy);
    }
}
