using System.Numerics;

namespace Eightfold;

/// <summary>A battle: it brings the player's hero onto the map, drives all who fight there, and ends when a side has lost.</summary>
public abstract class ManagerModeBase : SceneComponent
{
    /// <summary>The last blow is seen slowly.</summary>
    private const float FinishTimeScale = 0.2f;

    /// <inheritdoc cref="FinishTimeScale"/>
    private const float FinishSeconds = 0.5f;

    /// <summary>The map is seen before the hero.</summary>
    private const float SecondsToHero = 0.5f;

    private const float FadeSeconds = 0.3f;

    private static ManagerModeBase? _instance;

    private readonly List<EnemyController> _enemies = [];
    private readonly Holes _holes = new();
    private float _time;
    private bool _isLeaving;

    /// <summary>The battle that runs, or null.</summary>
    [AliveOrNull]
    public static ManagerModeBase? Instance => _instance.OrNull();

    /// <summary>The player's side.</summary>
    public CharacterInfoPlay UserInGame { get; } = new();

    /// <summary>Who fights for the other side, where heroes meet heroes.</summary>
    public PlayerController? HeroAI { get; set; }

    public SwitchCharacter SwitchPlayer { get; private set; } = null!;

    /// <summary>Seconds of the fight, the one that has begun included.</summary>
    public int TotalTimePlay => (int)MathF.Ceiling(_time);

    public int MaxCombo { get; private set; }

    /// <summary>Who has come so far, the dead among them.</summary>
    public IReadOnlyList<EnemyController> Enemies => _enemies;

    /// <summary>Nothing holds the heroes where they are.</summary>
    public virtual bool IsWayFree => true;

    /// <summary>By kind.</summary>
    public Dictionary<int, int> EnemyKilled { get; } = [];

    public bool IsWinGame { get; private set; }

    /// <summary>It is decided; a revived hero fights on.</summary>
    public bool IsFinishGame { get; private set; } = true;

    public MainMenuCanvas MainCanvas { get; set; } = null!;

    [FromTemplate] protected CameraRig Rig { get; private set; } = null!;

    /// <summary>What is read and pressed during the fight: it comes with the hero, and goes before the result.</summary>
    [FromTemplate] private Group[] Aids { get; set; } = [];

    /// <summary>Where the hero begins.</summary>
    protected abstract Vector3 PosStartPlayer { get; }

    /// <summary>A hero of an account's record, not yet in play.</summary>
    public static PlayerController InitHero(PlayerHero record, Vector3 place)
    {
        var hero = World.Assets.Template($"Player/controller/Char_{record.HeroId}")!.Create(place, Quaternion.Identity).Get<PlayerController>()!;
        hero.LoadDataHero(record);
        hero.UpdateInfo();
        return hero;
    }

    /// <summary>Back to the hub, once.</summary>
    public void BackMenu()
    {
        if (TryLeave()) SceneManager.Instance.LoadScene(NameScene.SceneDemo);
    }

    public void PauseGame()
    {
        if (IsFinishGame) return;
        UtilityGame.PauseGame();
        MainCanvas.ControllerPanel.OpenPopupAndKeepParent(MainMenuPanelType.SettingOnPlay);
    }

    /// <summary>The same battle from the beginning.</summary>
    public abstract void ReplayGame();

    /// <summary>The hero on the field did something that a kind of battle may want to count.</summary>
    public virtual void BattleEndTrackingUpdate(BattleEndTrackingParam param, int value = 0) { }

    /// <summary>A pet of the player's side has come. Where both sides have some, a mark tells them apart.</summary>
    public virtual void CreatePetSignal(PetController pet) { }

    protected abstract void InitMap();

    protected abstract void WinGame();

    protected abstract void LoseGame();

    protected override void OnCreated()
    {
        _instance = this;
        World.Pointers.IsMultiTouch = true;
        HeroControls.BindKeys();
        BattleSignals.SpawnEnemy.Listen(this, Join);
        BattleSignals.KillEnemy.Listen(this, OnEnemyDie);
        BattleSignals.KillPlayer.Listen(this, OnPlayerDead);
        BattleSignals.SpawnPlayer.Listen(this, hero => Rig.Target = hero.Transform);
        BattleSignals.ComboHit.Listen(this, combo => MaxCombo = Math.Max(MaxCombo, combo.Total));
        AppSignals.EscapeButton.Listen(this, PauseGame);
        InitMap();
        InitPlayer();
    }

