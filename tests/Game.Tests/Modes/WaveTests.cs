/*
 * Checks how a stage runs from the first wave to victory: spawning, arena barriers, camera,
 * patrols, drops, loot phase and restart. A test may first choose a map with PrepareCampaign, then
 * StartStage loads the battle with a few table rows instead of the real enemy table, and
 * EnterArena moves the hero in so that the arena starts. After that, the tests kill enemies or
 * move units, step the simulated frames, and read the state through Battle, Hero and
 * LivingEnemies. That order matters, because the map choice is read during loading and these
 * properties need a loaded battle.
 */
using System.Numerics;

namespace Eightfold.Tests;

/// <summary>Waves and arenas of a stage, tested with small enemy tables.</summary>
public sealed class WaveTests : IDisposable
{
    /// <summary>
    /// Column order of the rows given to StartStage. The trailing line break puts the first row on
    /// its own line. In "0,1,4,0,Fire,false,1,1,false,6,true", LocationId 0 is the first arena,
    /// TurnId 1 its second wave, and the row asks for one enemy of level 1 after a delay of 6,
    /// without waiting for earlier enemies to die.
    /// </summary>
    private const string TableHeader = "LocationId,TurnId,HellGateId,EnemyId,SpawnType,IsSpecial,Level,Amount,WaitClear,DelaySpawnTime,IsMoveLeft\n";

    /// <summary>
    /// xUnit creates a new instance of this class for each test case, so every case gets its own
    /// world, which Dispose ends.
    /// </summary>
    private readonly GameWorld _world = new();

    /// <summary>
    /// Looked up on each access, so after a second scene load it yields the new battle. It can't be
    /// used before a battle exists.
    /// </summary>
    private static ManagerModeBase Battle => ManagerModeBase.Instance!;

    private static PlayerController Hero => Battle.PlayerTeam.CurrentHero;

    /// <summary>
    /// A lazy query that runs again on each enumeration. It includes enemies that are still waiting
    /// and can't be hurt, so tests add CanLoseHealth where the difference matters. Take a list
    /// first if the loop kills enemies.
    /// </summary>
    private static IEnumerable<EnemyController> LivingEnemies => Battle.Enemies.Where(enemy => !enemy.State.IsDead && enemy.Object.IsActive);

    public void Dispose() => _world.Dispose();

    /// <summary>
    /// The first row brings two enemies, the second adds one by time alone, and the third has
    /// WaitClear set, so it comes only after those three are dead.
    /// </summary>
    [Fact]
    public void WavesFollowByTimeOrAfterLastDeath()
    {
        StartStage("""
            0,0,0,0,PrePose,false,1,2,false,0,true
            0,1,4,0,Fire,false,1,1,false,1,true
            0,2,4,0,Fire,false,1,1,true,0,true
            """);
        // They wait, and can't be hurt yet.
        Assert.Equal((2, false), (LivingEnemies.Count(), LivingEnemies.Any(enemy => enemy.CanLoseHealth)));
        EnterArena();
        Assert.Equal((2, true), (LivingEnemies.Count(), LivingEnemies.All(enemy => enemy.CanLoseHealth)));
        Assert.Equal(0.6f, World.Sound.Music.Intensity);
        // Long enough for the second wave, whose delay is 1. The count rises from 2 to 3 although
        // nobody has died.
        _world.Step(110);
        Assert.Equal(3, LivingEnemies.Count());
        // Much more time passes, but the count stays at 3, because the third wave waits for deaths
        // and not for time.
        _world.Step(300);
        Assert.Equal(3, LivingEnemies.Count());
        KillVulnerableEnemies();
        _world.Step(60);
        // The arena isn't cleared between two waves, even though all enemies of the earlier ones
        // are dead.
        Assert.Equal((1, false), (LivingEnemies.Count(), Battle.Arenas[0].IsCleared));
        KillVulnerableEnemies();
        _world.Step(2);
        Assert.True(Battle.HasWon);
    }

