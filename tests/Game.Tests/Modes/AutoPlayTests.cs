/*
 * Plays PvE battles frame by frame and checks what auto-play makes the hero do: where it moves,
 * when it attacks, and when it leaves control to the player. Each test first calls StartBattle,
 * which loads the scene and turns automatic attacks on; Battle and Hero read the running mode, so
 * they are of use only afterwards. Tests then build ground if they need it, move the hero, spawn
 * enemies and step the world. That order matters, because SpawnEnemy measures its offset from
 * where the hero stands at that moment.
 */
using System.Numerics;

namespace Eightfold.Tests;

/// <summary>Auto-play, in which heroes fight without the player's input.</summary>
public sealed class AutoPlayTests : IDisposable
{
    private readonly GameWorld _world = new();

    private static ManagerModeBase Battle => ManagerModeBase.Instance!;

    private static PlayerController Hero => Battle.PlayerTeam.CurrentHero;

    /// <summary>
    /// The switches sit on the GameManager singleton rather than on this test, so they are turned
    /// off here; left on, they could carry over into the next test.
    /// </summary>
    public void Dispose()
    {
        (GameManager.Instance.IsAutoAttackOn, GameManager.Instance.IsAutoSkillOn) = (false, false);
        _world.Dispose();
    }

    /// <summary>Skills are off: basic attacks have to reach the enemy.</summary>
    [Theory, MemberData(nameof(EveryHeroTests.Ids), MemberType = typeof(EveryHeroTests))]
    public void EveryHeroHitsFlyingEnemies(int id)
    {
        StartBattle(id);
        var enemy = SpawnEnemy("enemy/flyer", new Vector2(5, 3.2f));
        // The wait itself is the check. SpawnEnemy sets the maximum health to 10,000, so falling
        // below 0.98 takes more than 200 damage.
        _world.StepUntil(() => enemy.Stats.Health.Fraction < 0.98f);
    }

    /// <summary>Heroes with ranged attacks keep their distance.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(4)]
    [InlineData(7)]
    public void RangedHeroKeepsDistance(int id)
    {
        StartBattle(id);
        var enemy = SpawnEnemy("enemy/walker", new Vector2(1, 0));
        enemy.Statuses.Request("test", UnitStatus.CCImmune);
        var (closeFrames, hits, uselessAttacks) = (0, 0, 0);
        Hero.CombatEvents.Subscribe(CharacterEventType.OnDealDamageAll, (_, _) => hits++);
        for (var frame = 0; frame < 600; frame++)
        {
            // Taken before the step, so that only the frame in which an attack begins is judged,
            // not its whole duration.
            var wasAttacking = Hero.State.IsDashAttacking;
            _world.Step();
            // The comparison of positions binds tighter than ==. Facing left with the enemy at 402
            // and the hero at 400 gives true == true, so the enemy is behind; facing right gives
            // false.
            var isEnemyBehind = Hero.State.IsFacingLeft == Hero.AutoPlay.Enemy.Position2D.X > Hero.Position2D.X;
            if (Hero.State.IsDashAttacking && !wasAttacking && isEnemyBehind) uselessAttacks++;
            if (MathF.Abs(enemy.Position2D.X - Hero.Position2D.X) < 2) closeFrames++;
        }
        Assert.Equal(0, uselessAttacks);
        // The enemy starts 1 unit away and is free to move, so some close frames can't be avoided.
        // A quarter of the 600 is allowed.
        Assert.InRange(closeFrames, 0, 150);
        // Without a minimum of hits, a hero who only ran away would pass.
        Assert.InRange(hits, 10, int.MaxValue);
    }

