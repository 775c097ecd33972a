using System.Numerics;

namespace Eightfold.Tests;

/// <summary>Actions of a hero in response to the player's input.</summary>
public sealed class HeroActionTests : IDisposable
{
    private readonly GameWorld _world = new();
    private readonly PlayerController _hero;
    private readonly List<string> _played = [];

    public HeroActionTests()
    {
        _hero = HeroBattle.Begin("####################").Hero;
        _hero.SkeletonAnimation.Started.Add(entry => _played.Add(entry.Name));
    }

    public void Dispose() => _world.Dispose();

    [Fact]
    public void HisBodyFollowsHisWay()
    {
        Appear();
        _played.Clear();
        foreach (var (key, frames) in new[] { (Key.D, 30), (Key.A, 30) }) _world.Press(key, frames);
        _world.Step(60);
        _world.Input.Hold(Key.Space);
        _world.Step(90);
        Assert.Equal(["run", "run_turn", "run", "run_end", "idle", "jump_start", "jump_loop", "jump_fall", "jump_end", "idle"], _played);
    }

    /// <summary>
    /// With a number of idle cycles, the hero alternates between two idle animations. Otherwise, the second one
    /// continues until the next action.
    /// </summary>
    [Theory]
    [InlineData(0, "idle", "idle2")]
    [InlineData(2, "idle", "idle2", "idle", "idle2")]
    public void WhoStandsAboutGrowsTired(int breaths, params string[] does)
    {
        Appear();
        (_hero.TimeIdle2, _hero.CountMaxIdle) = (1, breaths);
        _world.Step(60 * 20);
        // The first idle animation belongs to the spawn.
        Assert.Equal(does, _played.Skip(1).Take(4));
        _world.Input.Hold(Key.D);
        _world.Step(5);
        Assert.Equal("run", _played[^1]);
    }

    /// <summary>Heroes use a skill when they are switched in, even an unlearned one. It counts in the battle's statistics.</summary>
    [Fact]
    public void WhoIsSwitchedInComesWithASkill()
    {
        Appear();
        Assert.Null(_hero.PlayerActionController.GetSkill(SkillActiveSlot.Skill2));
        _hero.PlayerActionController.UseSwitchSkill();
        Assert.True(_hero.State.IsSkill);
        _world.StepUntil(() => !_hero.State.IsSkill);
        _hero.PlayerActionController.UseSwitchSkill();
        Assert.True(_hero.State.IsSkill);
        Assert.Equal(2, _hero.PlayerActionController.SkillCount);
    }

    [Theory]
    [InlineData("attack_a", Key.Z, Key.Space)]
    [InlineData("dash_attack", Key.X, Key.Z)]
    [InlineData("air_attack_a", Key.Space, Key.Z)]
    public void APressMeansWhatTheHeroIsAbout(string blow, Key first, Key second)
    {
        Appear();
        _world.Input.Hold(first);
        if (blow != "attack_a") _world.Step(3);
        _world.Input.Hold(second);
        _world.Step(2);
        Assert.Equal(blow, _played[^1]);
    }

    /// <summary>Stopping the hero's actions again restarts the duration.</summary>
    [Fact]
    public void WhoIsStoppedHeedsNobodyForAWhile()
    {
        Appear();
        _hero.StopAllActionInSecond(0.5f);
        _world.Step(20);
        _hero.StopAllActionInSecond(0.5f);
        _world.Input.Hold(Key.D);
        _world.Input.Hold(Key.Z);
        var place = _hero.Position2D;
        _world.Step(28);
        Assert.Equal((place, false), (_hero.Position2D, _hero.State.IsAttack));
        _world.Step(5);
        Assert.True(_hero.State.IsAttack);
    }

    [Theory]
    [InlineData(false, false, false)]
    [InlineData(true, false, true)]
    [InlineData(true, true, false)]
    public void WhereHeroesFightHeroesOnesOwnIsMarked(bool isFight, bool isEnemy, bool isMarked)
    {
        ModeManager.Instance.IsFightingMode = isFight;
        _hero.PlayerState.IsEnemy = isEnemy;
        _hero.GamePlayStart();
        Assert.Equal(isMarked, _hero.PlayerTag!.IsActive);
    }

