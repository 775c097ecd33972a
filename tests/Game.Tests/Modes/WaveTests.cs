using System.Numerics;

namespace Eightfold.Tests;

/// <summary>Waves and arenas of a stage, tested with small enemy tables.</summary>
public sealed class WaveTests : IDisposable
{
    private const string Head = "LocationId,TurnId,HellGateId,EnemyId,SpawnType,IsSpecial,Level,Amount,WaitClear,DelaySpawnTime,IsMoveLeft\n";

    private readonly GameWorld _world = new();

    private static ManagerModeBase Battle => ManagerModeBase.Instance!;

    private static PlayerController Hero => Battle.UserInGame.CurrentController;

    private static IEnumerable<EnemyController> Alive => Battle.Enemies.Where(enemy => !enemy.State.IsDead && enemy.Object.IsActive);

    public void Dispose() => _world.Dispose();

    [Fact]
    public void TurnsFollowEachOtherOrWaitForTheLastOneToFall()
    {
        Begin("""
            0,0,0,0,PrePose,false,1,2,false,0,true
            0,1,4,0,Fire,false,1,1,false,1,true
            0,2,4,0,Fire,false,1,1,true,0,true
            """);
        // They wait, and can't be hurt yet.
        Assert.Equal((2, false), (Alive.Count(), Alive.Any(enemy => enemy.CanHurt)));
        Enter();
        Assert.Equal((2, true), (Alive.Count(), Alive.All(enemy => enemy.CanHurt)));
        Assert.Equal(0.6f, World.Sound.Music.Intensity);
        _world.Step(110);
        Assert.Equal(3, Alive.Count());
        _world.Step(300);
        Assert.Equal(3, Alive.Count());
        KillAll();
        _world.Step(60);
        Assert.Equal((1, false), (Alive.Count(), Battle.Zones[0].IsFinish));
        KillAll();
        _world.Step(2);
        Assert.True(Battle.IsWinGame);
    }

    /// <summary>The next wave comes at its time, or at once if no enemies are left.</summary>
    [Theory]
    [InlineData(true, 60)]
    [InlineData(false, 400)]
    public void NobodyStandsThereWithoutAFight(bool isQuick, int frames)
    {
        Begin("""
            0,0,0,0,PrePose,false,1,1,false,0,true
            0,1,4,0,Fire,false,1,1,false,6,true
            """);
        Enter();
        if (isQuick) KillAll();
        _world.Step(frames - 40);
        Assert.Equal(isQuick ? 0 : 1, Alive.Count());
        _world.Step(40);
        Assert.Equal(isQuick ? 1 : 2, Alive.Count());
    }

    /// <summary>
    /// Covers an enemy that falls into a pit while asleep, one that dies twice, one that appears later, and one without
    /// a template.
    /// </summary>
    [Fact]
    public void WhateverBecomesOfItsEnemiesAnArenaEndsOnce()
    {
        Begin("""
            0,0,0,0,PrePose,false,1,1,false,0,true
            0,0,1,0,Appear,false,1,1,false,0,true
            0,0,99,0,Fire,false,1,1,false,0,true
            0,1,4,0,PrePose,false,1,1,true,0,true
            """);
        var (first, later) = (Alive.First(), Alive.Last());
        later.SetPosition(new Vector3(0, -30, 0));
        _world.Step(2);
        Assert.True(later.State.IsDead);
        Enter();
        _world.Step(60);
        first.OnDead(default);
        first.OnDead(default);
        BattleSignals.KillEnemy.Post(first);
        _world.Step(2);
        Assert.False(Battle.IsFinishGame);
        // The other enemy is still emerging from the ground.
        _world.StepUntil(() => Alive.All(enemy => enemy.CanHurt));
        KillAll();
        _world.Step(10);
        Assert.True(Battle.IsWinGame);
        Assert.Single(_world.Complaints);
    }

    /// <summary>Some summoned enemies have to be killed for the victory, others don't.</summary>
    [Fact]
    public void WhoIsCalledHoldsUpTheVictoryOnlyIfHeCounts()
    {
        Begin("0,0,0,0,PrePose,false,1,1,false,0,true");
        Enter();
        var caller = Alive.Single();
        var (foe, minion) = (caller.SpawnAlly(EnemyIdEnum.Walker, 1, caller.Position2D, countsForVictory: true), caller.SpawnAlly(EnemyIdEnum.Walker, 1,
            caller.Position2D, countsForVictory: false));
        caller.OnDead(default);
        _world.Step(30);
        Assert.Equal((false, false), (Battle.Zones[0].IsFinish, Battle.IsFinishGame));
        foe.OnDead(default);
        _world.Step(2);
        Assert.Equal((true, false), (Battle.IsWinGame, minion.State.IsDead));
    }

