/*
 * Drives a hero through simulated key presses, touches and direct calls, and checks the actions
 * that follow: moving, attacking, jumping, dashing, using skills, dying and being removed. The
 * constructor starts a battle and records the name of each animation the hero starts; many tests
 * compare this list with the expected order. Most input is ignored until the spawn is over, so
 * tests normally call WaitForSpawn before pressing keys. Time advances only when the world is
 * stepped, at 60 frames per second, which makes cooldowns and pauses countable in frames.
 */
using System.Numerics;

namespace Eightfold.Tests;

/// <summary>Actions of a hero in response to the player's input.</summary>
public sealed class HeroActionTests : IDisposable
{
    /// <summary>
    /// Field initializers run before the constructor's body, so the world already exists when the
    /// battle is started in it. Each test case gets its own instance and thus its own world.
    /// </summary>
    private readonly GameWorld _world = new();
    private readonly PlayerController _hero;
    /// <summary>
    /// Names in the order in which the animations started, including those of the spawn. Tests that
    /// compare the whole list clear it first.
    /// </summary>
    private readonly List<string> _playedAnimations = [];

    public HeroActionTests()
    {
        _hero = HeroBattle.Start("####################").Hero;
        // The listener belongs to the hero loaded at this time. Tests that load another hero and
        // still need the names add it again.
        _hero.SkeletonAnimation.Started.Add(entry => _playedAnimations.Add(entry.Name));
    }

    public void Dispose() => _world.Dispose();

    [Fact]
    public void MovementPlaysMatchingAnimations()
    {
        WaitForSpawn();
        _playedAnimations.Clear();
        // Changing from D to A without a pause must insert the turn between two runs; the 60 idle
        // frames then let the run end.
        foreach (var (key, frames) in new[] { (Key.D, 30), (Key.A, 30) }) _world.Press(key, frames);
        _world.Step(60);
        // The key stays down for the whole jump and after the landing, and still causes only one
        // jump.
        _world.Input.Hold(Key.Space);
        _world.Step(90);
        Assert.Equal(["run", "run_turn", "run", "run_end", "idle", "jump_start", "jump_loop", "jump_fall", "jump_end", "idle"], _playedAnimations);
    }

    /// <summary>
    /// With a number of idle cycles, the hero alternates between two idle animations. Otherwise, the second one
    /// continues until the next action.
    /// </summary>
    [Theory]
    [InlineData(0, "idle", "idle2")]
    [InlineData(2, "idle", "idle2", "idle", "idle2")]
    public void IdleHeroPlaysSecondIdleAnimation(int idleCycles, params string[] expectedAnimations)
    {
        WaitForSpawn();
        (_hero.SecondIdleDelaySeconds, _hero.SecondIdleCycles) = (1, idleCycles);
        // Twenty seconds leave room for several changes. With 0 cycles only two names are expected
        // even though four are taken, so the second animation must not be followed by anything.
        _world.Step(60 * 20);
        // The first idle animation belongs to the spawn.
        Assert.Equal(expectedAnimations, _playedAnimations.Skip(1).Take(4));
        // Movement has to interrupt even a second idle animation that never ends by itself.
        _world.Input.Hold(Key.D);
        _world.Step(5);
        Assert.Equal("run", _playedAnimations[^1]);
    }

    /// <summary>Heroes use a skill when they are switched in, even an unlearned one. It counts in the battle's statistics.</summary>
    [Fact]
    public void SwitchSkillWorksWithoutBeingLearned()
    {
        WaitForSpawn();
        // The empty slot proves that the skill used next isn't a learned one.
        Assert.Null(_hero.PlayerActionController.GetSkill(SkillSlot.Skill2));
        _hero.PlayerActionController.UseSwitchInSkill();
        Assert.True(_hero.State.IsUsingSkill);
        _world.StepUntil(() => !_hero.State.IsUsingSkill);
        // The second use must start right after the first has ended, so no cooldown may hold it
        // back. Both uses count.
        _hero.PlayerActionController.UseSwitchInSkill();
        Assert.True(_hero.State.IsUsingSkill);
        Assert.Equal(2, _hero.PlayerActionController.SkillUseCount);
    }

    /// <summary>
    /// The same attack key gives a different attack during a dash or a jump. If attack and jump are
    /// pressed together on the ground, the attack wins.
    /// </summary>
    [Theory]
    [InlineData("attack_a", Key.Z, Key.Space)]
    [InlineData("dash_attack", Key.X, Key.Z)]
    [InlineData("air_attack_a", Key.Space, Key.Z)]
    public void AttackDependsOnCurrentAction(string expectedAnimation, Key first, Key second)
    {
        WaitForSpawn();
        _world.Input.Hold(first);
        // Dash and jump need 3 frames to begin before the attack key is added. Without this pause
        // both keys arrive in the same frame, which is the point of the first case.
        if (expectedAnimation != "attack_a") _world.Step(3);
        _world.Input.Hold(second);
        _world.Step(2);
        Assert.Equal(expectedAnimation, _playedAnimations[^1]);
    }

    /// <summary>Stopping the hero's actions again restarts the duration.</summary>
    [Fact]
    public void StoppedHeroIgnoresInput()
    {
        WaitForSpawn();
        _hero.BlockInput(0.5f);
        _world.Step(20);
        // Half a second is 30 frames. The second call at frame 20 moves the end from frame 30 to
        // frame 50.
        _hero.BlockInput(0.5f);
        _world.Input.Hold(Key.D);
        _world.Input.Hold(Key.Z);
        var position = _hero.Position2D;
        // This reaches frame 48, past the end of the first block but still inside the second.
        _world.Step(28);
        Assert.Equal((position, false), (_hero.Position2D, _hero.State.IsAttacking));
        // At frame 53 the block is over and the key that is still held takes effect.
        _world.Step(5);
        Assert.True(_hero.State.IsAttacking);
    }

