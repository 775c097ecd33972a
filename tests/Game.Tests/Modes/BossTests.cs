/*
 * Checks how bosses enter, change form and die, and what the camera, HUD, music and hero do
 * meanwhile. StartBattle launches a stage or tower map, and as soon as the scene is loaded it puts
 * a sleeping boss into the last arena. A test then starts the entrance by waking the boss and
 * posting BossArrived, either itself or through PlayEntrance, which also describes the state
 * afterwards. Heroes are immune to hits under the key "test" after StartBattle, so a test that
 * wants to hurt them has to release that first.
 */
using System.Numerics;

namespace Eightfold.Tests;

/// <summary>Places each boss asleep in a campaign arena, opposite a hero.</summary>
public sealed class BossTests : IDisposable
{
    internal static readonly EnemyIdEnum[] BossIds =
    [
        EnemyIdEnum.Lamia, EnemyIdEnum.Boss3, EnemyIdEnum.Boss4, EnemyIdEnum.Boss5, EnemyIdEnum.Boss6, EnemyIdEnum.Ostrane,
        EnemyIdEnum.Vorazul, EnemyIdEnum.BossTowerPhysic, EnemyIdEnum.BossTowerMagic, EnemyIdEnum.BossTowerThanatos,
    ];

    private readonly GameWorld _world = new();
    /// <summary>
    /// Filled by the listener that StartBattle registers. An enemy that dies twice is in it twice,
    /// which the test of deaths looks for.
    /// </summary>
    private readonly List<EnemyController> _deaths = [];
    /// <summary>
    /// The boss as first spawned. After a change of form this is still the old one, so tests look
    /// for the next form among the battle's enemies.
    /// </summary>
    private EnemyController _boss = null!;

    public static TheoryData<EnemyIdEnum> Bosses => new(BossIds);

    private static ManagerModeBase Battle => ManagerModeBase.Instance!;

    private static PlayerController Hero => Battle.PlayerTeam.CurrentHero;

    /// <summary>
    /// Gives "1 1" when the controls and the HUD are fully visible and "0 0" when both are hidden.
    /// Both are siblings of the introduction in the scene.
    /// </summary>
    private static string ControlOpacities => string.Join(' ',
        ((string[])["controls", "hud"]).Select(name =>
            World.Scenes.Find<BossIntroduction>()!.Object.Transform.Parent!.Object.Child(name)!.Get<UiGroup>()!.Alpha));

    public void Dispose() => _world.Dispose();

    /// <summary>A skipped entrance has to lead to the same state as a complete one. Skipping has no effect before the boss is visible.</summary>
    [Theory]
    [MemberData(nameof(Bosses))]
    public void BossEntranceCanBeSkippedAtAnyTime(EnemyIdEnum bossId)
    {
        StartBattle(bossId);
        // The complete run is the reference. The skipped runs reuse the same battle and boss, as
        // PlayEntrance puts the boss back to sleep first.
        var completeState = PlayEntrance(skipFrame: null);
        // Only the end is compared with fixed values, as the camera's part at the beginning
        // depends on the boss and the arena. The next line compares that part between the runs.
        Assert.EndsWith("aids 1 1, name False, hero deaf False; boss enters False, can be hurt True, waits True, moves 1, idles True, then waits False",
            completeState);
        foreach (var frames in (ReadOnlySpan<int>)[0, 73, 74, 120, 200, 270]) Assert.Equal((frames, completeState), (frames, PlayEntrance(frames)));
        Assert.Empty(_world.LoggedProblems);
    }

    /// <summary>Movement and jump keys don't skip it.</summary>
    [Fact]
    public void EnterKeySkipsBossEntrance()
    {
        StartBattle(EnemyIdEnum.Lamia);
        _boss.Wake();
        BattleSignals.BossArrived.Post(_boss);
        var rig = World.Scenes.Find<CameraRig>()!;
        _world.Step(120);
        // Enter has to come last, because it ends the entrance that the other two keys must leave
        // running.
        foreach (var (key, isPlaying) in ((Key, bool)[])[(Key.Right, true), (Key.Space, true), (Key.Enter, false)])
        {
            _world.Press(key, 2, framesAfterRelease: 30);
            Assert.Equal((key, isPlaying), (key, rig.Cinematic.IsPlaying));
        }
    }