    [Fact]
    public void BarriersCloseAroundTheHeroAndOpenWhenItIsOver()
    {
        Begin("0,0,0,0,PrePose,false,1,1,false,0,true\n1,0,0,0,PrePose,false,1,1,false,0,true");
        var gates = Battle.Zones[0].Object.Get<BlockageManager>()!.Blockages;
        Assert.DoesNotContain(gates, gate => gate.Object.IsActive);
        // The hero stands in the first barrier while it closes.
        Hero.SetPosition(gates[0].Transform.Position + new Vector3(2.2f, 0.1f, 0));
        _world.StepUntil(() => Battle.Zones[0].IsStarted);
        Hero.SetPosition(gates[0].Transform.Position + new Vector3(0.1f, 0.1f, 0));
        _world.Step(60);
        Assert.All(gates, gate => Assert.True(gate.Object.IsActive));
        Assert.InRange(Hero.Position2D.X, gates[0].Transform.Position.X + 0.5f, gates[0].Transform.Position.X + 3);
        KillAll();
        _world.Step(120);
        Assert.Equal((true, false), (Battle.AreEnteredArenasCleared, Battle.IsFinishGame));
        Assert.DoesNotContain(gates, gate => gate.Object.IsActive);
    }

    /// <summary>The pet runs behind the hero, so the barrier could close between them.</summary>
    [Fact]
    public void APetOnFootComesAlong()
    {
        DataAccountPlayer.PlayerHeroes = new PlayerHeroes { Heroes = [new PlayerHero(0) { Pets = [new Pet { PetId = 3, Level = 1 }] }] };
        Begin("0,0,0,0,PrePose,false,1,1,false,0,true");
        _world.Input.Hold(Key.D);
        _world.StepUntil(() => Battle.Zones[0].IsStarted);
        _world.Input.Release(Key.D);
        _world.Step(30);
        Assert.InRange(Hero.PetController!.PetBaseCharacterController.Position2D.X, Battle.Zones[0].Arena.Left + 0.5f, Hero.Position2D.X);
    }

    /// <summary>The hero jumps into the arena, and falls through the bridge behind the first barrier.</summary>
    [Fact]
    public void WhoFallsAsHeComesInIsNotShutOut()
    {
        Begin("0,0,0,0,PrePose,false,1,1,false,0,true");
        var arena = Battle.Zones[0].Arena;
        Hero.SetPosition(new Vector3(Battle.Map.GroundAt(arena.Left - 2), 0) + new Vector3(0, 0.1f, 0));
        _world.Step(10);
        Hero.SetPosition(new Vector3(arena.Middle, 4, 0));
        _world.StepUntil(() => Battle.Zones[0].IsStarted);
        Assert.False(Hero.State.IsGrounded);
        Hero.SetPosition(new Vector3(arena.Middle, -10, 0));
        _world.Step(60);
        Assert.Equal((true, true), (Hero.State.IsGrounded, Hero.Position2D.X > arena.Left && Hero.Position2D.X < arena.Right));
    }

    /// <summary>The barrier pushes the waiting enemy uphill.</summary>
    [Fact]
    public void ABarrierOnASlopePushesNobodyIntoTheGround()
    {
        DataSceneManager.Instance.SaveDataPVE(DifficultLevel.Normal, mapId: 1, stageId: 1, battleId: 0, "Ice_2");
        Begin("0,0,0,0,Fire,false,1,1,false,0,true\n1,0,4,3,PrePose,false,1,1,false,0,true");
        Enter(arena: 1);
        _world.Step(60);
        Assert.Equal(0, World.Collisions.OverlapPoint(Alive.Single().Position2D + new Vector2(0, 0.3f), new Collider[1],
            GameManager.LayerGroundMask, triggers: false));
    }