    /// <summary>Rezidu stays crouched after an attack, until she moves.</summary>
    [Fact]
    public void RezidusGunsWorkFromACrouchToo()
    {
        Appear();
        _hero.LoadDataHero(new PlayerHero(1));
        _hero.UpdateInfo();
        _hero.SkeletonAnimation.Started.Add(entry => _played.Add(entry.Name));
        _hero.PlayerActionController.SetSitAttack();
        _hero.Object.GetInChildren<PlayerSpineView>()!.SitAnim = "sit";
        _played.Clear();
        _hero.PlayerState.IsSit = true;
        _world.Step(5);
        Press(Key.Z, 2);
        _world.Step(60);
        Press(Key.D, 5);
        Press(Key.Z, 2);
        Assert.Equal(["sit", "sit_attack", "sit", "run"], _played.Take(4));
        Assert.StartsWith("attack_a", _played[^1]);
    }

    [Theory]
    [InlineData("attack_a", Key.Z, Key.J, Key.PadWest)]
    [InlineData("jump_start", Key.Space, Key.PadSouth)]
    [InlineData("dash", Key.X, Key.K, Key.Shift, Key.MouseRight, Key.PadRightShoulder)]
    [InlineData("run", Key.D, Key.Right, Key.A, Key.Left, Key.PadLeft, Key.PadRight)]
    public void KeysMouseAndGamepadDoTheSame(string deed, params Key[] keys)
    {
        Appear();
        foreach (var key in keys)
        {
            _played.Clear();
            Press(key, 3);
            Assert.Contains(deed, _played);
            _world.Step(90);
        }
    }

    /// <summary>
    /// One press during each attack is enough to continue; after a pause the combo restarts. The end of a replaced
    /// attack must not end the new one.
    /// </summary>
    [Fact]
    public void BlowsFlowOn()
    {
        Appear();
        for (var frame = 0; frame < 200; frame++)
        {
            if (frame is 0 or 12 or 36 or 52 or 160) _world.Input.Hold(Key.Z);
            _world.Step();
            _world.Input.Release(Key.Z);
        }
        Assert.Equal(["attack_a", "attack_b", "attack_c", "attack_d", "attack_a"], _played.Where(name => name.StartsWith("attack")));
        Assert.False(_hero.State.IsAttack);
    }

    /// <summary>A combo continues if the next attack starts within a quarter of a second.</summary>
    [Theory]
    [InlineData(0.2f, "attack_b")]
    [InlineData(0.3f, "attack_a")]
    public void AComboWaitsAMoment(float seconds, string next)
    {
        Appear();
        Press(Key.Z, 2);
        _world.StepUntil(() => !_hero.State.IsAttack);
        _world.Step((int)(seconds * 60));
        Assert.True(_hero.PlayerActionController.StartAttack());
        Assert.Equal(next, _hero.SkeletonAnimation.CurrentAnimation(SpineController.AttackTrack));
    }

    /// <summary>Leaving the ground, even over an edge, ends the current attack and restarts the air combo.</summary>
    [Fact]
    public void EachFlightHasAComboOfItsOwn()
    {
        Appear();
        Press(Key.Space, 20);
        Press(Key.Z, 2);
        _world.StepUntil(() => !_hero.State.IsJumpAttack);
        _world.Step(5);
        Press(Key.Z, 6);
        Assert.Equal("air_attack_b", _played[^1]);
        Assert.True(_hero.State.IsJumpAttack);
        _hero.State.IsGrounded = true;
        _hero.State.IsGrounded = false;
        Assert.Equal((false, false), (_hero.State.IsJumpAttack, _hero.LinksHelperPlayer.AttackCollider!.IsActive));
        Assert.True(_hero.PlayerActionController.StartAttack());
        Assert.Equal("air_attack_a", _played[^1]);
    }