    /// <summary>The way back from the enemy ends in the depth.</summary>
    [Fact]
    public void HeroDoesNotRetreatIntoHole()
    {
        StartBattle(id: 1);
        Template.FromText("<object name=\"floor\" position=\"400 0\" layer=\"Ground\"><BoxCollider size=\"10 1\" /></object>").Create();
        // The floor reaches from 395 to 405 with its top at 0.5. The enemy stands to the right, so
        // backing off leads to the left edge, only 2 units away. A fall shows up as a height below
        // 0.
        Hero.SetPosition(new Vector3(397, 0.6f, 0));
        SpawnEnemy("enemy/walker", new Vector2(1, 0)).SetPaused(true);
        for (var frame = 0; frame < 300; frame++)
        {
            _world.Step();
            Assert.InRange(Hero.Position2D.Y, 0, 10);
        }
    }

    /// <summary>
    /// Air attacks and some skills carry the hero to an enemy beyond the edge, other skills through an enemy in front of it.
    /// The last enemy stands on the other side of the hole.
    /// </summary>
    [Theory]
    [InlineData(0, "flyer", 4.2f, 2.4f)]
    [InlineData(6, "flyer", 4.2f, 2.4f)]
    [InlineData(5, "walker", 2.3f, 0)]
    [InlineData(1, "walker", 6.5f, 0)]
    [InlineData(7, "walker", 5, 0)]
    [InlineData(1, "walker", 6.5f, 0, true)]
    public void HeroDoesNotFollowEnemyIntoHole(int id, string enemyKind, float offsetX, float offsetY, bool isGroundBeyondHole = false)
    {
        StartBattle(id, level: 60);
        Hero.AutoPlay.IsAutoSkill = true;
        Template.FromText("<object name=\"floor\" position=\"400 0\" layer=\"Ground\"><BoxCollider size=\"20 1\" /></object>").Create();
        // The first floor ends at 410 and this one begins at 412, which leaves a hole 2 units
        // wide. From 407, an offset of 6.5 puts the enemy at 413.5, above the far ground.
        if (isGroundBeyondHole) Template.FromText("<object position=\"417 0\" layer=\"Ground\"><BoxCollider size=\"10 1\" /></object>").Create();
        Hero.SetPosition(new Vector3(407, 0.6f, 0));
        var enemy = SpawnEnemy($"enemy/{enemyKind}", new Vector2(offsetX, offsetY));
        enemy.SetPaused(true);
        // The hero may win from its own side, so the loop ends early when the enemy dies.
        for (var frame = 0; frame < 900 && !enemy.State.IsDead; frame++)
        {
            _world.Step();
            Assert.InRange(Hero.Position2D.Y, 0, 10);
        }
    }

    /// <summary>Lamia's guards protect her. Heroes who avoided her didn't get to the guard on her other side.</summary>
    [Fact]
    public void HeroDoesNotRetreatFromProtectedEnemy()
    {
        StartBattle(id: 1);
        var (protectedEnemy, guard) = (SpawnEnemy("enemy/walker", new Vector2(1, 0)), SpawnEnemy("enemy/walker", new Vector2(6, 0)));
        protectedEnemy.CanBeTargeted = false;
        protectedEnemy.SetPaused(true);
        guard.SetPaused(true);
        for (var frame = 0; frame < 300; frame++)
        {
            _world.Step();
            // Any movement fails, whether away from the protected enemy at 1 unit or towards the
            // guard at 6 units.
            Assert.Equal(0, Hero.AutoPlay.MoveInput);
        }
        // Standing still isn't enough: the guard has to have lost health, which shows that the
        // hero fought from its place.
        Assert.InRange(guard.Stats.Health.Fraction, 0, 0.99f);
    }

    /// <summary>An opposing hero can't be attacked while appearing or dashing.</summary>
    [Fact]
    public void HeroWaitsUntilOpponentCanBeAttacked()
    {
        StartBattle(id: 0);
        _world.Step(5);
        // With no enemy around, the hero runs to the right. This makes sure that the 0 below is
        // caused by the opponent.
        Assert.Equal(1, Hero.AutoPlay.MoveInput);
        Battle.CurrentOpponent = HeroBattle.SpawnHero(Hero.Transform.Position);
        _world.Step(5);
        Assert.Equal(0, Hero.AutoPlay.MoveInput);
    }