    /// <summary>
    /// The mark appears only if heroes fight each other and this hero isn't the opponent. Both
    /// flags are set before EnterBattle so that it can take them into account.
    /// </summary>
    [Theory]
    [InlineData(false, false, false)]
    [InlineData(true, false, true)]
    [InlineData(true, true, false)]
    public void PlayersHeroIsMarkedInFightsBetweenHeroes(bool isHeroFight, bool isEnemy, bool isMarked)
    {
        ModeManager.Instance.IsDuel = isHeroFight;
        _hero.PlayerState.IsOpponent = isEnemy;
        _hero.EnterBattle();
        Assert.Equal(isMarked, _hero.PlayerTag!.IsActive);
    }

    /// <summary>Rezidu stays crouched after an attack, until she moves.</summary>
    [Fact]
    public void ReziduCanShootWhileCrouching()
    {
        WaitForSpawn();
        _hero.LoadHero(new PlayerHero(1));
        _hero.RecalculateStats();
        // Loading another hero drops the listener of the constructor. If both were active, each
        // name would be recorded twice and the exact list below wouldn't match.
        _hero.SkeletonAnimation.Started.Add(entry => _playedAnimations.Add(entry.Name));
        _hero.PlayerActionController.LoadCrouchAttack();
        _hero.Object.GetInChildren<PlayerAnimationNames>()!.CrouchAnim = "sit";
        _playedAnimations.Clear();
        // Crouching is set directly and needs no key. The shot must then return to the crouching
        // pose within the 60 frames, and only running ends it.
        _hero.PlayerState.IsCrouching = true;
        _world.Step(5);
        Press(Key.Z, 2);
        _world.Step(60);
        Press(Key.D, 5);
        Press(Key.Z, 2);
        Assert.Equal(["sit", "sit_attack", "sit", "run"], _playedAnimations.Take(4));
        // Once she has moved, the same key must give the standing attack again.
        Assert.StartsWith("attack_a", _playedAnimations[^1]);
    }

    /// <summary>
    /// Each row lists the keys that must start the same animation. The check only asks whether the
    /// animation occurs, because a change of direction can put a turn before the run.
    /// </summary>
    [Theory]
    [InlineData("attack_a", Key.Z, Key.J, Key.PadWest)]
    [InlineData("jump_start", Key.Space, Key.PadSouth)]
    [InlineData("dash", Key.X, Key.K, Key.Shift, Key.MouseRight, Key.PadRightShoulder)]
    [InlineData("run", Key.D, Key.Right, Key.A, Key.Left, Key.PadLeft, Key.PadRight)]
    public void KeyboardMouseAndGamepadTriggerSameActions(string animation, params Key[] keys)
    {
        WaitForSpawn();
        foreach (var key in keys)
        {
            // Clearing keeps the animation of the previous key from satisfying the check for the
            // next one.
            _playedAnimations.Clear();
            Press(key, 3);
            Assert.Contains(animation, _playedAnimations);
            // A second and a half lets the action and its cooldown end, so that the next key
            // starts from rest.
            _world.Step(90);
        }
    }

    /// <summary>
    /// One press during each attack is enough to continue; after a pause the combo restarts. The end of a replaced
    /// attack must not end the new one.
    /// </summary>
    [Fact]
    public void RepeatedPressesContinueCombo()
    {
        WaitForSpawn();
        for (var frame = 0; frame < 200; frame++)
        {
            // Each press lasts one frame. Those at 12, 36 and 52 fall into running attacks and are
            // remembered until the next may begin; the one at 160 comes after the pause and starts
            // over.
            if (frame is 0 or 12 or 36 or 52 or 160) _world.Input.Hold(Key.Z);
            _world.Step();
            _world.Input.Release(Key.Z);
        }
        Assert.Equal(["attack_a", "attack_b", "attack_c", "attack_d", "attack_a"], _playedAnimations.Where(name => name.StartsWith("attack")));
        // The last attack began around frame 160 and must have ended by itself within the
        // remaining 40 frames.
        Assert.False(_hero.State.IsAttacking);
    }

    /// <summary>A combo continues if the next attack starts within a quarter of a second.</summary>
    [Theory]
    [InlineData(0.2f, "attack_b")]
    [InlineData(0.3f, "attack_a")]
    public void ComboContinuesAfterShortPause(float seconds, string expectedAnimation)
    {
        WaitForSpawn();
        Press(Key.Z, 2);
        _world.StepUntil(() => !_hero.State.IsAttacking);
        // The limit is 15 frames: 0.2 seconds give 12 and continue the combo, 0.3 seconds give 18
        // and restart it.
        _world.Step((int)(seconds * 60));
        // The attack is started directly, so no delay of the input adds to the measured pause.
        Assert.True(_hero.PlayerActionController.StartAttack());
        Assert.Equal(expectedAnimation, _hero.SkeletonAnimation.CurrentAnimation(UnitAnimator.AttackTrack));
    }

    /// <summary>Leaving the ground, even over an edge, ends the current attack and restarts the air combo.</summary>
    [Fact]
    public void AirComboRestartsWithEachJump()
    {
        WaitForSpawn();
        Press(Key.Space, 20);
        Press(Key.Z, 2);
        _world.StepUntil(() => !_hero.State.IsAirAttacking);
        _world.Step(5);
        // A second attack in the same jump continues the air combo, so the later return to the
        // first one can only come from leaving the ground.
        Press(Key.Z, 6);
        Assert.Equal("air_attack_b", _playedAnimations[^1]);
        Assert.True(_hero.State.IsAirAttacking);
        // Touching and leaving the ground is simulated within one frame, while the second air
        // attack is still running.
        _hero.State.IsGrounded = true;
        _hero.State.IsGrounded = false;
        // The attack's collider must be switched off too, or it could go on hitting after the
        // attack has ended.
        Assert.Equal((false, false), (_hero.State.IsAirAttacking, _hero.LinksHelperPlayer.AttackCollider!.IsActive));
        Assert.True(_hero.PlayerActionController.StartAttack());
        Assert.Equal("air_attack_a", _playedAnimations[^1]);
    }

