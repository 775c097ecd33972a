/*
 * Places enemies on small text maps, lets the world run, and checks what their AI has done: where
 * they went, which way they face, which animation plays and when they attack. StartBattle must
 * come before any use of _hero or _enemy, because it fills both fields; SpawnEnemy then adds
 * further enemies on the ground. Most tests observe whole frames through the world's steps, while
 * a few set a state and ask a single condition directly. The table test needs no battle, only the
 * world's list of logged problems.
 */
using System.Numerics;

namespace Eightfold.Tests;

/// <summary>Enemy AI: patrols, pursuit, keeping distance and taking turns.</summary>
public sealed class EnemyAITests : IDisposable
{
    /// <summary>
    /// Maps and hero positions are given in cells, but enemy positions in world units, so columns
    /// are multiplied by this before they are compared.
    /// </summary>
    private const float CellSize = HeroBattle.CellSize;

    private readonly GameWorld _world = new();
    private PlayerController _hero = null!;
    private EnemyController _enemy = null!;

    /// <summary>
    /// Positive if the hero is to the right of the enemy, negative if he is to the left.
    /// </summary>
    private float DistanceToHero => _hero.Position2D.X - _enemy.Position2D.X;

    public void Dispose() => _world.Dispose();

    /// <summary>The enemy rests at both ends of its patrol, and turns before the wall on its right.</summary>
    [Fact]
    public void EnemyPatrolsUntilItSeesHero()
    {
        // The wall stands in column 21, between the enemy's start at the left edge of column 20
        // and the hero in column 33. The enemy therefore patrols without seeing him.
        StartBattle("""
            .....................#.............
            .....................#.............
            .....................#.............
            .....................#.............
            ###################################
            """, enemy: 20 * CellSize, hero: 33);
        var startX = _enemy.Position2D.X;
        var (minX, maxX, blockedFrames) = (startX, startX, 0);
        for (var frame = 0; frame < 1200; frame++)
        {
            _world.Step();
            (minX, maxX) = (Math.Min(minX, _enemy.Position2D.X), Math.Max(maxX, _enemy.Position2D.X));
            // A blocked frame is one in which the enemy wants to walk but hasn't moved, as if it
            // were pushing against the wall. A few are tolerated.
            if (_enemy.Movement.WalkVelocity.X != 0 && _enemy.Movement.LastMovement == Vector2.Zero) blockedFrames++;
        }
        Assert.InRange(minX, startX - 3, startX - 2);
        // The wall's left side is at 21 cells, so the enemy's center must stay at least half a
        // unit away from it.
        Assert.InRange(maxX, startX, 21 * CellSize - 0.5f);
        Assert.InRange(blockedFrames, 0, 20);
        // A wall blocks the enemy's view.
        Assert.False(_enemy.IsTargetInSight(EnemyAICondition.ConditionSubject.Enemy));
        // Now the hero stands on the enemy's side of the wall, 9 units to the left of where the
        // patrol began.
        _hero.SetPosition(new Vector3(startX - 9, _hero.Position2D.Y, 0));
        _world.Step(300);
        Assert.True(_enemy.IsTargetInAttackRange(EnemyAICondition.ConditionSubject.Enemy), $"{DistanceToHero} away");
    }

    /// <summary>
    /// Waves define the direction that new enemies face, usually towards the hero. It doesn't matter that the hero stood
    /// in the way when the reused enemy died.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void PatrolStartsInFacingDirection(bool facesLeft)
    {
        StartBattle(new string('#', 60), enemy: 70, hero: 55);
        _world.Step(10);
        _enemy.SetPosition(_enemy.Transform.Position with { X = 10 });
        // A second OnSpawn on the same object imitates an enemy that is reused. The direction is
        // set after it, as a wave would do, and must decide the first steps of the patrol.
        _enemy.OnSpawn();
        _enemy.SetAppearing(false);
        _enemy.SetFacingLeft(facesLeft);
        _world.Step(10);
        Assert.Equal(facesLeft, _enemy.Movement.WalkVelocity.X < 0);
    }