    [Fact]
    public void BossStaysInViewWhenWindowIsResizedDuringEntrance()
    {
        var window = (NullGraphics)World.Painter.Graphics;
        // Set before the battle starts, so that the scene begins with a narrow view. The width
        // doubles in the middle of the entrance.
        window.WindowSize = new Vector2(960, 1080);
        StartBattle(EnemyIdEnum.Lamia);
        _boss.Wake();
        BattleSignals.BossArrived.Post(_boss);
        _world.Step(120);
        window.WindowSize = new Vector2(1920, 1080);
        _world.Step(2);
        // Makes sure that the resize is really tested during the entrance and not after it.
        Assert.True(World.Scenes.Find<CameraRig>()!.Cinematic.IsPlaying);
        Assert.True(World.Painter.MainCamera!.View.Contains(_boss.Position2D));
    }

    /// <summary>The player can't react during the entrance, so neither poison nor other enemies may hurt the hero.</summary>
    [Fact]
    public void HeroIsInvulnerableDuringBossEntrance()
    {
        StartBattle(EnemyIdEnum.Lamia);
        // Without this, the immunity from StartBattle would hide whether the entrance itself
        // protects the hero, and the second hit wouldn't hurt him either.
        Hero.Statuses.Release("test");
        _boss.Wake();
        BattleSignals.BossArrived.Post(_boss);
        _world.Step(60);
        var damage = new AttackerDamage { DamageModifiers = [HeroBattle.CreateDamage(10)] };
        Hero.HitReceiver.Receive(damage);
        Assert.Equal(1, Hero.Stats.Health.Fraction);
        _world.StepUntil(() => !World.Scenes.Find<CameraRig>()!.Cinematic.IsPlaying);
        // The same damage as before has to hurt now, which proves that the first hit was blocked
        // and not just too weak.
        Hero.HitReceiver.Receive(damage);
        Assert.True(Hero.Stats.Health.Fraction < 1);
    }

    /// <summary>The pause hides the HUD too, and must not restore what the entrance has hidden.</summary>
    [Fact]
    public void HudStaysHiddenAfterPauseDuringBossEntrance()
    {
        StartBattle(EnemyIdEnum.Lamia);
        _boss.Wake();
        BattleSignals.BossArrived.Post(_boss);
        _world.Step(60);
        Battle.PauseGame();
        _world.Step(60);
        Assert.True(GameApp.IsPaused);
        // Closing the pause panel resumes the game, and this is the moment when the HUD could
        // wrongly come back.
        MainMenuCanvas.Instance!.Panels.GetCurrentPanel()!.Close();
        _world.Step(60);
        Assert.Equal((false, true, "0 0"), (GameApp.IsPaused, World.Scenes.Find<CameraRig>()!.Cinematic.IsPlaying, ControlOpacities));
    }

    /// <summary>The theme begins on the last note of the jingle, which pauses with the game.</summary>
    [Fact]
    public void BossThemeWaitsForJingleDuringPause()
    {
        StartBattle(EnemyIdEnum.Lamia);
        _boss.Wake();
        BattleSignals.BossArrived.Post(_boss);
        // The music stops for the jingle, so the frames are counted from here. The theme has to
        // wait for 60 + 60 unpaused frames and start within the next 20. If the 120 paused frames
        // counted too, it would already play at the first check.
        _world.StepUntil(() => World.Sound.Music.Clip is null);
        _world.Step(60);
        GameApp.PauseGame(Battle.Object);
        _world.Step(120);
        GameApp.UnPauseGame(Battle.Object);
        _world.Step(60);
        Assert.Null(World.Sound.Music.Clip);
        _world.Step(20);
        Assert.Equal("beasts", World.Sound.Music.Clip?.Name);
    }