    /// <summary>From the edge of a pit, the camera shows the pit's floor, not covered by the hero's health bar.</summary>
    [Fact]
    public void WhoStandsFurtherDownIsSeenFromAbove()
    {
        DataSceneManager.Instance.SaveDataPVE(DifficultLevel.Normal, mapId: 1, stageId: 1, battleId: 0, "Rudevav_1");
        Begin("0,0,0,0,PrePose,false,1,1,false,0,true\n1,0,18,0,PrePose,false,1,1,false,0,true");
        Enter(arena: 1);
        Hero.SetPosition(new Vector3(Battle.Zones[1].Arena.Left + 2, 0.1f, 0));
        var foe = Alive.First(enemy => enemy.CanHurt);
        foe.Statuses.Request("test", UnitStatus.Stunned);
        foe.SetPosition(new Vector3(Hero.Position2D.X + 5, -2.4f, 0));
        _world.Step(90);
        var (rig, height) = (World.Scenes.Find<CameraRig>()!, World.Painter.MainCamera!.Size.Y);
        Assert.InRange(foe.Position2D.Y - (rig.Center.Y - height / 2), 1.3f, 2.5f);
        Assert.True(Hero.HeadPosition.Y < rig.Center.Y + height / 2 - 0.5f);
    }

    /// <summary>A narrow window shows only a small area around the hero, so the camera has to move towards the enemy.</summary>
    [Fact]
    public void WhoCastsFromAfarIsSeenInAnyWindow()
    {
        Begin("0,0,0,0,PrePose,false,1,1,false,0,true");
        Enter();
        var (rig, foe) = (World.Scenes.Find<CameraRig>()!, Alive.First());
        Hero.SetPosition(new Vector3(Battle.Zones[0].Arena.Left + 7, Hero.Position2D.Y, 0));
        foe.Statuses.Request("test", UnitStatus.Stunned);
        foe.SetPosition(new Vector3(Hero.Position2D.X + 6.4f, Hero.Position2D.Y, 0));
        ((NullGraphics)World.Painter.Graphics).Size = new(960, 1080);
        _world.Step(90);
        var width = World.Painter.MainCamera!.Size.X;
        Assert.InRange(foe.Position2D.X, rig.Center.X, rig.Center.X + width / 2);
        rig.Zoom = 2;
        _world.Step(2);
        Assert.Equal(width / 2, World.Painter.MainCamera.Size.X, 0.01f);
    }

    /// <summary>Patrolling enemies don't keep an arena from ending, but have to be killed for the victory.</summary>
    [Fact]
    public void SomebodyIsOnHisRoundFromTheBeginning()
    {
        DataSceneManager.Instance.SaveDataPVE(DifficultLevel.Normal, mapId: 1, stageId: 1, battleId: 0, "Sands_6");
        Begin("0,0,0,0,PrePose,false,1,1,false,0,true");
        var watchers = Alive.Where(enemy => enemy.SpawnID < 0).ToList();
        var places = watchers.ConvertAll(watcher => watcher.Position2D.X);
        Enter();
        foreach (var enemy in Alive.Except(watchers).ToList()) enemy.OnDead(default);
        _world.Step(300);
        Assert.Equal((2, true, false), (watchers.Count, Battle.Zones[0].IsFinish, Battle.IsFinishGame));
        Assert.All(watchers.Zip(places), pair => Assert.InRange(MathF.Abs(pair.First.Position2D.X - pair.Second), 0.2f, 5));
        KillAll();
        _world.Step(2);
        Assert.True(Battle.IsWinGame);
    }

    [Fact]
    public void WhoIsOnHisRoundLeavesTheOthersTheirShare()
    {
        DataSceneManager.Instance.SaveDataPVE(DifficultLevel.Normal, mapId: 1, stageId: 1, battleId: 0, "Sands_6");
        Begin("0,0,0,0,PrePose,false,1,1,false,0,true");
        Enter();
        foreach (var watcher in Alive.Where(enemy => enemy.SpawnID < 0).ToList()) watcher.OnDead(default);
        var before = CountDrops();
        KillAll();
        Assert.InRange(before, 1, CountDrops() - 1);

        static int CountDrops()
        {
            var finds = new List<NewInventoryItemInGame>();
            World.Scenes.FindAll(finds);
            return finds.Count;
        }
    }