    /// <summary>
    /// Checks for two heroes, and for one of them at double attack speed, that the last air attack
    /// dives to the ground, hits once and isn't followed by another attack in the air.
    /// </summary>
    [Theory]
    [InlineData(0, 1)]
    [InlineData(4, 1)]
    [InlineData(4, 2)]
    public void PlungeAttackLandsWithOneHit(int heroId, float attackSpeed)
    {
        World.Assets.Template("effects/battle")!.Create();
        WaitForSpawn();
        _hero.LoadHero(new PlayerHero(heroId));
        // Set after loading the hero, because the value belongs to the stats of the hero now in
        // use.
        _hero.Stats.AttackSpeed.SetBaseValue(attackSpeed);
        _hero.SkeletonAnimation.Started.Add(entry => _playedAnimations.Add(entry.Name));
        var enemy = HeroBattle.SpawnEnemy(_hero, "walker", _hero.Transform.Position + new Vector3(1.5f, 0, 0));
        // With a million health the enemy survives the combo, and the statuses keep it in its
        // place below the hero.
        enemy.Stats.ReplaceMaxHealth(1e6f);
        enemy.Statuses.Request("test", UnitStatus.CCImmune | UnitStatus.Immovable | UnitStatus.Stunned);
        var heavyHits = 0;
        // Only the plunge is meant to hit heavily, so the lighter blows of the combo before it are
        // left out of the count.
        enemy.CombatEvents.Subscribe(CharacterEventType.OnTakeHitAttack, (_, damage) =>
            heavyHits += damage!.SourceHit.SourceHitbox!.Weight == HitWeight.Heavy ? 1 : 0);
        // Twelve units of height give the combo time to reach the plunge before the hero lands.
        _hero.SetPosition(_hero.Transform.Position + new Vector3(0, 12, 0));
        _world.Step(5);
        // Taps the key every 6 frames until the landing animation has started. The limit of 60
        // taps ends the loop if it never does, and the next check then fails.
        for (var i = 0; i < 60 && !_playedAnimations[^1].EndsWith("_end"); i++) _world.Press(Key.Z, 2, framesAfterRelease: 4);
        Assert.StartsWith("air_attack", _playedAnimations[^1]);
        // Nothing but the landing follows the plunge.
        Assert.Equal(2, _playedAnimations.SkipWhile(static name => !name.EndsWith("_middle")).Distinct().Count());
        // Half a second more would reveal a second heavy hit that comes late.
        _world.Step(30);
        Assert.Equal(1, heavyHits);
    }

    /// <summary>An air attack that begins just above the ground ends on it. Nothing lifts the hero again, and a plunge still hits.</summary>
    [Theory]
    [InlineData(0, "air_attack_a")]
    [InlineData(1, "air_attack_b")]
    [InlineData(2, "air_attack_c_end")]
    public void LowAirAttackEndsOnGround(int previousAttacks, string expectedAnimation)
    {
        WaitForSpawn();
        var ground = _hero.Transform.Position;
        Press(Key.Space, 20);
        // Each earlier attack moves the air combo on by one step, so 0, 1 and 2 of them lead to
        // the first, second and third attack.
        for (var i = 0; i < previousAttacks; i++)
        {
            Press(Key.Z, 2);
            _world.StepUntil(() => !_hero.State.IsAirAttacking);
        }
        // The hero must already be falling; during the rise the hero would move away from the
        // ground again.
        _world.StepUntil(() => _hero.Movement.Velocity.Y < 0);
        // At 0.02 above the ground the landing comes within the next 3 frames, while the new
        // attack is still running.
        _hero.SetPosition(ground + new Vector3(0, 0.02f, 0));
        Assert.True(_hero.PlayerActionController.StartAttack());
        _world.Step(3);
        Assert.Equal((true, true), (_hero.State.IsGrounded, _hero.State.IsAirAttacking));
        for (var i = 0; i < 40; i++)
        {
            _world.Step();
            // Checked in each frame, since a short hop could be over by the end.
            Assert.True(_hero.State.IsGrounded);
        }
        // The latest air attack counts: for the plunge it is the landing part, which shows that it
        // was carried through.
        Assert.Equal(expectedAnimation, _playedAnimations.Last(static name => name.StartsWith("air_attack")));
    }

    /// <summary>The player can turn Raredu before she darts ahead in her last attack, also away from an enemy beside her.</summary>
    [Theory]
    [InlineData(Key.D, 1, false)]
    [InlineData(Key.A, -1, false)]
    [InlineData(Key.A, -1, true)]
    public void DartFollowsFacingDirection(Key key, int direction, bool hasEnemyAhead)
    {
        WaitForSpawn();
        _hero.LoadHero(new PlayerHero(5));
        _hero.RecalculateStats();
        if (hasEnemyAhead)
        {
            var enemy = HeroBattle.SpawnEnemy(_hero, "walker", _hero.Transform.Position + new Vector3(1.5f, 0, 0));
            // The enemy can neither act nor be pushed away, and its health outlasts the combo, so
            // it is still beside her when the dart begins.
            enemy.Statuses.Request("test", UnitStatus.Stunned | UnitStatus.Immovable);
            enemy.Stats.ReplaceMaxHealth(1e9f);
        }
        _world.Input.Hold(Key.Z);
        // Holding the key runs through the combo. The direction is pressed only once the last
        // attack has started, before she darts.
        _world.StepUntil(() => _hero.Animator.IsPlaying("attack_d", UnitAnimator.AttackTrack));
        var startX = _hero.Position2D.X;
        _world.Input.Hold(key);
        _world.Step(22);
        // The factor makes movement in the pressed direction positive: -2 with direction -1 gives
        // 2. Moving the other way gives a negative number and fails.
        Assert.True((_hero.Position2D.X - startX) * direction > 1.5f, $"she moved by {_hero.Position2D.X - startX}");
    }