    /// <summary>The next wave comes at its time, or at once if no enemies are left.</summary>
    [Theory]
    [InlineData(true, 60)]
    [InlineData(false, 400)]
    public void NextWaveComesEarlyIfNoEnemiesAreLeft(bool killsFirstWave, int frames)
    {
        StartStage("""
            0,0,0,0,PrePose,false,1,1,false,0,true
            0,1,4,0,Fire,false,1,1,false,6,true
            """);
        EnterArena();
        if (killsFirstWave) KillVulnerableEnemies();
        // EnterArena has already used 10 frames since the start. With survivors, the second wave
        // is therefore still missing after 10 + 360 frames and there after 410. Without survivors,
        // it is missing 20 frames after the kill and there after 60, long before its delay of 6
        // has passed.
        _world.Step(frames - 40);
        Assert.Equal(killsFirstWave ? 0 : 1, LivingEnemies.Count());
        _world.Step(40);
        Assert.Equal(killsFirstWave ? 1 : 2, LivingEnemies.Count());
    }

    /// <summary>
    /// Covers an enemy that falls into a pit while asleep, one that dies twice, one that appears later, and one without
    /// a template.
    /// </summary>
    [Fact]
    public void ArenaEndsOnceWhateverHappensToItsEnemies()
    {
        StartStage("""
            0,0,0,0,PrePose,false,1,1,false,0,true
            0,0,1,0,Appear,false,1,1,false,0,true
            0,0,99,0,Fire,false,1,1,false,0,true
            0,1,4,0,PrePose,false,1,1,true,0,true
            """);
        var (first, lastEnemy) = (LivingEnemies.First(), LivingEnemies.Last());
        // Far below the ground, the enemy has to die even though the arena hasn't started and it
        // can't be hurt yet.
        lastEnemy.SetPosition(new Vector3(0, -30, 0));
        _world.Step(2);
        Assert.True(lastEnemy.State.IsDead);
        EnterArena();
        _world.Step(60);
        // Reports the same death three times, twice through OnDead and once through the signal. If
        // each report lowered a count of remaining enemies, the fight would end here while another
        // enemy is still alive.
        first.OnDead(default);
        first.OnDead(default);
        BattleSignals.EnemyKilled.Post(first);
        _world.Step(2);
        Assert.False(Battle.IsFightInactive);
        // The other enemy is still emerging from the ground.
        _world.StepUntil(() => LivingEnemies.All(enemy => enemy.CanLoseHealth));
        KillVulnerableEnemies();
        _world.Step(10);
        Assert.True(Battle.HasWon);
        // The row that can't be spawned is reported exactly once and must not block the victory.
        Assert.Single(_world.LoggedProblems);
    }

    /// <summary>Some summoned enemies have to be killed for the victory, others don't.</summary>
    [Fact]
    public void OnlyCountedMinionsDelayVictory()
    {
        StartStage("0,0,0,0,PrePose,false,1,1,false,0,true");
        EnterArena();
        var summoner = LivingEnemies.Single();
        // Both allies are alike except for countsForVictory, so only this flag can explain the
        // different outcomes below.
        var (foe, minion) = (summoner.SpawnAlly(EnemyIdEnum.Walker, 1, summoner.Position2D, countsForVictory: true), summoner.SpawnAlly(EnemyIdEnum.Walker, 1,
            summoner.Position2D, countsForVictory: false));
        summoner.OnDead(default);
        // The summoner was the only enemy from the table. The arena stays open for the counted
        // ally alone.
        _world.Step(30);
        Assert.Equal((false, false), (Battle.Arenas[0].IsCleared, Battle.IsFightInactive));
        foe.OnDead(default);
        _world.Step(2);
        // The battle is won while the uncounted minion is still alive.
        Assert.Equal((true, false), (Battle.HasWon, minion.State.IsDead));
    }