    /// <summary>
    /// A single hit kills the boss in the middle of an attack. Afterwards the hero can move, the boss's minions are
    /// dead, and the battle is won once, after the death of the boss's last form.
    /// </summary>
    [Theory]
    [MemberData(nameof(Bosses))]
    public void BossDiesOnceDuringAnyAttack(EnemyIdEnum bossId)
    {
        StartBattle(bossId);
        _boss.Wake();
        // Ends the appearance by hand, so the boss can fight without the entrance being played.
        _boss.Animator.ClearTrack(UnitAnimator.AppearTrack);
        _boss.SetAppearing(false);
        // Each round kills one form. The fight becomes inactive only after the last, so bosses
        // with a single form need one round.
        while (!Battle.IsFightInactive)
        {
            // Single also checks that there is exactly one living form at a time.
            var boss = Battle.Enemies.Single(enemy => enemy.IsBoss && !enemy.State.IsDead);
            _world.StepUntil(() => !boss.IsAppearing && boss.CanLoseHealth);
            // The skill with the most steps is the likeliest to be still running after 100 frames,
            // when the boss is killed.
            boss.Cast(boss.Skills.MaxBy(skill => skill.Steps.Count)!);
            _world.Step(100);
            boss.HealthAndEndurance.ReduceHealth(boss.Stats.Health.Max * 3, Vector3.UnitX);
            boss.OnDead(default);
            _world.Step(2);
        }
        Assert.True(Battle.HasWon);
        // Adds up the kills of all forms that died. The sum has to be 1, even if the boss had
        // several forms with different ids.
        Assert.Equal(1, Battle.Statistics.KillsByEnemyId.Where(kills => _deaths.Exists(dead => dead.IsBoss && dead.Id == kills.Key)).Sum(kills => kills.Value));
        // Leaves time for leftovers of the interrupted attack, such as late deaths or minions, to
        // show up before the checks.
        _world.Step(400);
        Assert.Equal(_deaths.Count, _deaths.Distinct().Count());
        Assert.All(Battle.Enemies, enemy => Assert.True(enemy.State.IsDead, $"{(EnemyIdEnum)enemy.Id} lives"));
        Assert.Equal((false, false, true), (Hero.IsStunned(), Hero.IsStunnedOrGrabbed, Hero.State.IsGrounded));
        Assert.Empty(_world.LoggedProblems);
    }

    [Theory]
    [InlineData(EnemyIdEnum.Boss4)]
    [InlineData(EnemyIdEnum.BossTowerThanatos)]
    public void HealthBarAppearsWithNextForm(EnemyIdEnum bossId)
    {
        StartBattle(bossId);
        PlayEntrance(skipFrame: 80);
        _boss.HealthAndEndurance.ReduceHealth(_boss.Stats.Health.Max * 3, Vector3.UnitX);
        _boss.OnDead(default);
        var bar = World.Scenes.Find<TargetHealthBar>()!.Object.Child("board")!;
        // The bar has to be gone 60 frames after the death and back after 540, when the next form
        // has arrived.
        _world.Step(60);
        Assert.False(bar.ActiveSelf);
        _world.Step(480);
        Assert.True(bar.ActiveSelf);
    }

    private void StartBattle(EnemyIdEnum bossId)
    {
        LanguageManager.Instance.SetLanguage(LanguageType.English);
        // Has to be registered before the launch, because the boss must be in place as soon as the
        // scene is loaded. The field _boss is null until then.
        World.Scenes.Loaded += _ =>
        {
            var zone = Battle.Arenas[^1];
            // Covers the last arena as well, so no planned waves appear beside the boss there, and
            // the other arenas aren't needed for the victory.
            foreach (var otherZone in Battle.Arenas) (otherZone.IsOptional, otherZone.WavePlan) = (true, null);
            var position = Battle.Map.GroundAt(zone.Arena.BossX!.Value) + new Vector2(0, UnitMovement.SkinWidth);
            _boss = SmartPool.Instance.Spawn<EnemyController>(bossId.Template(), new Vector3(position, 0), Quaternion.Identity);
            // Level and arena are set before SpawnAsleep, which runs OnSpawn and announces the
            // boss to listeners.
            _boss.SetStatLevel(1);
            _boss.ArenaIndex = zone.Index;
            SpawnAsleep();
        };
        // Tower bosses have maps of their own, while the others share one campaign stage that
        // starts at its last arena.
        if (StageLauncher.TowerBossMaps.ContainsKey(bossId)) StageLauncher.StartTowerBoss(bossId, 110110, [0, 1]);
        else StageLauncher.StartStage(110110, [0, 1], startsAtLastArena: true);
        _world.StepUntil(() => ManagerModeBase.Instance is { IsFightInactive: false } && Hero.State.IsControlled);
        foreach (var hero in Battle.PlayerTeam.Heroes) hero.Statuses.Request("test", UnitStatus.HitImmune);
        BattleSignals.EnemyKilled.Listen(Hero, _deaths.Add);
    }