    /// <summary>Low obstacles and slopes don't block attacks. A blocked hero is stunned only briefly.</summary>
    [Theory]
    [InlineData(4, 0, 1, true)]
    [InlineData(4, 0, 3.8f, true)]
    [InlineData(4, 0, 5.5f, false)]
    [InlineData(0.6f, 0, 1, false)]
    [InlineData(4, 4, 1, false)]
    public void WallBlocksAttack(float height, float slopeWidth, float distance, bool isBlocked)
    {
        WaitForSpawn();
        // The left side rises to the full height over the slope's width, and the top is one unit
        // wide. A width of 0 gives a vertical wall, 4 with height 4 a slope of 45 degrees. The
        // invariant format writes 0.6 with a point in any culture.
        Template.FromText(FormattableString.Invariant(
            $"""<object layer="Ground" tag="ground"><PolygonCollider points="0 0, {slopeWidth} {height}, {slopeWidth + 1} {height}, {slopeWidth + 1} 0" /></object>"""))
            .Create(_hero.Transform.Position + new Vector3(distance, 0, 0), Quaternion.Identity);
        // The attack has had 15 frames, enough to meet a wall within reach. At 3.8 units it is
        // still blocked, at 5.5 no longer.
        Press(Key.Z, 14);
        Assert.Equal((isBlocked, isBlocked), (_playedAnimations.Contains("blocked"), _hero.IsStunned()));
        _world.Step(40);
        Assert.False(_hero.IsStunned() || _hero.State.IsAttacking);
        // The hero walks away from the wall, which shows that control has returned after the short
        // stun.
        Press(Key.A, 3);
        Assert.Equal("run", _playedAnimations[^1]);
    }

    /// <summary>Opponents in front of a wall can be hit with the whole combo, even if most of the wall is visible above them.</summary>
    [Theory]
    [InlineData("walker")]
    [InlineData("runner")]
    [InlineData("")]
    public void WallBehindOpponentDoesNotBlockAttack(string enemy)
    {
        World.Assets.Template("effects/battle")!.Create();
        WaitForSpawn();
        // The wall is 6 units high and stands on the ground 3.2 units ahead. The opponent is
        // placed halfway, at 1.6.
        Template.FromText("""<object layer="Ground" tag="ground"><BoxCollider size="0.5 6" offset="0 3" /></object>""")
            .Create(_hero.Transform.Position + new Vector3(3.2f, 0, 0), Quaternion.Identity);
        var position = _hero.Transform.Position + new Vector3(1.6f, 0, 0);
        // An empty name stands for another hero as the opponent, otherwise it is the name of an
        // enemy.
        BaseCharacterController opponent = enemy == "" ? HeroBattle.SpawnHero(position) : HeroBattle.SpawnEnemy(_hero, enemy, position);
        // As a bot, the second hero doesn't follow the keys pressed for the first.
        if (opponent.OrNull() is PlayerController otherHero) otherHero.IsBot = true;
        // A spawning opponent may not be vulnerable yet, so the attack waits until hits can take
        // effect.
        _world.StepUntil(() => opponent.CanLoseHealth);
        opponent.Stats.ReplaceMaxHealth(1e6f);
        opponent.Statuses.Request("test", UnitStatus.CCImmune | UnitStatus.Immovable | UnitStatus.Stunned);
        _playedAnimations.Clear();
        _world.Input.Hold(Key.Z);
        _world.Step(110);
        // A blocked attack would put another name among the first four and break the sequence.
        Assert.Equal(["attack_a", "attack_b", "attack_c", "attack_d"], _playedAnimations.Where(static name => name != "idle").Take(4));
    }

    /// <summary>
    /// Presses during the spawn or a stun must not start an attack, neither at once nor when the
    /// stun ends.
    /// </summary>
    [Fact]
    public void HeroCannotActWhileSpawningOrStunned()
    {
        Press(Key.Z, 2);
        Assert.Equal("appear", _hero.SkeletonAnimation.CurrentAnimation(UnitAnimator.AppearTrack));
        Assert.DoesNotContain("attack_a", _playedAnimations);
        WaitForSpawn();
        _hero.Statuses.Request("one", UnitStatus.Stunned);
        _hero.Statuses.Request("other", UnitStatus.Stunned);
        // Two sources have requested the stun. Releasing one must not end it while the other still
        // holds it.
        _hero.Statuses.Release("one");
        Press(Key.Z, 30);
        Assert.DoesNotContain("attack_a", _playedAnimations);
        _hero.Statuses.Release("other");
        Press(Key.Z, 2);
        Assert.Contains("attack_a", _playedAnimations);
    }