    /// <summary>The shaft closes only once the hero is inside, and not through him.</summary>
    [Fact]
    public void AShaftClosesOverWhoHasJumpedIn()
    {
        DataSceneManager.Instance.SaveDataPVE(DifficultLevel.Normal, mapId: 1, stageId: 1, battleId: 0, "Sands_6");
        Begin("0,0,0,0,Fire,false,1,1,false,0,true\n1,0,0,0,PrePose,false,1,1,false,0,true");
        var (shaft, left) = (Battle.Zones[1], Battle.Zones[1].Object.Get<BlockageManager>()!.Blockages[0]);
        var (floor, lid) = (shaft.Transform.Position, left.Transform.Position.Y);
        Hero.SetPosition(floor with { Y = lid + 1 });
        _world.Step(3);
        Assert.False(shaft.IsStarted);
        _world.StepUntil(() => shaft.IsStarted);
        Hero.SetPosition(floor with { Y = lid });
        _world.Step(60);
        Assert.Equal(floor.Y, Hero.Position2D.Y, 0.1f);
        Assert.True(IsCovered());
        KillAll();
        _world.Step(120);
        Assert.False(IsCovered());

        bool IsCovered() => World.Collisions.Raycast(new Vector2(floor.X, floor.Y + 1), Vector2.UnitY, 6, out _, GameManager.LayerGroundMask, triggers: false);
    }

    /// <summary>Auto-play has to go back for it, too.</summary>
    [Fact]
    public void AShaftThatWasJumpedOverIsNotLeftOut()
    {
        DataSceneManager.Instance.SaveDataPVE(DifficultLevel.Normal, mapId: 1, stageId: 1, battleId: 0, "Sands_6");
        Begin("0,0,0,0,PrePose,false,1,1,false,0,true\n1,0,0,0,PrePose,false,1,1,false,0,true\n2,0,0,0,PrePose,false,1,1,false,0,true");
        var shaft = Battle.Zones[1];
        Enter();
        KillAll();
        _world.StepUntil(() => Battle.Zones[0].IsFinish);
        Hero.SetPosition(new Vector3(shaft.Arena.Right + 2, shaft.Arena.LidY!.Value + 1, 0));
        Hero.AutoController.IsAutoAttack = true;
        _world.StepUntil(() => shaft.IsStarted);
    }

    /// <summary>After a boss fight, the player has time to collect the loot. A button ends this phase.</summary>
    [Fact]
    public void WhoHasSeenEnoughOfAFallenBossGoesOn()
    {
        Begin("0,0,0,0,PrePose,false,1,1,false,0,true");
        Enter();
        Alive.Single().IsBoss = true;
        KillAll();
        _world.StepUntil(() => Battle.IsCollectingLoot);
        _world.Step(120);
        Assert.False(GameApp.IsGamePause);
        MenuScene.Seen<Button>(World.Scenes.Find<ControlUIPVE>()!.Object).Single(button => button.Object.Name == "goOnButton").Click();
        _world.Step(3);
        Assert.True(GameApp.IsGamePause);
    }

    /// <summary>Neither results nor pauses and slow motion carry over.</summary>
    [Fact]
    public void ASecondBattleCarriesNothingOver()
    {
        Begin("0,0,0,0,PrePose,false,1,3,false,0,true");
        Enter();
        KillAll();
        _world.StepUntil(() => Battle.IsWinGame);
        Assert.Equal(0.2f, World.Time.Scale.Value);
        GameApp.PauseGame(Battle.Object);
        World.Sound.Music.Fade(0, 0);
        World.Scenes.Load(nameof(SceneName.gameplayPVEMode));
        _world.Step(3);
        _world.StepUntil(() => ManagerModeBase.Instance is { IsFinishGame: false });
        Assert.Equal((1, false, false, 0), (World.Time.Scale.Value, World.Sound.SlowMotion, Battle.IsWinGame, Battle.Statistics.EnemyKilled.Count));
        Assert.Equal(3, Alive.Count());
        // The result fades the music out, but the same piece has to be audible again.
        _world.Step(90);
        Assert.Equal((1, "battle"), (World.Sound.Music.Volume, World.Sound.Music.Clip?.Name));
    }

    private static void KillAll()
    {
        foreach (var enemy in Alive.Where(enemy => enemy.CanHurt).ToList()) enemy.OnDead(default);
    }

    private void Begin(string waves)
    {
        World.Assets.TextOverride = file => file == "conf/campaign/stage_spawn/110101.csv" ? Head + waves : null;
        World.Scenes.Load(nameof(SceneName.gameplayPVEMode));
        _world.StepUntil(() => ManagerModeBase.Instance is { IsFinishGame: false } && Hero.State.IsControlled);
    }

    private void Enter(int arena = 0)
    {
        Hero.SetPosition(Battle.Zones[arena].Transform.Position + new Vector3(-5, 0.1f, 0));
        _world.StepUntil(() => Battle.Zones[arena].IsStarted);
        _world.Step(10);
    }
}