    /// <summary>Guards protect Lamia. Without them she can be targeted until she dies; auto-play never finished her otherwise.</summary>
    [Theory]
    [InlineData(1, 0.25f, false)]
    [InlineData(1, 0.3f, true)]
    [InlineData(0, 0.0005f, true)]
    public void LamiaCanBeTargetedWhileDamageTakesEffect(int livingGuards, float health, bool canBeTargeted)
    {
        StartBattle(EnemyIdEnum.Lamia);
        // Kills all guards except the given number: with 1, the first one lives, and with 0 none
        // does. The copy is needed because a death may change the list.
        foreach (var guard in Battle.Enemies.Where(enemy => enemy != _boss).Skip(livingGuards).ToList()) guard.OnDead(default);
        _boss.Stats.Health.SetFraction(health);
        // Gives the boss one frame to react to the new health and the deaths. With one guard she
        // is protected at 25 % health but not yet at 30 %.
        _world.Step();
        Assert.Equal(canBeTargeted, _boss.CanBeTargeted);
    }

    /// <summary>After the boss's death the arena opens, and the camera follows the hero out of it.</summary>
    [Fact]
    public void CameraFollowsHeroOutOfArenaAfterVictory()
    {
        StartBattle(EnemyIdEnum.Lamia);
        Hero.SetPosition(_boss.Transform.Position);
        PlayEntrance(skipFrame: 80);
        // Remembers the camera's position before the victory. It has to stay there until the hero
        // leaves.
        var (rig, view) = (World.Scenes.Find<CameraRig>()!, World.Scenes.Find<CameraRig>()!.Center);
        // Kills the latest form in each round and gives the next one 200 frames to appear, until
        // the battle is over.
        for (; !Battle.IsFightInactive; _world.Step(200)) Battle.Enemies.Last(enemy => enemy.IsBoss).OnDead(default);
        Assert.Equal(view, rig.Center);
        Hero.SetPosition(Hero.Transform.Position - new Vector3(14, 0, 0));
        _world.Step(60);
        Assert.True(rig.Object.Get<Camera>()!.IsInView(Hero.Position2D));
    }

    /// <summary>The hero may be revived, and then the camera has to show the whole arena as before.</summary>
    [Fact]
    public void CameraStaysInPlaceAfterDefeat()
    {
        StartBattle(EnemyIdEnum.Lamia);
        PlayEntrance(skipFrame: 80);
        var rig = World.Scenes.Find<CameraRig>()!;
        var cameraLimits = (rig.Left, rig.Right);
        // Close to the left limit, a camera that followed the hero again would have to move, so
        // the comparison of the limits is meaningful.
        Hero.SetPosition(new Vector3(Battle.Map.GroundAt(rig.Left!.Value + 1), 0));
        Battle.Finish(isWin: false);
        _world.Step(60);
        Assert.Equal(cameraLimits, (rig.Left, rig.Right));
    }