    [Fact]
    public void EnemyPursuesHeroForAWhile()
    {
        StartBattle(new string('#', 60), enemy: 8, hero: 10);
        _world.Step(10);
        _hero.SetPosition(new Vector3(60, _hero.Position2D.Y, 0));
        _world.Step(120);
        // Both values are taken during the pursuit, before the enemy gives up. Having passed 10,
        // it has moved more than 2 units from its start at 8.
        var (pursuitX, isHeroInSight) = (_enemy.Position2D.X, _enemy.IsTargetInSight(EnemyAICondition.ConditionSubject.Enemy, 6));
        Assert.True(isHeroInSight && pursuitX > 10, $"it stayed at {pursuitX}");
        _world.Step(900);
        // After giving up, the enemy has to be within 4 units of its start again.
        Assert.InRange(_enemy.Position2D.X, 4, 12);
    }

    /// <summary>An enemy that holds a position doesn't leave it, even if the hero is in sight.</summary>
    [Fact]
    public void EnemyHoldsItsPosition()
    {
        StartBattle(new string('#', 40), enemy: 20, hero: 8);
        _enemy.HoldPosition(3);
        _world.Step(400);
        // It may move 3 units away from 20, so it comes towards the hero and stops at about 17.
        Assert.InRange(_enemy.Position2D.X, 16.5f, 17.2f);
        Assert.Equal("idle", _enemy.SkeletonAnimation.CurrentAnimation(UnitAnimator.MainTrack));
        // The animation continues, instead of beginning anew in each frame.
        Assert.InRange(_enemy.SkeletonAnimation.CurrentEntry(UnitAnimator.MainTrack)!.Time, 0.5f, 10);
    }

    /// <summary>A Witch on a ledge can't move away from the hero any further, and must not turn her back.</summary>
    [Fact]
    public void RetreatingEnemyFacesHeroAtEndOfGuardedArea()
    {
        StartBattle(new string('#', 40), enemy: 16.7f, hero: 11, "witch");
        _enemy.HoldPosition(1);
        // Without skills, she can only move, and no attack animation can hide the one that is
        // checked.
        foreach (var skill in _enemy.Skills) skill.IsDisabled = true;
        // She started at 16.7 and may move 1 unit away, so this waits until she has reached the
        // limit at 17.7.
        _world.StepUntil(() => _enemy.Position2D.X > 17.69f);
        _world.Step(10);
        // The hero is on her left. Facing him while idle shows that she has neither turned away
        // nor kept walking on the spot.
        Assert.Equal((true, "idle"), (_enemy.State.IsFacingLeft, _enemy.SkeletonAnimation.CurrentAnimation(UnitAnimator.MainTrack)));
    }

    /// <summary>The Bell Ringer stays near the position where it appeared, although the arena is larger.</summary>
    [Fact]
    public void PatrolTurnsAroundAtEndOfGuardedArea()
    {
        StartBattle(new string('#', 90), enemy: 24, hero: 80, "bellringer");
        // The patrol area is wider than the guarded one on both sides. From the start at 24, the
        // enemy must turn near 32 and then near 16, which is 8 units each way.
        _enemy.SetPatrolArea(8, 60);
        _world.StepUntil(() => _enemy.Position2D.X > 31.9f);
        _world.StepUntil(() => _enemy.Position2D.X < 16.1f);
    }

    [Fact]
    public void EnemySpawnedInsideHillStandsOnTop()
    {
        // The hill covers columns 6 to 9 and is one cell high. SpawnEnemy uses the height of the
        // lower ground, so the enemy begins inside it, and has to end on a surface two cells up.
        StartBattle("""
            ..............
            ......####....
            ##############
            """, enemy: 8 * CellSize, hero: 1);
        _world.Step(30);
        Assert.Equal(2 * CellSize + UnitMovement.SkinWidth, _enemy.Position2D.Y, 0.01f);
    }

    [Fact]
    public void EnemyStopsWhenHeroDies()
    {
        StartBattle(new string('#', 30), enemy: 20, hero: 7);
        _world.Step(30);
        // This makes sure that the enemy was pursuing the hero, or its standing still afterwards
        // would prove nothing.
        Assert.Equal("run", _enemy.SkeletonAnimation.CurrentAnimation(UnitAnimator.MainTrack));
        _hero.OnDead(Vector3.UnitX);
        _world.Step(5);
        Assert.Equal(("idle", Vector2.Zero), (_enemy.SkeletonAnimation.CurrentAnimation(UnitAnimator.MainTrack), _enemy.Movement.LastMovement));
    }