    /// <summary>
    /// The second row puts an enemy into the next arena. Clearing the first one therefore opens the
    /// barriers without winning the battle, which the last checks rely on.
    /// </summary>
    [Fact]
    public void BarriersCloseDuringFight()
    {
        StartStage("0,0,0,0,PrePose,false,1,1,false,0,true\n1,0,0,0,PrePose,false,1,1,false,0,true");
        var barriers = Battle.Arenas[0].Object.Get<ArenaBarriers>()!.Barriers;
        Assert.DoesNotContain(barriers, barrier => barrier.Object.IsActive);
        // The hero stands in the first barrier while it closes.
        Hero.SetPosition(barriers[0].Transform.Position + new Vector3(2.2f, 0.1f, 0));
        _world.StepUntil(() => Battle.Arenas[0].IsStarted);
        // Moves the hero back from 2.2 to 0.1 units beside the barrier once the arena has started,
        // so that it closes on him. It has to push him inwards, to between 0.5 and 3 units from
        // its position, and not out of the arena.
        Hero.SetPosition(barriers[0].Transform.Position + new Vector3(0.1f, 0.1f, 0));
        _world.Step(60);
        Assert.All(barriers, barrier => Assert.True(barrier.Object.IsActive));
        Assert.InRange(Hero.Position2D.X, barriers[0].Transform.Position.X + 0.5f, barriers[0].Transform.Position.X + 3);
        KillVulnerableEnemies();
        _world.Step(120);
        Assert.Equal((true, false), (Battle.AreEnteredArenasCleared, Battle.IsFightInactive));
        Assert.DoesNotContain(barriers, barrier => barrier.Object.IsActive);
    }

    /// <summary>The tutorial battle opens its barriers during the fight.</summary>
    [Fact]
    public void CameraFollowsHeroOutOfOpenedArena()
    {
        StartStage("0,0,0,0,PrePose,false,1,1,false,0,true");
        var arena = Battle.Arenas[0];
        EnterArena();
        arena.Object.Get<ArenaBarriers>()!.Retract();
        // Puts the hero 8 units beyond the arena's right edge. A camera still limited to the arena
        // would lose him there.
        Hero.SetPosition(new Vector3(Battle.Map.GroundAt(arena.Arena.Right + 8), 0));
        _world.Step(120);
        Assert.True(World.Painter.MainCamera!.IsInView(Hero.Middle));
    }

    /// <summary>The pet runs behind the hero, so the barrier could close between them.</summary>
    [Fact]
    public void WalkingPetEntersArenaWithHero()
    {
        // Has to be set before StartStage, because the hero and his pet are created while the
        // battle loads.
        DataAccountPlayer.PlayerHeroes = new PlayerHeroes { Heroes = [new PlayerHero(0) { Pets = [new Pet { PetId = 3, Level = 1 }] }] };
        StartStage("0,0,0,0,PrePose,false,1,1,false,0,true");
        // The hero walks in here instead of being placed by EnterArena, since the distance between
        // him and the following pet is what matters.
        _world.Input.Hold(Key.D);
        _world.StepUntil(() => Battle.Arenas[0].IsStarted);
        _world.Input.Release(Key.D);
        _world.Step(30);
        // The pet must be at least half a unit inside the left edge, and still behind the hero,
        // who came from the left.
        Assert.InRange(Hero.PetController!.Unit.Position2D.X, Battle.Arenas[0].Arena.Left + 0.5f, Hero.Position2D.X);
    }

    /// <summary>The hero jumps into the arena, and falls through the bridge behind the first barrier.</summary>
    [Fact]
    public void HeroWhoFallsIntoPitOnEntryReturnsInsideArena()
    {
        StartStage("0,0,0,0,PrePose,false,1,1,false,0,true");
        var arena = Battle.Arenas[0].Arena;
        // Lets the hero stand on the ground 2 units before the arena. This is the last ground he
        // touches before the fall, so returning him there would leave him outside the closed
        // barrier.
        Hero.SetPosition(new Vector3(Battle.Map.GroundAt(arena.Left - 2), 0) + new Vector3(0, 0.1f, 0));
        _world.Step(10);
        Hero.SetPosition(new Vector3(arena.Middle, 4, 0));
        _world.StepUntil(() => Battle.Arenas[0].IsStarted);
        // Makes sure that the arena was started by a hero in the air. If he had landed first,
        // there would be a valid place inside to return to.
        Assert.False(Hero.State.IsGrounded);
        Hero.SetPosition(new Vector3(arena.Middle, -10, 0));
        _world.Step(60);
        Assert.Equal((true, true), (Hero.State.IsGrounded, Hero.Position2D.X > arena.Left && Hero.Position2D.X < arena.Right));
    }