    /// <summary>A dropped weapon falls straight down. A part severed by a hit flies in the hit's direction.</summary>
    [Fact]
    public void DeadHeroLosesWeaponUntilRevival()
    {
        WaitForSpawn();
        _hero.SeverEvent = "back";
        // The hit comes with a direction to the left, which the weapon must ignore when it is
        // merely dropped.
        _hero.OnDead(-Vector3.UnitX);
        _world.StepUntil(() => _hero.SplitPart!.Object.IsActive);
        var weapon = _hero.SplitPart!.Object.Get<RigidBody>()!;
        Assert.Equal(0, weapon.Velocity.X);
        // Severing the same part uses the direction of the deadly hit, so the velocity turns
        // negative.
        _hero.SeverPart(fliesOff: true);
        Assert.True(weapon.Velocity.X < 0);
        // While the weapon lies apart, the skeleton's part follows the loose object. Revival hides
        // the object and removes this link.
        Assert.Same(_hero.SplitPart!.Transform, _hero.SkeletonAnimation.Part("weapon")!.Driver);
        _hero.Revive();
        Assert.False(_hero.SplitPart.Object.IsActive);
        Assert.Null(_hero.SkeletonAnimation.Part("weapon")!.Driver);
    }

    /// <summary>
    /// With a missing or unknown spawn animation there is no end to wait for, so the hero must
    /// accept an attack within a few frames.
    /// </summary>
    [Theory]
    [InlineData("")]
    [InlineData("unknown")]
    public void HeroWithoutSpawnAnimationIsControllableAtOnce(string animation)
    {
        WaitForSpawn();
        _hero.Animator.Names.AnimAppear = animation;
        _hero.EnterBattle();
        _world.Step(5);
        Press(Key.Z, 2);
        Assert.Equal("attack_a", _playedAnimations[^1]);
    }

    /// <summary>
    /// In the air the skill refuses to start. It must then stay ready, so that the same key works
    /// after the landing.
    /// </summary>
    [Fact]
    public void UnusableSkillStartsNoCooldown()
    {
        WaitForSpawn();
        var skill = new SceneObject("skill").Add<TestSkill>();
        _hero.PlayerActionController.AddSkill(skill);
        Press(Key.Space, 4);
        Press(Key.Q, 4);
        Assert.Equal((0, true), (skill.UseCount, skill.IsReady));
        _world.Step(60);
        Press(Key.Q, 4);
        // The skill finishes at once, so only its cooldown can make it unready here.
        Assert.Equal((1, false), (skill.UseCount, skill.IsReady));
        _hero.PlayerActionController.EndCooldowns();
        Assert.True(skill.IsReady);
    }

    /// <summary>These actions last longer than other presses are buffered. Another skill that isn't ready is ignored.</summary>
    [Theory]
    [InlineData(Key.Z)]
    [InlineData(Key.X)]
    [InlineData(Key.Q)]
    public void SkillFollowsCurrentAction(Key action)
    {
        _hero.LoadHero(new PlayerHero(0) { LevelsBySkill = new() { [1] = 1, [4] = 1 } });
        _hero.RecalculateStats();
        WaitForSpawn();
        // Puts the first skill on cooldown, so that Q is refused and W has to win. In the case of
        // Q, the action itself does this.
        if (action != Key.Q) _hero.PlayerActionController.GetSkill(SkillSlot.Skill1)!.Execute();
        _world.StepUntil(() => _hero.CanStartAction);
        Press(action, 2);
        Press(Key.Q, 2);
        Press(Key.W, 2);
        // Index 1 belongs to the skill on W. No assertion follows, because reaching this state is
        // the expected result.
        _world.StepUntil(() => _hero.CurrentSkillIndex == 1);
    }

    /// <summary>The next press replaces a requested skill, and one that isn't ready is soon forgotten. Neither comes as a surprise later.</summary>
    [Theory]
    [InlineData(Key.X)]
    [InlineData(Key.Space)]
    [InlineData(Key.W)]
    [InlineData(Key.Q)]
    public void OutdatedSkillRequestIsIgnored(Key nextKey)
    {
        _hero.LoadHero(new PlayerHero(0) { LevelsBySkill = new() { [1] = 1, [4] = 1 } });
        _hero.RecalculateStats();
        WaitForSpawn();
        var skill = _hero.PlayerActionController.GetSkill(SkillSlot.Skill1)!;
        // The held key keeps the hero busy attacking, so the skill pressed later can only be
        // requested, not started at once.
        _world.Input.Hold(Key.Z);
        if (nextKey == Key.Q)
        {
            skill.Execute();
            // Less than a second before the skill is ready, a press comes too early and must be
            // forgotten instead of being carried out when the cooldown ends.
            _world.StepUntil(() => skill.GetRemainingCooldown() < 1);
        }
        _world.Step(2);
        Press(Key.Q, 2);
        Press(nextKey, 2);
        _world.Step(120);
        // If the old request had been carried out during the two seconds, the skill would now be
        // on cooldown.
        Assert.True(skill.IsReady);
    }

    /// <summary>The dash repeats after its cooldown. A skill pressed in the meantime is still used.</summary>
    [Fact]
    public void HeldKeyRepeatsDash()
    {
        WaitForSpawn();
        var skill = new SceneObject("skill").Add<TestSkill>();
        _hero.PlayerActionController.AddSkill(skill);
        // Both keys go down in the same frame, and the dash must come first.
        _world.Input.Hold(Key.X);
        _world.Input.Hold(Key.Q);
        _world.Step(2);
        Assert.True(_hero.PlayerState.IsDashing);
        _world.Input.Release(Key.Q);
        // With the 2 frames before and the 5 of the next press, this ends 3 frames before the
        // cooldown does, so only one dash may have started.
        _world.Step((int)(_hero.PlayerActionController.Dash.CooldownSeconds * 60) - 10);
        Press(Key.Q, 4);
        Assert.Equal((1, 1), (_playedAnimations.Count(name => name == "dash"), skill.UseCount));
        // The cooldown ends within these 20 frames, and the key held since the beginning must
        // start the second dash.
        _world.Step(20);
        Assert.Equal(2, _playedAnimations.Count(name => name == "dash"));
    }