    /// <summary>The enemy can't reach a hero on the platform above it, and must not keep turning round.</summary>
    [Fact]
    public void EnemyDirectlyBelowHeroStandsStill()
    {
        StartBattle("""
            ...=====...
            ...........
            ...........
            ...........
            ###########
            """, enemy: 6, hero: 5);
        // The platform is the fifth row from below, so its top is at 5 cells. The hero is placed
        // just above it, only 0.1 to the right of the enemy, where a small movement could change
        // the side on which he is.
        _hero.SetPosition(new Vector3(6.1f, 5 * CellSize + 0.1f, 0));
        var turnCount = 0;
        for (var frame = 0; frame < 200; frame++)
        {
            var facesLeft = _enemy.State.IsFacingLeft;
            _world.Step();
            if (_enemy.State.IsFacingLeft != facesLeft) turnCount++;
        }
        // One turn towards the hero is allowed.
        Assert.InRange(turnCount, 0, 1);
        Assert.False(_enemy.State.IsAttacking);
    }

    /// <summary>The Hell Dog retreats before it shoots. In a corner, it runs past the hero.</summary>
    [Theory]
    [InlineData(8, true)]
    [InlineData(16, false)]
    public void HellDogKeepsItsDistance(int hero, bool staysOnItsSide)
    {
        StartBattle("""
            #..................#
            #..................#
            #..................#
            ####################
            """, enemy: (hero + 0.5f) * CellSize + 1.8f, hero, "helldog");
        // It starts 1.8 units to the right of the hero. In column 8 there is room to retreat
        // further right, but in column 16 the wall in column 19 is too close.
        _world.StepUntil(() => _enemy.CurrentSkill is not null);
        // A negative distance means that the dog is still to the right of the hero.
        Assert.Equal(staysOnItsSide, DistanceToHero < 0);
        Assert.InRange(MathF.Abs(DistanceToHero), 3.5f, 5);
    }

    /// <summary>Enemies must not shoot from where the player can't see them.</summary>
    [Fact]
    public void FlyerDescendsThroughPlatformToHero()
    {
        StartBattle("""
            ....................
            ....=============...
            ....................
            ....................
            ....................
            ####################
            """, enemy: 2, hero: 9);
        // The platform's top is at 5 cells, so the flyer starts above it, over the hero, who
        // stands on the ground.
        var flyer = HeroBattle.SpawnEnemy(_hero, "flyer", new Vector3(13, 6 * CellSize, 0));
        _world.Step(240);
        Assert.InRange(flyer.Position2D.Y - _hero.Position2D.Y, 1, 3);
    }

    /// <summary>If the Banshee passed through the bridge, she would fall off the map.</summary>
    [Fact]
    public void BansheeLandsOnBridge()
    {
        StartBattle("#####==========#####", enemy: 2, hero: 10);
        var banshee = HeroBattle.SpawnEnemy(_hero, "banshee", new Vector3(11 * CellSize, 4 * CellSize, 0));
        banshee.Cast(banshee.GetSkill(0)!);
        _world.StepUntil(() => banshee.CurrentSkill is null);
        // The bridge's surface is at one cell. A lower position would mean that she has passed
        // through it.
        Assert.InRange(banshee.Position2D.Y, CellSize, 2 * CellSize);
    }

    /// <summary>If the hero is too close for a shot, the enemy steps back first.</summary>
    [Theory]
    [InlineData("bishop")]
    [InlineData("helldog")]
    public void RangedEnemyAttacksHeroAtCloseRange(string kind)
    {
        StartBattle(new string('#', 60), enemy: 70, hero: 20);
        var shooter = SpawnEnemy(_hero.Position2D.X + 1.2f, kind);
        // There is no assertion, since the test is about whether this wait ends with an attack.
        _world.StepUntil(() => shooter.CurrentSkill is not null);
    }

    [Fact]
    public void SleepingEnemyDoesNotBlockOthers()
    {
        StartBattle(new string('#', 40), enemy: 14, hero: 4);
        _hero.Statuses.Request("test", UnitStatus.CCImmune);
        // The sleeper lies between the hero and the other enemy, which has to get past it.
        var sleeper = SpawnEnemy(8.5f);
        sleeper.FallAsleep();
        var hits = 0;
        // A hit is noticed in the frame after it, by the lost health, which is then restored so
        // that the hero survives and the next hit can be seen.
        for (var frame = 0; frame < 900; frame++)
        {
            if (_hero.Stats.Health.Fraction < 1) hits++;
            _hero.ReviveWithFullHealth();
            _world.Step();
        }
        // At least 3 hits show that the enemy behind got through, and at most 30 that it doesn't
        // strike too often.
        Assert.InRange(hits, 3, 30);
    }