    /// <summary>
    /// The hero falls from 8 units up and only 0.1 to the side of the enemy, so the slightest drift
    /// changes which side the enemy is on. Turning each time would make the hero flicker.
    /// </summary>
    [Fact]
    public void HeroDropsOntoEnemyWithoutTurning()
    {
        StartBattle(id: 0);
        Hero.AutoPlay.ReactionSeconds = 0;
        // Spawned before the hero is lifted, so the enemy stays at the hero's old place on the
        // ground.
        SpawnEnemy("enemy/walker", Vector2.Zero).SetPaused(true);
        Hero.SetPosition(Hero.Transform.Position + new Vector3(0.1f, 8, 0));
        // The hero may still count as grounded right after being moved, which would end the second
        // wait before the fall.
        _world.StepUntil(() => !Hero.State.IsGrounded);
        var (turns, wasFacingLeft) = (0, Hero.State.IsFacingLeft);
        _world.StepUntil(() =>
        {
            if (Hero.State.IsFacingLeft != wasFacingLeft) turns++;
            wasFacingLeft = Hero.State.IsFacingLeft;
            return Hero.State.IsGrounded;
        });
        // Air attacks can carry the hero past the enemy.
        Assert.InRange(turns, 0, 4);
    }

    /// <summary>The hero can't hit the enemy, and a wall on each side limits the search for a better position.</summary>
    [Fact]
    public void HeroTurnsOnlyOnceAtWall()
    {
        StartBattle(id: 1);
        Template.FromText("""
            <object name="room" position="400 60" layer="Ground">
              <BoxCollider size="20 1" />
              <object name="left" position="-3 10" layer="Ground"><BoxCollider size="1 20" /></object>
              <object name="right" position="3 10" layer="Ground"><BoxCollider size="1 20" /></object>
            </object>
            """).Create();
        // The walls are 1 unit thick and centred at 397 and 403, so the hero has 5 units to move
        // in, from 397.5 to 402.5. The enemy is placed 15 units above.
        Hero.SetPosition(new Vector3(400, 60.6f, 0));
        SpawnEnemy("enemy/walker", new Vector2(0, 15)).SetPaused(true);
        var (turns, maxTurns, wasFacingLeft) = (0, 0, Hero.State.IsFacingLeft);
        for (var frame = 0; frame < 1200; frame++)
        {
            // Turns are counted in windows of 60 frames, and maxTurns keeps the highest count of
            // any window. Occasional turns spread over the 1200 frames therefore don't add up.
            if (frame % 60 == 0) turns = 0;
            _world.Step();
            if (Hero.State.IsFacingLeft != wasFacingLeft) maxTurns = Math.Max(maxTurns, ++turns);
            wasFacingLeft = Hero.State.IsFacingLeft;
        }
        // At least one turn is required, so a hero who never looks for a better position fails
        // too.
        Assert.InRange(maxTurns, 1, 4);
    }

    /// <summary>Hazards and flying bullets may kill several enemies one after the other.</summary>
    [Fact]
    public void HeroWaitsOnlyOnceWhileTargetsDie()
    {
        StartBattle(id: 0);
        for (var i = 0; i < 3; i++) SpawnEnemy("enemy/walker", new Vector2(1.5f + i / 5f, 0)).SetPaused(true);
        _world.StepUntil(() => Hero.State.IsAttacking);
        for (var i = 0; i < 2; i++)
        {
            // The target is read again in each round, so the second round kills whichever enemy
            // the hero has chosen by then. A fresh wait after each death would leave the hero idle
            // at the end.
            Hero.AutoPlay.Enemy.OnDead(Vector3.Zero);
            _world.Step(25);
        }
        Assert.True(Hero.State.IsAttacking);
    }