    /// <summary>Low obstacles don't block attacks. A blocked hero is stunned only briefly.</summary>
    [Theory]
    [InlineData(4, 1, true)]
    [InlineData(4, 3.8f, true)]
    [InlineData(4, 5.5f, false)]
    [InlineData(0.6f, 1, false)]
    public void AWallThrowsABladeBack(float height, float distance, bool isBlocked)
    {
        Appear();
        Template.FromText(FormattableString.Invariant(
            $"""<object layer="Ground" tag="ground"><BoxCollider size="0.5 {height}" offset="0 {height / 2}" /></object>"""))
            .Create(_hero.Transform.Position + new Vector3(distance, 0, 0), Quaternion.Identity);
        Press(Key.Z, 14);
        Assert.Equal((isBlocked, isBlocked), (_played.Contains("blocked"), _hero.IsStunned()));
        _world.Step(40);
        Assert.False(_hero.IsStunned() || _hero.State.IsAttack);
        Press(Key.A, 3);
        Assert.Equal("run", _played[^1]);
    }

    [Fact]
    public void NobodyActsWhileAppearingOrStunned()
    {
        Press(Key.Z, 2);
        Assert.Equal("appear", _hero.SkeletonAnimation.CurrentAnimation(SpineController.AppearTrack));
        Assert.DoesNotContain("attack_a", _played);
        Appear();
        _hero.Statuses.Request("one", UnitStatus.Stunned);
        _hero.Statuses.Request("other", UnitStatus.Stunned);
        _hero.Statuses.Release("one");
        Press(Key.Z, 30);
        Assert.DoesNotContain("attack_a", _played);
        _hero.Statuses.Release("other");
        Press(Key.Z, 2);
        Assert.Contains("attack_a", _played);
    }

    /// <summary>A dropped weapon falls straight down. A part severed by a hit flies in the hit's direction.</summary>
    [Fact]
    public void ADyingHeroDropsHisWeaponUntilHeIsRevived()
    {
        Appear();
        _hero.ESplitPart = "back";
        _hero.OnDead(-Vector3.UnitX);
        _world.StepUntil(() => _hero.SplitPart!.Object.IsActive);
        var weapon = _hero.SplitPart!.Object.Get<RigidBody>()!;
        Assert.Equal(0, weapon.Velocity.X);
        _hero.OnSplitPart(usePredefinedForce: true);
        Assert.True(weapon.Velocity.X < 0);
        Assert.Same(_hero.SplitPart!.Transform, _hero.SkeletonAnimation.Part("weapon")!.Driver);
        _hero.Revive();
        Assert.False(_hero.SplitPart.Object.IsActive);
        Assert.Null(_hero.SkeletonAnimation.Part("weapon")!.Driver);
    }

    [Theory]
    [InlineData("")]
    [InlineData("unknown")]
    public void AHeroWhoCantAppearIsReadyAtOnce(string animation)
    {
        Appear();
        _hero.SpineController.View.AnimAppear = animation;
        _hero.GamePlayStart();
        _world.Step(5);
        Press(Key.Z, 2);
        Assert.Equal("attack_a", _played[^1]);
    }

    [Fact]
    public void ASkillThatCantBeUsedCostsNothing()
    {
        Appear();
        var skill = new SceneObject("skill").Add<Strike>();
        _hero.PlayerActionController.AddSkillActive(skill);
        Press(Key.Space, 4);
        Press(Key.Q, 4);
        Assert.Equal((0, true), (skill.Uses, skill.IsReady));
        _world.Step(60);
        Press(Key.Q, 4);
        Assert.Equal((1, false), (skill.Uses, skill.IsReady));
        _hero.PlayerActionController.ResetAllCooldown();
        Assert.True(skill.IsReady);
    }

    /// <summary>The dash repeats after its cooldown. A skill pressed in the meantime is still used.</summary>
    [Fact]
    public void AHeldButtonGoesOnAskingForItsDeed()
    {
        Appear();
        var skill = new SceneObject("skill").Add<Strike>();
        _hero.PlayerActionController.AddSkillActive(skill);
        _world.Input.Hold(Key.X);
        _world.Input.Hold(Key.Q);
        _world.Step(2);
        Assert.True(_hero.PlayerState.IsDash);
        _world.Input.Release(Key.Q);
        _world.Step((int)(_hero.PlayerActionController.Dash.TimeCoolDown * 60) - 10);
        Press(Key.Q, 4);
        Assert.Equal((1, 1), (_played.Count(name => name == "dash"), skill.Uses));
        _world.Step(20);
        Assert.Equal(2, _played.Count(name => name == "dash"));
    }