    /// <summary>Waiting enemies queue at a distance, without constantly switching between walking and standing.</summary>
    [Fact]
    public void WaitingEnemiesStandStill()
    {
        StartBattle(new string('#', 40), enemy: 12, hero: 3);
        _hero.Statuses.Request("test", UnitStatus.HitImmune);
        EnemyController[] enemies = [_enemy, SpawnEnemy(13.4f), SpawnEnemy(14.8f), SpawnEnemy(16.2f)];
        var animationChanges = 0;
        // Counts each start of walking or standing by any of the four enemies, but no other
        // animations. The upper limit of 60 below allows 15 for each enemy on average.
        foreach (var enemy in enemies) enemy.SkeletonAnimation.Started.Add(entry => animationChanges += entry.Name is "walk" or "idle" ? 1 : 0);
        var (overlapFrames, maxOverlapFrames) = (0, 0);
        for (var frame = 0; frame < 900; frame++)
        {
            _world.Step();
            float[] positions = [.. enemies.Select(enemy => enemy.Position2D.X).Order()];
            // In sorted order, the closest two enemies are always neighbours, so comparing
            // neighbours is enough. Positions 5, 5.3 and 7 have gaps of 0.3 and 1.7, and the
            // smaller one continues the count. It returns to 0 as soon as all gaps exceed 0.5.
            overlapFrames = positions.Zip(positions.Skip(1), (left, right) => right - left).Min() > 0.5f ? 0 : overlapFrames + 1;
            maxOverlapFrames = Math.Max(maxOverlapFrames, overlapFrames);
        }
        Assert.InRange(animationChanges, 4, 60);
        // The next attacker may pass the others, but no two enemies may stay in the same position.
        Assert.InRange(maxOverlapFrames, 0, 240);
    }

    /// <summary>The attacks start at sufficiently different times for the player to tell them apart.</summary>
    [Fact]
    public void AtMostTwoEnemiesAttackAtOnce()
    {
        StartBattle(new string('#', 60), enemy: 24, hero: 14);
        _hero.Statuses.Request("test", UnitStatus.CCImmune);
        EnemyController[] crowd = [_enemy, SpawnEnemy(26), SpawnEnemy(28), SpawnEnemy(12), SpawnEnemy(10), SpawnEnemy(8)];
        // With -99 as the last frame, the first attack has an interval of at least 99, and can't
        // lower the minimum.
        var (maxAttackers, attackers, lastAttackFrame, minInterval) = (0, new HashSet<EnemyController>(), -99, 99);
        for (var frame = 0; frame < 1500; frame++)
        {
            _hero.ReviveWithFullHealth();
            var previousCount = crowd.Count(enemy => enemy.CurrentSkill is not null);
            _world.Step();
            var attacking = crowd.Where(enemy => enemy.CurrentSkill is not null).ToList();
            maxAttackers = Math.Max(maxAttackers, attacking.Count);
            attackers.UnionWith(attacking);
            // Only a net rise in the number of attackers marks a new attack, so one that begins in
            // the same frame as another ends is not timed.
            if (attacking.Count <= previousCount) continue;
            (minInterval, lastAttackFrame) = (Math.Min(minInterval, frame - lastAttackFrame), frame);
        }
        // Exactly 2, so the test also fails if the enemies only ever attack alone.
        Assert.Equal(2, maxAttackers);
        Assert.InRange(minInterval, 28, 99);
        Assert.True(attackers.Count > 3,
            $"only {attackers.Count} of them have struck: "
                + $"{string.Join(", ", crowd.Select(enemy => $"{enemy.AIStateName} at {enemy.Position2D.X - _hero.Position2D.X:0.0}"))}");
    }