    /// <summary>The barrier pushes the waiting enemy uphill.</summary>
    [Fact]
    public void BarrierOnSlopeDoesNotPushEnemyIntoGround()
    {
        BattleParameters.Instance.PrepareCampaign(DifficultyLevel.Normal, mapId: 1, stageId: 1, battleId: 0, "Ice_2");
        // The first arena's row uses Fire and the second one's PrePose. Only the latter enemy
        // exists before its arena starts, so Single finds exactly one as the first arena is never
        // entered.
        StartStage("0,0,0,0,Fire,false,1,1,false,0,true\n1,0,4,3,PrePose,false,1,1,false,0,true");
        EnterArena(arena: 1);
        _world.Step(60);
        // Probes a point 0.3 units above the enemy's feet. Any ground collider there means that
        // the enemy has been pushed into the slope.
        Assert.Equal(0, World.Collisions.OverlapPoint(LivingEnemies.Single().Position2D + new Vector2(0, 0.3f), new Collider[1],
            GameManager.LayerGroundMask, includeTriggers: false));
    }

    /// <summary>From the edge of a pit, the camera shows the pit's floor, not covered by the hero's health bar.</summary>
    [Fact]
    public void CameraShowsEnemyBelowHero()
    {
        BattleParameters.Instance.PrepareCampaign(DifficultyLevel.Normal, mapId: 1, stageId: 1, battleId: 0, "Rudevav_1");
        StartStage("0,0,0,0,PrePose,false,1,1,false,0,true\n1,0,18,0,PrePose,false,1,1,false,0,true");
        EnterArena(arena: 1);
        Hero.SetPosition(new Vector3(Battle.Arenas[1].Arena.Left + 2, 0.1f, 0));
        // The enemy of the first arena is still waiting and can't lose health, so this picks the
        // one of the arena just entered.
        var foe = LivingEnemies.First(enemy => enemy.CanLoseHealth);
        // A stunned enemy stays where the test puts it, so the camera has a fixed target.
        foe.Statuses.Request("test", UnitStatus.Stunned);
        foe.SetPosition(new Vector3(Hero.Position2D.X + 5, -2.4f, 0));
        _world.Step(90);
        var (rig, height) = (World.Scenes.Find<CameraRig>()!, World.Painter.MainCamera!.Size.Y);
        // The centre minus half the height is the lower edge of the view. The enemy's feet must be
        // 1.3 to 2.5 units above it: high enough to stay clear of the health bar, but not so high
        // that the view is wasted.
        Assert.InRange(foe.Position2D.Y - (rig.Center.Y - height / 2), 1.3f, 2.5f);
        Assert.True(Hero.HeadPosition.Y < rig.Center.Y + height / 2 - 0.5f);
    }

    /// <summary>The view is too small for the hero and the ground below together.</summary>
    [Fact]
    public void CameraShowsHeroOnHighLedgeAboveEnemy()
    {
        BattleParameters.Instance.PrepareCampaign(DifficultyLevel.Normal, mapId: 1, stageId: 1, battleId: 0, "Survival_1");
        StartStage("0,0,0,0,PrePose,false,1,1,false,0,true");
        EnterArena();
        var foe = LivingEnemies.First();
        foe.Statuses.Request("test", UnitStatus.Stunned);
        // The skin width keeps the hero just above the ledge, so that he doesn't start inside its
        // collider.
        Hero.SetPosition(new Vector3(Battle.Arenas[0].Arena.UpperPositions[2] + new Vector2(0, UnitMovement.SkinWidth), 0));
        foe.SetPosition(new Vector3(Battle.Map.GroundAt(Hero.Position2D.X + 3), 0));
        _world.Step(90);
        // Checks the setup: the hero must really stand on the ledge, more than 5 units above the
        // enemy, or the camera check below would prove nothing.
        Assert.True(Hero.State.IsGrounded && Hero.Position2D.Y - foe.Position2D.Y > 5);
        Assert.True(Hero.HeadPosition.Y < World.Painter.MainCamera!.View.Max.Y - 0.2f);
    }