    /// <summary>Being thrown prevents turning, and so do some skills that still allow walking.</summary>
    [Theory]
    [InlineData(true, false, true)]
    [InlineData(false, false, false)]
    [InlineData(true, true, false)]
    public void AHeroTurnsTheWayHeGoes(bool canFlip, bool isThrown, bool turns)
    {
        Appear();
        Press(Key.Space, 10);
        _world.Input.Hold(Key.Z);
        _world.Step(2);
        Assert.True(_hero.State.IsJumpAttack);
        _hero.CanFlip = canFlip;
        _hero.Movement.SetFall(isThrown);
        _world.Input.Hold(Key.A);
        _world.Step(2);
        Assert.Equal(turns, _hero.State.IsFacingLeft);
    }

    /// <summary>Ids that aren't active skills are ignored. The data belongs to the account, so a battle must not change it.</summary>
    [Fact]
    public void AHeroLearnsFromHisRecord()
    {
        var record = new PlayerHero(0) { Skills = { [4] = -1, [10] = 1, [11] = 1, [99] = 1 } };
        _hero.LoadDataHero(record);
        Assert.Equal([4, 10, 11, 99], record.Skills.Keys);
        Assert.Equal([(4, 0), (10, 1)], _hero.PlayerActionController.SkillActives.Select(skill => (skill.Skill.Id, skill.Level)));
    }

    /// <summary>Landing during a skill also allows air attacks again.</summary>
    [Fact]
    public void ASkillCanLeaveAHeroHisLegs()
    {
        Appear();
        Press(Key.Space, 5);
        (_hero.CanAirAtk, _hero.State.IsSkill) = (false, true);
        _world.Step(60);
        Assert.True(_hero.CanAirAtk);
        var place = _hero.Position2D.X;
        Press(Key.D, 30);
        Assert.True(_hero.Position2D.X > place + 1);
    }

    [Fact]
    public void ALandingCountsDuringASkillToo()
    {
        Appear();
        Press(Key.Space, 20);
        _hero.State.IsSkill = true;
        _world.Step(60);
        _hero.State.IsSkill = false;
        Press(Key.D, 5);
        Assert.Equal("run", _played[^1]);
        Press(Key.Space, 2);
        Assert.Contains("jump_start", _played[^2..]);
    }

    [Fact]
    public void ADashExactlyAtItsCooldownIsRefused()
    {
        Appear();
        var dash = _hero.PlayerActionController.Dash;
        Assert.True(dash.Execute());
        _world.Step((int)(dash.TimeCoolDown * 60));
        Assert.False(dash.Execute());
        _world.Step();
        Assert.True(dash.Execute());
        dash.Skill = null;
        Assert.Equal(1, dash.TimeCoolDown);
    }

    /// <summary>The jump keeps some of the speed, and the smoke trail continues for a second.</summary>
    [Fact]
    public void AJumpEndsADash()
    {
        Appear();
        var (dash, jump) = (_hero.PlayerActionController.Dash, _hero.PlayerActionController.Jump);
        var smoke = dash.Object.GetInChildren<ParticleEmitter>()!;
        dash.Execute();
        _world.Step(5);
        _hero.Movement.MoveVelocity = Vector2.Zero;
        jump.Execute();
        Assert.Equal((false, true), (_hero.PlayerState.IsDash, dash.IsEndDash));
        Assert.Equal(new Vector2(jump.JumpDashForce / 10, jump.JumpDashForce), _hero.Movement.MoveVelocity);
        _world.Step(55);
        Assert.True(smoke.IsPlaying);
        _world.Step(10);
        Assert.False(smoke.IsPlaying);
    }