    /// <summary>Being thrown prevents turning, and so do some skills that still allow walking.</summary>
    [Theory]
    [InlineData(true, false, true)]
    [InlineData(false, false, false)]
    [InlineData(true, true, false)]
    public void HeroTurnsTowardsMovementUnlessPrevented(bool canFlip, bool isThrown, bool isTurnExpected)
    {
        WaitForSpawn();
        Press(Key.Space, 10);
        // The turn is tested during an air attack, with both conditions set while it is running.
        // Only a hero who may turn and isn't thrown faces left afterwards.
        _world.Input.Hold(Key.Z);
        _world.Step(2);
        Assert.True(_hero.State.IsAirAttacking);
        _hero.CanTurn = canFlip;
        _hero.Movement.SetFalling(isThrown);
        _world.Input.Hold(Key.A);
        _world.Step(2);
        Assert.Equal(isTurnExpected, _hero.State.IsFacingLeft);
    }

    /// <summary>Ids that aren't active skills are ignored. The data belongs to the account, so a battle must not change it.</summary>
    [Fact]
    public void HeroGetsActiveSkillsFromAccountData()
    {
        // Skill 4 has a negative level and must arrive as level 0, skill 10 is taken over
        // unchanged, and 11 and 99 are left out.
        var playerHero = new PlayerHero(0) { LevelsBySkill = { [4] = -1, [10] = 1, [11] = 1, [99] = 1 } };
        _hero.LoadHero(playerHero);
        // All four entries must still be there after loading, including the ignored ones.
        Assert.Equal([4, 10, 11, 99], playerHero.LevelsBySkill.Keys);
        Assert.Equal([(4, 0), (10, 1)], _hero.PlayerActionController.Skills.Select(skill => (skill.Skill.Id, skill.Level)));
    }

    /// <summary>Landing during a skill also allows air attacks again.</summary>
    [Fact]
    public void HeroCanWalkDuringSomeSkills()
    {
        WaitForSpawn();
        Press(Key.Space, 5);
        (_hero.CanAttackInAir, _hero.State.IsUsingSkill) = (false, true);
        // The hero comes down during this second while the skill is still marked as running, and
        // the landing has to allow air attacks again.
        _world.Step(60);
        Assert.True(_hero.CanAttackInAir);
        var position = _hero.Position2D.X;
        // The skill is never ended here, so the distance of more than one unit is walked during
        // it.
        Press(Key.D, 30);
        Assert.True(_hero.Position2D.X > position + 1);
    }

    /// <summary>
    /// The landing happens while a skill is running. It must still be noticed, so that running and
    /// jumping work normally once the skill is over.
    /// </summary>
    [Fact]
    public void HeroCanMoveAfterLandingDuringSkill()
    {
        WaitForSpawn();
        Press(Key.Space, 20);
        _hero.State.IsUsingSkill = true;
        _world.Step(60);
        _hero.State.IsUsingSkill = false;
        Press(Key.D, 5);
        Assert.Equal("run", _playedAnimations[^1]);
        Press(Key.Space, 2);
        // The start of the jump may already have been followed by the next animation, so the last
        // two names are searched.
        Assert.Contains("jump_start", _playedAnimations[^2..]);
    }

    /// <summary>
    /// The cooldown is still running in the frame in which its duration has just elapsed; one frame
    /// later the dash is allowed.
    /// </summary>
    [Fact]
    public void DashIsRefusedExactlyAtEndOfCooldown()
    {
        WaitForSpawn();
        var dash = _hero.PlayerActionController.Dash;
        Assert.True(dash.Execute());
        _world.Step((int)(dash.CooldownSeconds * 60));
        Assert.False(dash.Execute());
        _world.Step();
        Assert.True(dash.Execute());
        // Without skill data the cooldown falls back to one second.
        dash.Skill = null;
        Assert.Equal(1, dash.CooldownSeconds);
    }

    /// <summary>The jump keeps some of the speed, and the smoke trail continues for a second. Another dash can follow at once.</summary>
    [Fact]
    public void JumpEndsDash()
    {
        WaitForSpawn();
        var (dash, jump) = (_hero.PlayerActionController.Dash, _hero.PlayerActionController.Jump);
        var smoke = dash.Object.GetInChildren<ParticleEmitter>()!;
        dash.Execute();
        _world.Step(5);
        // Without the remaining speed of the dash, the velocity checked below comes from the jump
        // alone.
        _hero.Movement.Velocity = Vector2.Zero;
        jump.Execute();
        Assert.Equal((false, true), (_hero.PlayerState.IsDashing, dash.HasEnded));
        // The jump goes up at the full value and forward at a tenth of it.
        Assert.Equal(new Vector2(jump.DashJumpVelocity / 10, jump.DashJumpVelocity), _hero.Movement.Velocity);
        _world.Step(55);
        Assert.True(smoke.IsPlaying);
        // The smoke still plays 55 frames after the jump and must have stopped after 65, on either
        // side of one second.
        _world.Step(10);
        Assert.False(smoke.IsPlaying);
        dash.Execute();
        _world.Step(5);
        jump.Execute();
        // The cooldown is ended at once so that the third dash starts while the second one, cut
        // short by a jump, is barely over.
        dash.EndCooldown();
        dash.Execute();
        Assert.True(_hero.PlayerState.IsDashing, "the end of the previous dash has ended the new one");
    }