    /// <summary>A narrow window shows only a small area around the hero, so the camera has to move towards the enemy.</summary>
    [Fact]
    public void CameraShowsDistantEnemyInNarrowWindow()
    {
        StartStage("0,0,0,0,PrePose,false,1,1,false,0,true");
        EnterArena();
        var (rig, foe) = (World.Scenes.Find<CameraRig>()!, LivingEnemies.First());
        Hero.SetPosition(new Vector3(Battle.Arenas[0].Arena.Left + 7, Hero.Position2D.Y, 0));
        foe.Statuses.Request("test", UnitStatus.Stunned);
        // The enemy is 6.4 units away, so a camera centred on the hero would show it only if half
        // the view's width were at least that much.
        foe.SetPosition(new Vector3(Hero.Position2D.X + 6.4f, Hero.Position2D.Y, 0));
        ((NullGraphics)World.Painter.Graphics).WindowSize = new(960, 1080);
        _world.Step(90);
        var width = World.Painter.MainCamera!.Size.X;
        // The enemy has to be in the right half of the view. The upper bound is the view's right
        // edge.
        Assert.InRange(foe.Position2D.X, rig.Center.X, rig.Center.X + width / 2);
        rig.Zoom = 2;
        _world.Step(2);
        // Doubling the zoom halves the visible width. This has to take effect within two frames.
        Assert.Equal(width / 2, World.Painter.MainCamera.Size.X, 0.01f);
    }

    /// <summary>Patrolling enemies don't keep an arena from ending, but have to be killed for the victory.</summary>
    [Fact]
    public void PatrolsCountForVictoryButNotForArena()
    {
        BattleParameters.Instance.PrepareCampaign(DifficultyLevel.Normal, mapId: 1, stageId: 1, battleId: 0, "Sands_6");
        StartStage("0,0,0,0,PrePose,false,1,1,false,0,true");
        // The table has only one row, for the first arena. The patrols come from the map instead
        // and belong to no arena, which a negative index expresses. The list is fixed now because
        // it is needed after the others have died.
        var patrols = LivingEnemies.Where(enemy => enemy.ArenaIndex < 0).ToList();
        var startPositions = patrols.ConvertAll(patrol => patrol.Position2D.X);
        EnterArena();
        foreach (var enemy in LivingEnemies.Except(patrols).ToList()) enemy.OnDead(default);
        _world.Step(300);
        Assert.Equal((2, true, false), (patrols.Count, Battle.Arenas[0].IsCleared, Battle.IsFightInactive));
        // Each patrol has moved by at least 0.2 units, so it isn't asleep, but by no more than 5,
        // so it stays near its start.
        Assert.All(patrols.Zip(startPositions), pair => Assert.InRange(MathF.Abs(pair.First.Position2D.X - pair.Second), 0.2f, 5));
        KillVulnerableEnemies();
        _world.Step(2);
        Assert.True(Battle.HasWon);
    }

    /// <summary>
    /// Patrols die first here. Drops shared out over the expected number of kills must not be used
    /// up by them.
    /// </summary>
    [Fact]
    public void PatrolsLeaveDropsForOtherEnemies()
    {
        BattleParameters.Instance.PrepareCampaign(DifficultyLevel.Normal, mapId: 1, stageId: 1, battleId: 0, "Sands_6");
        StartStage("0,0,0,0,PrePose,false,1,1,false,0,true");
        EnterArena();
        foreach (var patrol in LivingEnemies.Where(enemy => enemy.ArenaIndex < 0).ToList()) patrol.OnDead(default);
        var dropsOfPatrols = CountDrops();
        KillVulnerableEnemies();
        // The patrols leave at least one drop, and the total afterwards is higher by at least one,
        // which the remaining enemy must have left.
        Assert.InRange(dropsOfPatrols, 1, CountDrops() - 1);

        // Counts the loot objects in the scene at this moment, with a new list for each call so
        // that earlier results don't add up.
        static int CountDrops()
        {
            var drops = new List<LootItem>();
            World.Scenes.FindAll(drops);
            return drops.Count;
        }
    }