    /// <summary>A jump during a dash keeps its speed. An interruption has to stop the hero even if the player still holds the movement key.</summary>
    [Theory]
    [InlineData(EffectId.None)]
    [InlineData(EffectId.Stun)]
    [InlineData(EffectId.Freeze)]
    [InlineData(EffectId.KnockCurve)]
    public void WhoIsStoppedInAJumpOutOfADashWalksNoFurther(EffectId effect)
    {
        _hero.LoadDataHero(new PlayerHero(0) { Skills = { [1] = 1 } });
        _hero.UpdateInfo();
        Appear();
        _world.Input.Hold(Key.D);
        Press(Key.X, 2);
        Press(Key.Space, 2);
        Assert.True(_hero.Movement.HaveForce(ForceType.X));
        if (effect == EffectId.None) _hero.PlayerActionController.GetSkill(SkillActiveSlot.Skill1)!.Execute();
        else _hero.EffectManager.AddEffect(Effects.Read($"effect_type {effect} duration 0.5 value -0.1"), Guid.NewGuid());
        _world.Step(20);
        Assert.Equal(Vector2.Zero, _hero.Movement.MoveInput);
    }

    /// <summary>The light trail is visible only during the somersault.</summary>
    [Fact]
    public void ASecondJumpDrawsLight()
    {
        Appear();
        var light = _hero.PlayerActionController.Jump.Object.GetInChildren<ParticleEmitter>()!;
        Press(Key.Space, 15);
        Assert.False(light.IsPlaying);
        Press(Key.Space, 5);
        Assert.True(light.IsPlaying);
        _world.StepUntil(() => _played[^1] != "double_jump");
        Assert.False(light.IsPlaying);
    }

    /// <summary>The player can switch heroes during a dash. The hero must be vulnerable after returning.</summary>
    [Fact]
    public void ADashThatIsCutShortLeavesHimWhole()
    {
        Appear();
        _hero.PlayerActionController.Dash.Execute();
        _world.StepUntil(() => !_hero.LinksHelper.AnimationCollider!.Enabled);
        _hero.Object.ActiveSelf = false;
        _hero.Object.ActiveSelf = true;
        Assert.True(_hero.LinksHelper.AnimationCollider!.Enabled);
        Assert.False(_hero.PlayerActionController.Dash.Object.GetInChildren<ParticleEmitter>()!.IsPlaying);
    }

    [Fact]
    public void NobodyHurtsWhoStrikesOutOfADash()
    {
        Appear();
        Assert.True(_hero.CanTakeHits);
        _world.Input.Hold(Key.X);
        _world.Step(3);
        _world.Input.Hold(Key.Z);
        _world.Step(8);
        Assert.Equal((true, false), (_hero.State.IsDashAttack, _hero.CanTakeHits));
        // The collider is enabled again a little later, so that damaging areas around the hero register a new contact.
        _world.StepUntil(() => !_hero.State.IsDashAttack);
        Assert.False(_hero.LinksHelper.AnimationCollider!.Enabled);
        _world.Step(2);
        Assert.True(_hero.LinksHelper.AnimationCollider!.Enabled);
    }

    [Fact]
    public void ABlowOutOfADashGoesItsOwnWay()
    {
        Appear();
        var ways = new List<float>();
        foreach (var key in new Key?[] { null, Key.D, Key.A })
        {
            _hero.SetPosition(new Vector3(8, _hero.Position2D.Y, 0));
            _hero.SetPlayerFlip(false);
            _world.Press(Key.X, 3);
            if (key is { } held) _world.Input.Hold(held);
            _world.Input.Hold(Key.Z);
            _world.StepUntil(() => _hero.State.IsDashAttack);
            var before = _hero.Position2D.X;
            _world.StepUntil(() => !_hero.State.IsDashAttack);
            ways.Add(_hero.Position2D.X - before);
            _world.Input.Release(Key.Z);
            if (key is { } done) _world.Input.Release(done);
            _world.Step(90);
        }
        Assert.All(ways, way => Assert.Equal(ways[0], way, 0.6f));
    }