    /// <summary>Some skills hovered above the ground for their whole duration if the hero left the platform below.</summary>
    [Fact]
    public void HeroStaysOnPlatformDuringSkill()
    {
        StartBattle(id: 2);
        Template.FromText("<object name=\"ledge\" position=\"400 8\" layer=\"Platform\"><BoxCollider size=\"20 1\" /></object>").Create();
        // Attacks stay off until the skill has started, so that auto-play doesn't begin a fight of
        // its own first.
        Hero.AutoPlay.IsAutoAttack = false;
        Hero.SetPosition(new Vector3(400, 8.6f, 0));
        _world.StepUntil(() => Hero.Movement.IsOnPlatform);
        Hero.PlayerActionController.UseSkill(SkillSlot.Skill1);
        // The platform's top is at 8.5 and the enemy is about 6 units below the hero, which gives
        // auto-play a reason to leave the platform once attacks are back on.
        SpawnEnemy("enemy/walker", new Vector2(1, -6)).SetPaused(true);
        Hero.AutoPlay.IsAutoAttack = true;
        _world.StepUntil(() => !Hero.State.IsGrounded);
        Assert.False(Hero.State.IsUsingSkill);
    }

    [Theory, MemberData(nameof(EveryHeroTests.Ids), MemberType = typeof(EveryHeroTests))]
    public void EveryHeroUsesAllSkills(int id)
    {
        StartBattle(id, level: 60);
        GameManager.Instance.IsAutoSkillOn = true;
        // Changing the switch in GameManager isn't enough here: StartBattle has already applied
        // the settings, so they are applied once more.
        Hero.AutoPlay.ApplySettings();
        for (var i = 0; i < 3; i++) SpawnEnemy("enemy/walker", new Vector2(3 + i, 0));
        var usedSkills = new SortedSet<int>();
        for (var frame = 0; frame < 3600 && usedSkills.Count < 4; frame++)
        {
            _world.Step();
            if (Hero.State.IsUsingSkill) usedSkills.Add(Hero.CurrentSkillIndex);
        }
        // The set is sorted, so the order in which the hero used the skills doesn't matter, only
        // that all four indices turned up within 3600 frames.
        Assert.Equal([0, 1, 2, 3], usedSkills);
    }

    /// <summary>The projectiles of ranged heroes fly as far in skills as in attacks.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(4)]
    [InlineData(7)]
    public void RangedHeroUsesSkillsAtAttackRange(int id)
    {
        StartBattle(id, level: 60);
        Hero.AutoPlay.IsAutoSkill = true;
        var enemy = SpawnEnemy("enemy/walker", new Vector2(Hero.MaxAttackRange - 0.5f, 0));
        enemy.SetPaused(true);
        // Ends at whichever comes first, so the assertion below fails if the hero opens with a
        // basic attack at this distance.
        _world.StepUntil(() => Hero.State.IsUsingSkill || Hero.State.IsAttacking);
        Assert.True(Hero.State.IsUsingSkill);
        _world.StepUntil(() => enemy.Stats.Health.Fraction < 1);
    }

    /// <summary>Auto-play pauses while the player uses any control, and continues afterwards.</summary>
    [Theory]
    [InlineData(Key.A)]
    [InlineData(Key.S)]
    [InlineData(Key.Z)]
    [InlineData(Key.X)]
    [InlineData(Key.Space)]
    [InlineData(Key.D1)]
    public void PlayerTakesOverControl(Key key)
    {
        StartBattle(id: 0);
        SpawnEnemy("enemy/walker", new Vector2(15, 0)).SetPaused(true);
        // The enemy is 15 units away so that the hero has to run. Only a hero already moving can
        // show that the key stops it.
        _world.StepUntil(() => Hero.AutoPlay.MoveInput > 0);
        _world.Input.Hold(key);
        _world.Step(20);
        Assert.Equal(0, Hero.AutoPlay.MoveInput);
        _world.Input.Release(key);
        _world.StepUntil(() => Hero.AutoPlay.MoveInput > 0);
    }