    /// <summary>The shaft closes only once the hero is inside, and not through him.</summary>
    [Fact]
    public void ShaftClosesAboveHero()
    {
        BattleParameters.Instance.PrepareCampaign(DifficultyLevel.Normal, mapId: 1, stageId: 1, battleId: 0, "Sands_6");
        StartStage("0,0,0,0,Fire,false,1,1,false,0,true\n1,0,0,0,PrePose,false,1,1,false,0,true");
        var (shaft, topBarrier) = (Battle.Arenas[1], Battle.Arenas[1].Object.Get<ArenaBarriers>()!.Barriers[0]);
        var (floor, barrierY) = (shaft.Transform.Position, topBarrier.Transform.Position.Y);
        // One unit above the top barrier, the hero is over the shaft but not in it, so it must not
        // start yet. He then falls in by himself.
        Hero.SetPosition(floor with { Y = barrierY + 1 });
        _world.Step(3);
        Assert.False(shaft.IsStarted);
        _world.StepUntil(() => shaft.IsStarted);
        // Lifts the hero back to the height of the barrier while it closes. He must end up on the
        // floor, neither stuck in it nor on top of it.
        Hero.SetPosition(floor with { Y = barrierY });
        _world.Step(60);
        Assert.Equal(floor.Y, Hero.Position2D.Y, 0.1f);
        Assert.True(IsCovered());
        KillVulnerableEnemies();
        _world.Step(120);
        Assert.False(IsCovered());

        // Casts a ray of 6 units upwards from just above the floor. It hits something only while
        // the barrier closes the shaft.
        bool IsCovered() =>
            World.Collisions.Raycast(new Vector2(floor.X, floor.Y + 1), Vector2.UnitY, 6, out _, GameManager.LayerGroundMask, includeTriggers: false);
    }

    /// <summary>Auto-play has to go back for it, too.</summary>
    [Fact]
    public void SkippedShaftStillHasToBeCleared()
    {
        BattleParameters.Instance.PrepareCampaign(DifficultyLevel.Normal, mapId: 1, stageId: 1, battleId: 0, "Sands_6");
        StartStage("0,0,0,0,PrePose,false,1,1,false,0,true\n1,0,0,0,PrePose,false,1,1,false,0,true\n2,0,0,0,PrePose,false,1,1,false,0,true");
        var shaft = Battle.Arenas[1];
        EnterArena();
        KillVulnerableEnemies();
        _world.StepUntil(() => Battle.Arenas[0].IsCleared);
        // Places the hero beyond the shaft and above its barrier, as if he had jumped over it.
        // ShaftBarrierY has a value only for arenas that are shafts.
        Hero.SetPosition(new Vector3(shaft.Arena.Right + 2, shaft.Arena.ShaftBarrierY!.Value + 1, 0));
        Hero.AutoPlay.IsAutoAttack = true;
        // The wait is the check: the shaft can start only if auto-play turns round and enters it.
        _world.StepUntil(() => shaft.IsStarted);
    }

    /// <summary>A whirlwind throws a hero who jumps into it higher than any jump, and one more jump is possible at the top.</summary>
    [Fact]
    public void WhirlwindDoesNotCarryHeroOverBarrier()
    {
        StartStage("0,0,0,0,PrePose,false,1,1,false,0,true");
        EnterArena();
        _world.Step(30);
        var left = Battle.Arenas[0].Arena.Left;
        var ground = new Vector3(Battle.Map.GroundAt(left + 2.4f), 0);
        SmartPool.Instance.Spawn(World.Assets.Template("campaign/traps/whirl")!, ground, Quaternion.Identity);
        Hero.SetPosition(ground + new Vector3(0, 2.2f, 0));
        // Waits for the worst moment: more than 10 units above the ground and almost at the top,
        // where another jump gains the most height.
        _world.StepUntil(() => Hero.Position2D.Y > ground.Y + 10 && Hero.Movement.PredictSecondsToTop() < 0.05f);
        _world.Input.Hold(Key.A);
        _world.Press(Key.Space, 14);
        _world.StepUntil(() => Hero.State.IsGrounded);
        // The hero held the key towards the barrier all the way down, yet he must land inside the
        // left edge.
        Assert.InRange(Hero.Position2D.X, left, left + 3);
    }

    /// <summary>On this map, the boss's arena is close to the previous one.</summary>
    [Fact]
    public void BossIsOnlyAnnouncedAfterPreviousFight()
    {
        BattleParameters.Instance.PrepareCampaign(DifficultyLevel.Normal, mapId: 1, stageId: 1, battleId: 0, "Frozen_Lair");
        StartStage("0,0,0,0,PrePose,false,1,1,false,0,true\n1,0,0,0,PrePose,false,1,1,false,0,true\n2,0,0,0,PrePose,false,1,1,false,0,true");
        var isAnnounced = false;
        // Has to listen before the hero moves, since a signal posted earlier would be missed.
        BattleSignals.BossArenaApproached.Listen(Battle, () => isAnnounced = true);
        EnterArena(1);
        // Walks towards the boss for 300 frames while the second arena's enemy is alive. Being
        // near the boss isn't enough for the announcement.
        _world.Press(Key.D, 300);
        Assert.Equal((false, false), (isAnnounced, Battle.AreEnteredArenasCleared));
        KillVulnerableEnemies();
        _world.Input.Hold(Key.D);
        _world.StepUntil(() => isAnnounced);
        // The announcement comes on the approach, before the boss's arena starts.
        Assert.False(Battle.Arenas[2].IsStarted);
    }