    [Fact]
    public void AHeroWhoIsFadedOutIsGone()
    {
        Appear();
        var told = 0;
        BattleSignals.RemovePlayer.Listen(GameManager.Instance, () => told++);
        GameManager.Instance.StartPersistent(_hero.SetInvisiblePlayer(3));
        _world.Step(25);
        Assert.Equal((1, false), (told, _hero.Object.IsActive));
    }

    /// <summary>The direction depends on the touch relative to the joystick's centre, not on the position on the screen.</summary>
    [Theory]
    [InlineData(132, true)]
    [InlineData(252, false)]
    public void AHeroFollowsTheStickOnTheScreen(float x, bool isLeft)
    {
        Appear();
        World.Assets.Template("scenes/training/controls")!.Create();
        // The joystick appears with the first touch.
        _world.Input.PressAt(960, 540, pointer: 1);
        _world.Step(2);
        _world.Input.Lift(1);
        _world.Step(30);
        _hero.SetPlayerFlip(!isLeft);
        _world.Input.PressAt(x, 1080 - 188, pointer: 1);
        _world.Step(10);
        Assert.Equal((isLeft, "run"), (_hero.State.IsFacingLeft, _hero.SkeletonAnimation.CurrentAnimation(SpineController.MainTrack)));
        _world.Input.Lift(1);
        _world.Step(2);
        Assert.Equal(0, _hero.InputHandler.MoveInput);
    }

    [Fact]
    public void AClickOnAButtonIsNoBlow()
    {
        Appear();
        Template.FromText(
            """<object name="hud"><Canvas /><object name="button" anchor="center" size="200 200"><Image sprite="hud/jump" /><Button /></object></object>""")
            .Create();
        _world.Step(2);
        _world.Input.PressAt(960, 540);
        _world.Step(3);
        Assert.DoesNotContain("attack_a", _played);
        _world.Input.Lift();
        _world.Step();
        _world.Input.PressAt(200, 200);
        _world.Step(3);
        Assert.Contains("attack_a", _played);
    }

    [Fact]
    public void AComboOfHitsEndsSixSecondsAfterTheLast()
    {
        var told = new List<int>();
        BattleSignals.ComboHit.Listen(GameManager.Instance, combo => told.Add(combo.Total));
        var combo = _hero.ComboSystemHandler;
        combo.AddCombo();
        _world.Step(300);
        combo.AddCombo();
        _world.Step(355);
        Assert.Equal([1, 2], told);
        // The combo also ends while the hero is switched out.
        _hero.Object.ActiveSelf = false;
        _world.Step(10);
        Assert.Equal([1, 2, 0], told);
    }

    /// <summary>Checks many durations in each frame, because sums of frame times are inexact.</summary>
    [Fact]
    public void NothingIsLeftToWaitForOnlyWhenItIsOver()
    {
        var cooldown = new Cooldown();
        cooldown.Begin();
        for (var frame = 1; frame <= 600; frame++)
        {
            _world.Step();
            for (var tenths = 1; tenths < 100; tenths++) Assert.Equal(cooldown.IsOver(tenths / 10f), cooldown.GetRemaining(tenths / 10f) == 0);
        }
    }

    /// <summary>Replacing the skeleton's data must not register the listeners twice.</summary>
    [Fact]
    public void AHeroOfAnotherRecordIsHeardOnce()
    {
        Appear();
        _hero.LoadDataHero(new PlayerHero(1));
        _hero.UpdateInfo();
        var steps = new SceneObject("steps").Add<Strike>();
        _hero.PlayerActionController.AddSkillActive(steps);
        _hero.SpineController.SetAnimation(SpineController.AttackTrack, "attack_b");
        Assert.Equal(1, steps.Heard);
    }

    private void Appear() => _world.StepUntil(() => _hero.State.IsControlled);

    private void Press(Key key, int frames) => _world.Press(key, frames, then: 1);

    private sealed class Strike : BaseSkillActive
    {
        public Strike() => Skill = World.Assets.Get<SkillData>("conf/player/skill/Char_0/skill_1")!;

        public int Uses { get; private set; }

        public int Heard { get; private set; }

        protected override void Play()
        {
            Uses++;
            FinishSkill();
        }

        protected internal override void StartAnimationPlayer(TrackEntry entry) => Heard++;
    }
}