    /// <summary>Players who fight themselves can leave the skills to auto-play.</summary>
    [Theory]
    [InlineData(true, false)]
    [InlineData(false, true)]
    public void SkillsOnlyStartDuringInputIfAutoAttackIsOff(bool isAutoAttack, bool areSkillsExpected)
    {
        StartBattle(id: 0, level: 60);
        (Hero.AutoPlay.IsAutoAttack, Hero.AutoPlay.IsAutoSkill) = (isAutoAttack, true);
        _world.Input.Hold(Key.D);
        // The key has to be registered before there is an enemy, or a skill could start ahead of
        // the input.
        _world.Step();
        SpawnEnemy("enemy/walker", new Vector2(6, 0)).SetPaused(true);
        var areSkillsUsed = false;
        for (var frame = 0; frame < 90; frame++)
        {
            _world.Step();
            // Collected over all frames, because a skill may be over before the last one.
            areSkillsUsed |= Hero.State.IsUsingSkill;
        }
        Assert.Equal(areSkillsExpected, areSkillsUsed);
    }

    [Fact]
    public void PlayerCanRunAwayFromEnemy()
    {
        StartBattle(id: 0);
        var enemy = SpawnEnemy("enemy/walker", new Vector2(1.5f, 0));
        enemy.SetPaused(true);
        // Waits for the first hit, so that the player takes over in the middle of a fight rather
        // than before it.
        _world.StepUntil(() => enemy.Stats.Health.Fraction < 1);
        var startX = Hero.Position2D.X;
        _world.Press(Key.A, 60);
        Assert.InRange(startX - Hero.Position2D.X, 3, 10);
    }

    /// <summary>The action lasts longer than presses are buffered otherwise.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void HeroJumpsAfterAutomaticAttackOrSkill(bool usesSkills)
    {
        StartBattle(id: 0, level: 60);
        Hero.AutoPlay.IsAutoSkill = usesSkills;
        SpawnEnemy("enemy/walker", new Vector2(1.5f, 0)).SetPaused(true);
        _world.StepUntil(() => usesSkills ? Hero.State.IsUsingSkill : Hero.State.IsAttacking);
        // Held for just 2 frames and released long before the action ends, so the jump can only
        // come from the remembered press.
        _world.Press(Key.Space, 2);
        _world.StepUntil(() => Hero.CanStartAction);
        _world.Step(2);
        Assert.True(Hero.PlayerState.HasJumped);
    }

    /// <summary>The skill can't be used in the air.</summary>
    [Fact]
    public void HeroUsesSkillAfterAutomaticJump()
    {
        StartBattle(id: 0, level: 60);
        // An enemy 4 units up makes auto-play jump, and the skill key is then pressed in mid-air.
        SpawnEnemy("enemy/walker", new Vector2(1, 4)).SetPaused(true);
        _world.StepUntil(() => Hero.PlayerState.HasJumped);
        _world.Press(Key.D1, 2);
        _world.StepUntil(() => Hero.State.IsGrounded);
        _world.Step(2);
        Assert.True(Hero.State.IsUsingSkill);
    }

    [Fact]
    public void HeroStandsStillDuringCutscene()
    {
        StartBattle(id: 0);
        Hero.Statuses.Request(this, UnitStatus.InputBlocked);
        // The enemy stands on the left while the hero faces right, so even a mere turn towards it
        // would give auto-play away.
        SpawnEnemy("enemy/walker", new Vector2(-1.5f, 0)).SetPaused(true);
        _world.Step(90);
        Assert.False(Hero.State.IsFacingLeft);
    }