    /// <summary>AI tables with loops or unknown names are rejected.</summary>
    [Theory]
    [InlineData("one,,IsGround,two,\ntwo,,IsGround,,one", "test(2): \"one\" is part of a cycle of states")]
    [InlineData("one,,IsGround,two,", "test(2): there is no state \"two\"")]
    [InlineData("one,,IsClever,,", "test(2): unknown condition or action \"IsClever\"")]
    [InlineData("one,Jump,,,", "test(2): unknown condition or action \"Jump\"")]
    [InlineData("one,,,,\none,,,,", "test(3): duplicate state \"one\"")]
    public void InvalidAITableIsReportedWithLineNumber(string table, string expected)
    {
        var columns = new Columns("test", 1, ["state", "does", "asks", "yes", "no"]);
        // Line numbers start at 2 because the column names take the first line. A second "one" is
        // therefore reported at test(3). The problem goes to the world's log, and no exception is
        // expected.
        EnemyAI.Of([.. table.Split('\n').Select((line, i) => new SheetRow(columns, [.. line.Split(',')], i + 2))]);
        Assert.Contains(_world.LoggedProblems, complaint => complaint.Contains(expected));
    }

    [Theory]
    [InlineData(0.3f, 0.5f, true)]
    [InlineData(0.3f, 0.2f, false)]
    [InlineData(-0.3f, 0.2f, true)]
    [InlineData(-0.3f, 0.5f, false)]
    public void HealthConditionComparesWithThreshold(float threshold, float healthFraction, bool expected)
    {
        // The enemy's health is set directly, and no frame passes before the check. A positive
        // threshold asks for health above it, a negative one for health below its absolute value:
        // 0.3 accepts 0.5, and -0.3 accepts 0.2.
        StartBattle("##########", enemy: 6, hero: 1);
        _enemy.Stats.Health.SetFraction(healthFraction);
        Assert.Equal(expected, _enemy.MatchesHealthLimit(threshold));
    }

    /// <summary>Enemies can't see a dashing hero. Vorazul must not turn to search for him.</summary>
    [Fact]
    public void VorazulNeitherMovesNorTurns()
    {
        StartBattle(new string('#', 40), enemy: 40, hero: 8);
        var boss = SpawnEnemy(20, "vorazul");
        boss.SetFacingLeft(true);
        _hero.PlayerState.IsDashing = true;
        // A single direct update, instead of a world step, keeps everything else from changing the
        // dash flag before the AI reads it.
        boss.UpdateCharacter();
        Assert.Equal((true, Vector2.Zero), (boss.State.IsFacingLeft, boss.Movement.WalkVelocity));
    }

    [Fact]
    public void ImmobileEnemyStaysNearItsPosition()
    {
        StartBattle(new string('#', 40), enemy: 30, hero: 4);
        var gate = SpawnEnemy(16, "bosstowerthanatosgate");
        _world.Step(300);
        // The gate's minions push it a little.
        Assert.InRange(gate.Position2D.X, 13, 19);
    }

    [Theory]
    [InlineData(false, true)]
    [InlineData(true, false)]
    public void OnlyFlyersIncludeHeightInDistance(bool isFlying, bool isNear)
    {
        StartBattle("##########", enemy: 6, hero: 1);
        _enemy.IsFlyingCharacter = isFlying;
        // The hero is 1 unit to the side and 5 above, which makes about 5.1 in a straight line.
        // Only the horizontal distance is within the limit of 2, so the walker counts him as near
        // and the flyer doesn't.
        _hero.SetPosition(new Vector3(_enemy.Position2D + new Vector2(1, 5), 0));
        Assert.Equal(isNear, _enemy.IsTargetWithin(EnemyAICondition.ConditionSubject.Enemy, 2));
    }

    /// <summary>
    /// The hero's position is a column, but the enemy's is in world units. The enemy spawns only
    /// once the hero is controlled, so it can't act during the start of the battle.
    /// </summary>
    private void StartBattle(string map, float enemy, int hero, string kind = "walker")
    {
        _hero = HeroBattle.Start(map, column: hero).Hero;
        _world.StepUntil(() => _hero.State.IsControlled);
        _enemy = SpawnEnemy(enemy, kind);
    }

    /// <summary>
    /// The height is that of the lowest row's surface, plus the small gap that units keep from the
    /// ground.
    /// </summary>
    private EnemyController SpawnEnemy(float x, string kind = "walker") =>
        HeroBattle.SpawnEnemy(_hero, kind, new Vector3(x, CellSize + UnitMovement.SkinWidth, 0));
}