    /// <summary>A jump during a dash keeps its speed. An interruption has to stop the hero even if the player still holds the movement key.</summary>
    [Theory]
    [InlineData(EffectId.DamageOverTime)]
    [InlineData(EffectId.Stun)]
    [InlineData(EffectId.Freeze)]
    [InlineData(EffectId.KnockBackInArc)]
    public void InterruptedJumpAfterDashStopsMovement(EffectId effect)
    {
        _hero.LoadHero(new PlayerHero(0) { LevelsBySkill = { [1] = 1 } });
        _hero.RecalculateStats();
        WaitForSpawn();
        _world.Input.Hold(Key.D);
        Press(Key.X, 2);
        Press(Key.Space, 2);
        // Makes sure that the jump really carries the dash's horizontal force, or there would be
        // nothing to interrupt.
        Assert.True(_hero.Movement.HasForce(ForceAxis.X));
        // This value stands for an interruption by the hero's own skill; the other cases apply the
        // effect they name.
        if (effect == EffectId.DamageOverTime) _hero.PlayerActionController.GetSkill(SkillSlot.Skill1)!.Execute();
        else _hero.EffectManager.AddEffect(Effects.Parse($"effect_type {effect} duration 0.5 value -0.1"), Guid.NewGuid());
        _world.Step(20);
        // The movement key is still held, so the walking speed must be zero because of the
        // interruption.
        Assert.Equal(Vector2.Zero, _hero.Movement.WalkVelocity);
    }

    /// <summary>
    /// The freeze comes 6 frames after the dash key is pressed, in the middle of the dash, and the
    /// hero may drift by no more than 0.1 in half a second.
    /// </summary>
    [Fact]
    public void FrozenHeroStopsDashing()
    {
        WaitForSpawn();
        Press(Key.X, 5);
        _hero.EffectManager.AddEffect(Effects.Parse("effect_type Freeze duration 1"), Guid.NewGuid());
        var startX = _hero.Position2D.X;
        _world.Step(30);
        Assert.Equal(startX, _hero.Position2D.X, 0.1f);
    }

    /// <summary>The light trail is visible only during the somersault.</summary>
    [Fact]
    public void DoubleJumpShowsLightTrail()
    {
        WaitForSpawn();
        var lightTrail = _hero.PlayerActionController.Jump.Object.GetInChildren<ParticleEmitter>()!;
        Press(Key.Space, 15);
        Assert.False(lightTrail.IsPlaying);
        // The second press comes in the air and starts the double jump, the only one that shows
        // the trail.
        Press(Key.Space, 5);
        Assert.True(lightTrail.IsPlaying);
        _world.StepUntil(() => _playedAnimations[^1] != "double_jump");
        Assert.False(lightTrail.IsPlaying);
    }

    /// <summary>The player can switch heroes during a dash. The hero must be vulnerable after returning.</summary>
    [Fact]
    public void HeroCanBeHitAfterInterruptedDash()
    {
        WaitForSpawn();
        _hero.PlayerActionController.Dash.Execute();
        // The dash switches the hit collider off a little after it starts. Waiting for this
        // ensures that the hero is deactivated in the invulnerable phase.
        _world.StepUntil(() => !_hero.Links.HitCollider!.Enabled);
        _hero.Object.ActiveSelf = false;
        _hero.Object.ActiveSelf = true;
        // Reactivating must restore the collider, because the interrupted dash can no longer do so
        // itself.
        Assert.True(_hero.Links.HitCollider!.Enabled);
        Assert.False(_hero.PlayerActionController.Dash.Object.GetInChildren<ParticleEmitter>()!.IsPlaying);
    }

    /// <summary>
    /// Checks that hits are refused during the attack out of a dash, and that the collider returns
    /// shortly after its end.
    /// </summary>
    [Fact]
    public void HeroIsInvulnerableDuringDashAttack()
    {
        WaitForSpawn();
        Assert.True(_hero.CanTakeHits);
        _world.Input.Hold(Key.X);
        _world.Step(3);
        _world.Input.Hold(Key.Z);
        _world.Step(8);
        Assert.Equal((true, false), (_hero.State.IsDashAttacking, _hero.CanTakeHits));
        // The collider is enabled again a little later, so that damaging areas around the hero register a new contact.
        _world.StepUntil(() => !_hero.State.IsDashAttacking);
        Assert.False(_hero.Links.HitCollider!.Enabled);
        _world.Step(2);
        Assert.True(_hero.Links.HitCollider!.Enabled);
    }

    /// <summary>
    /// Compares the distance of the attack without a movement key, with the forward key and with
    /// the backward key.
    /// </summary>
    [Fact]
    public void DashAttackDistanceIgnoresMovementKeys()
    {
        WaitForSpawn();
        var distances = new List<float>();
        foreach (var key in new Key?[] { null, Key.D, Key.A })
        {
            // Each run starts at the same place and faces right, so that only the held key
            // differs.
            _hero.SetPosition(new Vector3(8, _hero.Position2D.Y, 0));
            _hero.SetFacingLeft(false);
            _world.Press(Key.X, 3);
            if (key is { } movementKey) _world.Input.Hold(movementKey);
            _world.Input.Hold(Key.Z);
            _world.StepUntil(() => _hero.State.IsDashAttacking);
            // Measured from the start of the attack, which leaves out the distance of the dash
            // before it.
            var before = _hero.Position2D.X;
            _world.StepUntil(() => !_hero.State.IsDashAttacking);
            distances.Add(_hero.Position2D.X - before);
            _world.Input.Release(Key.Z);
            if (key is { } heldKey) _world.Input.Release(heldKey);
            _world.Step(90);
        }
        // The run without a movement key comes first and is the measure for the others.
        Assert.All(distances, distance => Assert.Equal(distances[0], distance, 0.6f));
    }

    [Fact]
    public void FadedOutHeroIsRemoved()
    {
        WaitForSpawn();
        var notifications = 0;
        BattleSignals.HeroRemoved.Listen(GameManager.Instance, () => notifications++);
        // The fading is run by the game manager, so it doesn't depend on the hero's object, which
        // is inactive at the end.
        GameManager.Instance.StartPersistent(_hero.FadeOut(3));
        _world.Step(25);
        // The removal must be announced exactly once.
        Assert.Equal((1, false), (notifications, _hero.Object.IsActive));
    }