    /// <summary>Even in a wide arena, the hero has to be large enough, and not covered by his health bar.</summary>
    [Theory]
    [InlineData(SceneName.gameplaySurvival2Mode)]
    [InlineData(SceneName.gameplayGuildMode)]
    public void HeroIsVisibleInWideBossArena(SceneName scene)
    {
        World.Scenes.Load(scene.ToString());
        _world.StepUntil(() => ManagerModeBase.Instance is { IsFightInactive: false } && Hero.State.IsControlled);
        // These modes don't go through StartBattle, so the boss is spawned here at the hero's
        // position and assigned to the first arena.
        _boss = SmartPool.Instance.Spawn<EnemyController>(EnemyIdEnum.Ostrane.Template(), Hero.Transform.Position, Quaternion.Identity);
        _boss.SetStatLevel(1);
        _boss.ArenaIndex = Battle.Arenas[0].Index;
        PlayEntrance(skipFrame: null);
        var camera = World.Scenes.Find<CameraRig>()!.Object.Get<Camera>()!;
        var (feet, head) = (camera.ToScreen(Hero.Position2D).Y / World.Painter.WindowSize.Y, camera.ToScreen(Hero.HeadPosition).Y / World.Painter.WindowSize.Y);
        // Positions are fractions of the window's height, counted from the top. The feet have to
        // be in the lower half but above the bottom 18 %, and the head at least 8 % of the height
        // above them.
        Assert.InRange(feet, 0.5f, 0.82f);
        Assert.InRange(feet - head, 0.08f, 0.5f);
        // Also at the wall or barrier, where the hero can't go any farther.
        _world.Input.Hold(Key.A);
        // Long enough to reach the left end of the arena. There the hero must keep some distance
        // from the edge of the view without the view showing much beyond him.
        _world.Step(600);
        Assert.InRange(Hero.Position2D.X - camera.View.Min.X, 0.8f, 3);
    }

    /// <summary>
    /// Also resets a boss that has already entered, so that the same one can play its entrance
    /// several times.
    /// </summary>
    private void SpawnAsleep()
    {
        _boss.OnSpawn();
        BattleSignals.EnemySpawned.Post(_boss);
        _boss.FallAsleep();
    }

    /// <returns>A description of the state one second after the entrance, and of whether the boss still waits two seconds later.</returns>
    private string PlayEntrance(int? skipFrame)
    {
        SpawnAsleep();
        _boss.Wake();
        BattleSignals.BossArrived.Post(_boss);
        var (cinematic, rig) = (World.Scenes.Find<BossIntroduction>()!, World.Scenes.Find<CameraRig>()!);
        var (center, movement) = (rig.Center, Vector2.Zero);
        for (var frame = 0; rig.Cinematic.IsPlaying; frame++)
        {
            // Skipping is repeated from the given frame on, so an attempt that comes too early
            // still succeeds later. A comparison with null is false, so null plays the whole
            // entrance.
            if (frame >= skipFrame) cinematic.SkipCinematic();
            _world.Step();
            // Stops the test if the entrance takes longer than 900 frames.
            Assert.InRange(frame, 0, 900);
            var previousMovement = movement;
            (center, movement) = (rig.Center, rig.Center - center);
            // Limits how much the camera's speed may change from one frame to the next, which
            // catches jerks but allows fast pans. A skipped entrance is exempt, since the camera
            // may jump there.
            if (skipFrame is null) Assert.InRange(Vector2.Distance(movement, previousMovement), 0, 0.06f);
        }
        _world.Step(60);
        var state =
            $"view {rig.Left:0.0} to {rig.Right:0.0}, up to {rig.Top:0.0}, {rig.Object.Get<Camera>()!.Size.X:0.0} wide, "
                + $"{rig.Object.Get<Camera>()!.PostProcessingPasses.Count} passes; "
                + $"aids {ControlOpacities}, name {cinematic.Object.Child("panel")!.ActiveSelf}, hero deaf "
                + $"{Hero.Statuses.Has(UnitStatus.InputBlocked | UnitStatus.Invulnerable)}; "
                + $"boss enters {_boss.IsAppearing}, can be hurt {_boss.CanLoseHealth}, waits {_boss.IsStunned()}, moves "
                + $"{_boss.SkeletonAnimation.TimeScale}, idles {_boss.Animator.IsIdlePlaying}";
        // A little more than two seconds at 60 frames each, so that the boss's waiting time is
        // certain to be over.
        _world.Step(130);
        return $"{state}, then waits {_boss.IsStunned()}";
    }
}