    /// <summary>Running for several seconds doesn't count as time without a hit, and a trigger on the way isn't a wall.</summary>
    [Fact]
    public void HeroRunsStraightToDistantEnemy()
    {
        StartBattle(id: 0);
        Template.FromText("""
            <object name="floor" position="0 60" layer="Ground">
              <BoxCollider size="200 1" />
              <object name="lift" position="10 1.5"><BoxCollider size="1 2" isTrigger="true" /></object>
            </object>
            """).Create();
        Hero.SetPosition(new Vector3(0, 60.6f, 0));
        var enemy = SpawnEnemy("enemy/walker", new Vector2(80, 0));
        _world.StepUntil(() =>
        {
            // Checked within the wait, so after every step of the run and not just at its end.
            Assert.False(Hero.AutoPlay.MoveInput < 0 || Hero.AutoPlay.IsJumpRequested, $"the hero turned or jumped at {Hero.Position2D}");
            return enemy.Position2D.X - Hero.Position2D.X < 8;
        });
    }

    /// <summary>Hints are hidden for actions that auto-play takes over. Attacks and skills have separate switches.</summary>
    [Fact]
    public void HintsAreHiddenForAutomaticActions()
    {
        DataAccountPlayer.PlayerCampaign = new PlayerCampaign();
        BattleParameters.Instance.PrepareCampaign(DifficultyLevel.Normal, mapId: 1, stageId: 1, battleId: 0);
        StartBattle(id: 0);
        Hero.SetPosition(Battle.Arenas[0].Transform.Position + new Vector3(-5, 0.1f, 0));
        // The hints are read only once the hero, placed 5 units left of the first arena, has
        // entered it and has enemies to clear.
        _world.StepUntil(() => !Battle.AreEnteredArenasCleared);
        var controls = World.Scenes.Find<ControlUIModeBase>()!;
        var hint = World.Scenes.Find<LessonPanel>()!.Object.Child("words")!;
        var hintKeys = new List<string?>();
        foreach (var (attack, skill) in (ReadOnlySpan<(bool, bool)>)[(false, false), (true, false), (true, true), (false, true)])
        {
            controls.SetAutoAttack(attack);
            controls.SetAutoSkill(skill);
            _world.Step(90);
            // A hidden hint is recorded as null. With attacks automatic and skills not, the list
            // gets "board_skill"; with both automatic, null.
            hintKeys.Add(hint.ActiveSelf ? hint.Child("label")!.Get<Text>()!.Key : null);
        }
        Assert.Equal(["board_attack", "board_skill", null, "board_attack"], hintKeys);
    }

    /// <summary>
    /// Starts a PvE battle with a single hero and returns once it can be controlled. The level
    /// decides which skills are learned, which is why tests about skills ask for 60. Automatic
    /// attacks are on afterwards, while automatic skills are left to the test.
    /// </summary>
    private void StartBattle(int id, int level = 1)
    {
        // Seeding with the hero's id gives each hero the same random numbers in every run.
        RandNumber.ResetRandom(id);
        var hero = new PlayerHero(id) { Level = level };
        hero.LearnUnlockedSkills(SkillConfig.Instance);
        DataAccountPlayer.PlayerHeroes = new PlayerHeroes { Heroes = [hero], Formations = { [TypeMode.PVEMode] = [id] } };
        World.Scenes.Load(nameof(SceneName.gameplayPVEMode));
        // The pattern is false while there is no manager, and && then skips Hero, which would fail
        // without one.
        _world.StepUntil(() => ManagerModeBase.Instance is { IsFightInactive: false } && Hero.State.IsControlled);
        GameManager.Instance.IsAutoAttackOn = true;
        Hero.AutoPlay.ApplySettings();
    }

    /// <summary>Spawns an enemy with a lot of health.</summary>
    private static EnemyController SpawnEnemy(string templatePath, Vector2 offset)
    {
        // The offset counts from the hero's current position, so move the hero first unless the
        // enemy should stay behind.
        var enemy = World.Assets.Template(templatePath)!.Create(Hero.Transform.Position + new Vector3(offset, 0), Quaternion.Identity).Get<EnemyController>()!;
        enemy.OnSpawn();
        enemy.SetAppearing(false);
        enemy.Stats.ReplaceMaxHealth(1e4f);
        // Posted last, so that listeners receive an enemy that has finished appearing and has its
        // final health.
        BattleSignals.EnemySpawned.Post(enemy);
        return enemy;
    }
}