    /// <summary>After a boss fight, the player has time to collect the loot. A button ends this phase.</summary>
    [Fact]
    public void LootPhaseAfterBossCanBeSkipped()
    {
        StartStage("0,0,0,0,PrePose,false,1,1,false,0,true");
        EnterArena();
        // Turns the ordinary enemy into a boss before its death, as the loot phase follows only a
        // boss fight.
        LivingEnemies.Single().IsBoss = true;
        KillVulnerableEnemies();
        _world.StepUntil(() => Battle.IsCollectingLoot);
        _world.Step(60);
        var button = World.Scenes.Find<ControlUIPVE>()!.Object.Child("goOnButton")!.Get<Button>()!;
        Assert.False(button.IsPressable, "players who still attack would press it by accident");
        _world.Step(60);
        // 120 frames into the phase, the game still runs, so the pause below is caused by the
        // click.
        Assert.False(GameApp.IsPaused);
        button.Click();
        _world.Step(3);
        Assert.True(GameApp.IsPaused);
    }

    /// <summary>Neither results nor pauses and slow motion carry over.</summary>
    [Fact]
    public void SecondBattleStartsFresh()
    {
        StartStage("0,0,0,0,PrePose,false,1,3,false,0,true");
        EnterArena();
        KillVulnerableEnemies();
        _world.StepUntil(() => Battle.HasWon);
        // Victory slows time down to a fifth. Together with the pause and the silent music set
        // next, this is the state that the second battle must not inherit.
        Assert.Equal(0.2f, World.Time.Scale.Value);
        GameApp.PauseGame(Battle.Object);
        World.Sound.Music.FadeVolume(0, 0);
        // The text override is still in place, so the second battle reads the same table and again
        // has three enemies.
        World.Scenes.Load(nameof(SceneName.gameplayPVEMode));
        _world.Step(3);
        _world.StepUntil(() => ManagerModeBase.Instance is { IsFightInactive: false });
        Assert.Equal((1, false, false, 0), (World.Time.Scale.Value, World.Sound.IsSlowMotion, Battle.HasWon, Battle.Statistics.KillsByEnemyId.Count));
        Assert.Equal(3, LivingEnemies.Count());
        // The result fades the music out, but the same piece has to be audible again.
        _world.Step(90);
        Assert.Equal((1, "battle"), (World.Sound.Music.Volume, World.Sound.Music.Clip?.Name));
    }

    /// <summary>
    /// Spares enemies that are asleep in other arenas or still emerging. The list is needed because
    /// OnDead changes the state that the query filters by.
    /// </summary>
    private static void KillVulnerableEnemies()
    {
        foreach (var enemy in LivingEnemies.Where(enemy => enemy.CanLoseHealth).ToList()) enemy.OnDead(default);
    }

    /// <summary>
    /// Replaces only the spawn table of the stage that the tests use. For other files, null leaves
    /// the normal content in place. Call PrepareCampaign before this if another map is needed.
    /// </summary>
    private void StartStage(string waves)
    {
        World.Assets.TextOverride = file => file == "conf/campaign/stage_spawn/110101.csv" ? TableHeader + waves : null;
        World.Scenes.Load(nameof(SceneName.gameplayPVEMode));
        // The pattern also rejects a missing battle, so Hero is read only when there is one. Tests
        // may move the hero only after he is under control.
        _world.StepUntil(() => ManagerModeBase.Instance is { IsFightInactive: false } && Hero.State.IsControlled);
    }

    /// <summary>
    /// Puts the hero 5 units left of the arena's position, slightly above the ground, and waits for
    /// the start. The 10 extra frames count towards the delays of the waves.
    /// </summary>
    private void EnterArena(int arena = 0)
    {
        Hero.SetPosition(Battle.Arenas[arena].Transform.Position + new Vector3(-5, 0.1f, 0));
        _world.StepUntil(() => Battle.Arenas[arena].IsStarted);
        _world.Step(10);
    }
}