    protected override void OnFirstFrame()
    {
        UtilityGame.UnPauseGame();
        this.StartDelayMethod(SecondsToHero, BeginPlay);
    }

    protected override void OnFixedStep()
    {
        // Who is on his way out still glides.
        foreach (var hero in UserInGame.Controllers)
            if (hero.Object.IsActive) hero.FixedUpdateCharacter();
        for (var i = 0; i < _enemies.Count; i++) _enemies[i].FixedUpdateCharacter();
    }

    protected override void OnEveryFrame()
    {
        var hero = UserInGame.CurrentController;
        // Who has to listen loses no time by it.
        if (!IsFinishGame && !hero.IsLockAllInput) _time += World.Time.Delta;
        hero.UpdateCharacter();
        _holes.Watch(hero);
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
    }

    /// <summary>Whoever leaves in the middle of it takes no pause along.</summary>
    protected override void OnTeardown() => UtilityGame.UnPauseGame();

    protected virtual void OnEnemyDie(EnemyController enemy)
    {
        EnemyKilled[enemy.Id] = EnemyKilled.GetValueOrDefault(enemy.Id) + 1;
    }

    /// <summary>Lets the last blow be seen, then decides.</summary>
    public void Finish(bool isWin)
    {
        if (IsFinishGame) return;
        (IsFinishGame, IsWinGame) = (true, isWin);
        Start(EffectFinishGame());
    }

    /// <summary>Everybody stands up again, and nothing hurts them for a moment.</summary>
    protected void ReviveAllHero(float hpPercent, Action<PlayerController>? buff = null)
    {
        UtilityGame.UnPauseGame();
        foreach (var hero in UserInGame.Controllers) hero.Revive(hpPercent, isShow: hero == UserInGame.CurrentController, buff);
        IsFinishGame = false;
    }

    /// <summary>The other one fights on, if he lives.</summary>
    private void OnPlayerDead(PlayerController hero)
    {
        if (hero.IsHeroAI) return;
        if (UserInGame.CanSwitchOnDie && !IsFinishGame) SwitchPlayer.SwitchOnDie();
        else Finish(isWin: false);
    }

    /// <summary>False for who is on the way out already.</summary>
    protected bool TryLeave() => !_isLeaving && (_isLeaving = true);

    protected void ShowAids(bool isShown)
    {
        foreach (var aid in Aids) aid.FadeTo(isShown ? 1 : 0, FadeSeconds).InRealTime();
    }

    /// <summary>One that lives again is there already.</summary>
    private void Join(EnemyController enemy)
    {
        if (!_enemies.Contains(enemy)) _enemies.Add(enemy);
    }

    private void InitPlayer()
    {
        UserInGame.DataPlay = DataSceneManager.Instance.UserPlayData ?? new DataUserPlay();
        // The scene can also be tried by itself: then two beginners fight.
        if (UserInGame.DataPlay.ListPlayerHero.Count == 0) UserInGame.DataPlay.ListPlayerHero.AddRange([new PlayerHero(0), new PlayerHero(1)]);
        foreach (var record in UserInGame.DataPlay.ListPlayerHero)
        {
            var hero = InitHero(record, PosStartPlayer);
            UserInGame.Controllers.Add(hero);
            hero.Object.ActiveSelf = false;
        }
        SwitchPlayer = new SwitchCharacter(this);
        Rig.Target = UserInGame.CurrentController.Transform;
    }

    private void BeginPlay()
    {
        var hero = UserInGame.CurrentController;
        hero.Object.ActiveSelf = true;
        hero.GamePlayStart();
        IsFinishGame = false;
        BattleSignals.SpawnPlayer.Post(hero);
        BattleSignals.ChangeEffectUltimate.Post(hero);
        ShowAids(true);
    }

    private IEnumerator<Wait> EffectFinishGame()
    {
        UtilityGame.SetTimeScale(FinishTimeScale);
        yield return Wait.Seconds(FinishSeconds);
        UtilityGame.UnPauseGame();
        if (IsWinGame) WinGame();
        else LoseGame();
    }
}