    /// <summary>The direction depends on the touch relative to the joystick's centre, not on the position on the screen.</summary>
    [Theory]
    [InlineData(132, true)]
    [InlineData(252, false)]
    public void HeroFollowsOnScreenJoystick(float x, bool facesLeft)
    {
        WaitForSpawn();
        World.Assets.Template("scenes/training/controls")!.Create();
        // The joystick appears with the first touch.
        _world.Input.PressAt(960, 540, pointer: 1);
        _world.Step(2);
        _world.Input.Lift(1);
        _world.Step(30);
        // The hero first faces the other way, so the final direction can only come from the
        // joystick.
        _hero.SetFacingLeft(!facesLeft);
        // The two positions lie on either side of the joystick's centre, but both in the left part
        // of the screen.
        _world.Input.PressAt(x, 1080 - 188, pointer: 1);
        _world.Step(10);
        Assert.Equal((facesLeft, "run"), (_hero.State.IsFacingLeft, _hero.SkeletonAnimation.CurrentAnimation(UnitAnimator.MainTrack)));
        _world.Input.Lift(1);
        _world.Step(2);
        // Lifting the finger must reset the input, or the hero would keep running.
        Assert.Equal(0, _hero.InputHandler.MoveInput);
    }

    /// <summary>
    /// A press on a button belongs to the interface. The same press beside the button, at (200,
    /// 200), must attack.
    /// </summary>
    [Fact]
    public void ButtonClickDoesNotAttack()
    {
        WaitForSpawn();
        Template.FromText(
            """<object name="hud"><Canvas /><object name="button" anchor="center" size="200 200"><Image sprite="hud/jump" /><Button /></object></object>""")
            .Create();
        _world.Step(2);
        _world.Input.PressAt(960, 540);
        _world.Step(3);
        Assert.DoesNotContain("attack_a", _playedAnimations);
        _world.Input.Lift();
        _world.Step();
        _world.Input.PressAt(200, 200);
        _world.Step(3);
        Assert.Contains("attack_a", _playedAnimations);
    }

    [Fact]
    public void HitComboEndsSixSecondsAfterLastHit()
    {
        var notifications = new List<int>();
        BattleSignals.ComboChanged.Listen(GameManager.Instance, combo => notifications.Add(combo.HitCount));
        var combo = _hero.ComboCounter;
        combo.AddHit();
        _world.Step(300);
        combo.AddHit();
        // Six seconds are 360 frames. The second hit came at frame 300, so after 355 more the
        // combo still lives; counted from the first hit it would have ended long ago.
        _world.Step(355);
        Assert.Equal([1, 2], notifications);
        // The combo also ends while the hero is switched out.
        _hero.Object.ActiveSelf = false;
        // This brings the time since the last hit to 365 frames, and the end is reported as a
        // count of 0.
        _world.Step(10);
        Assert.Equal([1, 2, 0], notifications);
    }

    /// <summary>Checks many durations in each frame, because sums of frame times are inexact.</summary>
    [Fact]
    public void RemainingCooldownIsZeroExactlyWhenOver()
    {
        var cooldown = new Cooldown();
        cooldown.Begin();
        // Ten seconds cover the end of each duration from 0.1 to 9.9 seconds.
        for (var frame = 1; frame <= 600; frame++)
        {
            _world.Step();
            // Both methods must agree in each frame: the remaining time is 0 exactly when the
            // cooldown counts as over, not one frame earlier or later.
            for (var tenths = 1; tenths < 100; tenths++) Assert.Equal(cooldown.IsOver(tenths / 10f), cooldown.GetRemaining(tenths / 10f) == 0);
        }
    }

    /// <summary>Replacing the skeleton's data must not register the listeners twice.</summary>
    [Fact]
    public void AnimationEventsAreReceivedOnceAfterReload()
    {
        WaitForSpawn();
        _hero.LoadHero(new PlayerHero(1));
        _hero.RecalculateStats();
        // Added after the reload, the skill receives animation events through the listeners that
        // are registered by then.
        var testSkill = new SceneObject("steps").Add<TestSkill>();
        _hero.PlayerActionController.AddSkill(testSkill);
        _hero.Animator.SetAnimation(UnitAnimator.AttackTrack, "attack_b");
        // A second registration would deliver the same start twice and give 2.
        Assert.Equal(1, testSkill.StartedAnimationCount);
    }

    /// <summary>
    /// Steps the world until the player has control. Keys pressed earlier don't lead to actions.
    /// </summary>
    private void WaitForSpawn() => _world.StepUntil(() => _hero.State.IsControlled);

    /// <summary>
    /// Adds one frame after the release, so a call advances the world by the given frames plus one.
    /// This lets the next press of the same key count as a new one.
    /// </summary>
    private void Press(Key key, int frames) => _world.Press(key, frames, framesAfterRelease: 1);

    /// <summary>
    /// Skill that ends as soon as it starts, so that tests see only whether it was used and whether
    /// its cooldown is running.
    /// </summary>
    private sealed class TestSkill : ActiveSkill
    {
        /// <summary>
        /// Borrows the data of an existing skill, because the base class works with skill data.
        /// </summary>
        public TestSkill() => Skill = World.Assets.Get<SkillData>("conf/player/skill/Char_0/skill_1")!;

        public int UseCount { get; private set; }

        public int StartedAnimationCount { get; private set; }

        protected override void Play()
        {
            UseCount++;
            // Finishing at once leaves the hero free for the next action.
            FinishSkill();
        }

        /// <summary>
        /// Counts each animation start reported to the skill, whichever animation it is.
        /// </summary>
        protected internal override void OnAnimationStart(TrackEntry entry) => StartedAnimationCount++;
    }
}
