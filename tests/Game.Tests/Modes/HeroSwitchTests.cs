/*
 * Checks how two heroes take turns in a campaign battle: what each keeps while he waits, when a
 * switch is refused or delayed, and how the battle goes on after a death. The constructor sets up
 * the account and starts the battle, so each test begins with hero 0 under control. Tests then
 * press the switch key or call the switch directly, and step the world until the state they need
 * is reached. The active hero is looked up anew on each access, so a test has to store the first
 * one before it switches.
 */
using System.Numerics;

namespace Eightfold.Tests;

/// <summary>Switching between the two heroes of a battle.</summary>
public sealed class HeroSwitchTests : IDisposable
{
    /// <summary>
    /// The test framework creates a new instance of this class for each test, so no battle is
    /// shared between tests.
    /// </summary>
    private readonly GameWorld _world = new();

    public HeroSwitchTests()
    {
        LanguageManager.Instance.SetLanguage(LanguageType.English);
        // The account has to be filled before the scene loads. The order of the formation makes
        // hero 0 start and hero 1 wait, and both need a pet because a test compares their pets.
        DataAccountPlayer.PlayerHeroes = new PlayerHeroes { Heroes = [CreateHeroWithPet(0), CreateHeroWithPet(1)],
            Formations = { [TypeMode.PVEMode] = [0, 1] } };
        World.Scenes.Load(nameof(SceneName.gameplayPVEMode));
        _world.StepUntil(() => ManagerModeBase.Instance is { IsFightInactive: false } && Hero.State.IsControlled);
    }

    private static PlayerHero CreateHeroWithPet(int heroId) => new(heroId) { Pets = [new Pet { PetId = 1, Level = 1 }] };

    private static ManagerPVEMode Battle => (ManagerPVEMode)ManagerModeBase.Instance!;

    /// <summary>
    /// Refers to another object after a switch. Code that means the hero who has left needs a
    /// stored reference.
    /// </summary>
    private static PlayerController Hero => Battle.PlayerTeam.CurrentHero;

    public void Dispose()
    {
        // Problems logged during a test make it fail, even if its own assertions hold.
        Assert.Empty(_world.LoggedProblems);
        _world.Dispose();
    }

    [Fact]
    public void SecondHeroEntersWithSkillAndOwnHealth()
    {
        var first = Hero;
        // Half health and the turn to the left differ from a fresh hero's state. The second hero
        // must take over the direction, but not the health.
        first.Stats.Health.SetFraction(0.5f);
        first.SetFacingLeft(true);
        PressSwitchKey();
        var second = Hero;
        Assert.Equal((0, 1, true, 1), (first.Id, second.Id, second.State.IsFacingLeft, second.Stats.Health.Fraction));
        Assert.InRange(second.Position2D.X - first.Position2D.X, -1, 1);
        _world.Step(2);
        Assert.Equal((false, true), (first.PetController!.Object.IsActive, second.PetController!.Object.IsActive));
        _world.StepUntil(() => second.State.IsUsingSkill);
        _world.Step(60);
        Assert.False(first.Object.IsActive);

        _world.StepUntil(() => !second.State.IsUsingSkill);
        // The skill is over, but the cooldown isn't, so this press must change nothing. It doesn't
        // count as a switch either: the total below is 2 after three presses.
        PressSwitchKey();
        Assert.Same(second, Hero);
        _world.StepUntil(() => Battle.HeroSwitch.GetRemainingCooldown() == 0 && second.State is { IsGrounded: true, IsUsingSkill: false });
        PressSwitchKey();
        _world.StepUntil(() => first.State.IsControlled);
        Assert.Equal((first, 0.5f, 2), (Hero, first.Stats.Health.Fraction, Battle.HeroSwitch.SwitchCount));
        Assert.Equal((true, false), (first.PetController!.Object.IsActive, second.PetController!.Object.IsActive));
    }

    /// <summary>Each hero has his own combo. When that of the waiting hero ends, the counter stays visible.</summary>
    [Fact]
    public void ComboOfActiveHeroStaysVisible()
    {
        var comboCounter = World.Scenes.Find<ControlUIPVE>()!.Object.Child("comboHit")!;
        Hero.ComboCounter.AddHit();
        PressSwitchKey();
        _world.Step(240);
        // This hit belongs to the second hero, four seconds after that of the first. At the next
        // check it is four seconds old and the first one eight, so only the second combo can keep
        // the counter visible. After four more seconds, it has ended too.
        Hero.ComboCounter.AddHit();
        _world.Step(240);
        Assert.True(comboCounter.ActiveSelf);
        _world.Step(240);
        Assert.False(comboCounter.ActiveSelf);
    }

    [Fact]
    public void BattleEndsWhenBothHeroesAreDead()
    {
        var first = Hero;
        KillActiveHero();
        // No step is needed in between: the death itself brings in the second hero.
        Assert.Equal((1, false), (Hero.Id, Battle.IsFightInactive));
        _world.StepUntil(() => Hero.State is { IsControlled: true, IsUsingSkill: false });
        // The first hero is dead, so the key must not bring him back.
        PressSwitchKey();
        Assert.NotSame(first, Hero);
        KillActiveHero();
        Assert.True(Battle.IsFightInactive);
    }

    /// <summary>Healing continues while the hero waits. The time of stat bonuses stops.</summary>
    [Fact]
    public void WaitingHeroIsHealedAndKeepsBonuses()
    {
        var first = Hero;
        PressSwitchKey();
        _world.StepUntil(() => !first.Object.IsActive);
        first.Stats.Health.SetFraction(0.5f);
        // Both effects last one second. Healing ticks twice in that time, which gives 2 * 10 = 20
        // health. After the 1.5 seconds below it is gone, while the stat bonus remains because its
        // time stands still.
        foreach (var effect in (string[])["Healing value 10 tick 0.5", "StatChanger stat_id PhysicalDamage value 10"])
            first.EffectManager.AddEffect(Effects.Parse($"duration 1 effect_type {effect}"), Guid.NewGuid());
        var previousHealth = first.Stats.Health.Value;
        _world.Step(90);
        Assert.Equal(previousHealth + 20, first.Stats.Health.Value, 0.01f);
        Assert.Equal(EffectId.StatChanger, Assert.Single(first.EffectManager.Effects).Id);
    }

    /// <summary>This includes a hero who is switched while he reappears after a fall.</summary>
    [Fact]
    public void WaitingHeroIsInvulnerable()
    {
        var first = Hero;
        first.SetPosition(first.Transform.Position with { Y = -10 });
        // Waits for the last tenth of a second of the animation, so that it would end just after
        // the switch. The end of his reappearance must not make the waiting hero vulnerable again.
        _world.StepUntil(() => first.SkeletonAnimation.CurrentEntry(UnitAnimator.AppearTrack) is { } appears && appears.Time > appears.LengthSeconds - 0.1f);
        Battle.HeroSwitch.Switch(useSwitchSkill: false);
        _world.Step(60);
        Assert.Equal((false, false), (first.Object.IsActive, first.CanLoseHealth));
    }

    /// <summary>The trail of his last attack must not appear again.</summary>
    [Fact]
    public void SlashTrailIsRemovedWhenHeroLeaves()
    {
        var first = Hero;
        _world.Input.Hold(Key.Z);
        _world.StepUntil(() => first.Object.GetInChildren<SlashTrail>() is not null);
        _world.Input.Release(Key.Z);
        PressSwitchKey();
        _world.StepUntil(() => !first.Object.IsActive);
        // Reactivates him by hand, as a return to battle would, so that a leftover trail would be
        // found.
        first.Object.ActiveSelf = true;
        Assert.Null(first.Object.GetInChildren<SlashTrail>());
    }

    /// <summary>The key press is buffered until the hero lands. The dash with which he leaves counts as his own.</summary>
    [Fact]
    public void SwitchInAirIsBufferedUntilLanding()
    {
        var first = Hero;
        _world.Press(Key.Space, 3);
        // He is falling and less than one unit above the ground, so he lands within the ten steps
        // after the key press.
        _world.StepUntil(() => Hero.Movement.Velocity.Y < -0.2f && Hero.Position2D.Y - Hero.FindStandingPosition(Hero.Position2D).Y < 1);
        Assert.False(first.State.IsGrounded);
        PressSwitchKey();
        _world.Step(10);
        Assert.NotSame(first, Hero);
        Assert.Equal((1, 0), (CountDashes(first), CountDashes(Hero)));

        // A hero without any recorded actions counts as zero dashes.
        static int CountDashes(PlayerController hero) =>
            Battle.AnalyticsByHero.TryGetValue(hero, out var actions) ? actions.GetValue(BattleMetric.DashCount) : 0;
    }

    /// <summary>The leaving hero dashes into the next arena. Its barriers must not close in front of the active hero.</summary>
    [Fact]
    public void OnlyActiveHeroStartsArena()
    {
        var zone = Battle.Arenas[0];
        // Half a unit before the arena, facing it, so that the leaving hero's dash crosses the
        // edge.
        Hero.SetPosition(new Vector3(Battle.Map.GroundAt(zone.Arena.Left - 0.5f), 0));
        Hero.SetFacingLeft(false);
        _world.Step(10);
        PressSwitchKey();
        _world.StepUntil(() => Hero.State is { IsControlled: true, IsUsingSkill: false, IsGrounded: true });
        Assert.False(zone.IsStarted);
        _world.Input.Hold(Key.D);
        _world.StepUntil(() => zone.IsStarted);
        _world.Input.Release(Key.D);
        // Gives the barriers a second to close. The hero who triggered them must end up inside.
        _world.Step(60);
        Assert.True(Hero.Position2D.X > zone.Arena.Left);
    }

    /// <summary>
    /// Key presses are buffered in battle, so those made during a pause could take effect once it
    /// ends. The steps after closing the menu would reveal this.
    /// </summary>
    [Fact]
    public void InputDuringPauseHasNoEffect()
    {
        Battle.PauseGame();
        foreach (var key in (ReadOnlySpan<Key>)[Key.Space, Key.Z, Key.X, Key.D1, Key.Tab]) _world.Press(key, 2, framesAfterRelease: 1);
        MainMenuCanvas.Instance!.Panels.GetCurrentPanel()!.Close();
        var hero = Hero;
        _world.Step(15);
        Assert.Equal((hero, true, false, false, false),
            (Hero, hero.State.IsGrounded, hero.State.IsAttacking, hero.PlayerState.IsDashing, hero.State.IsUsingSkill));
    }

    /// <summary>
    /// Skips the damage calculation and takes effect at once, so callers can check the result
    /// without a step.
    /// </summary>
    private static void KillActiveHero()
    {
        Hero.Stats.Health.SetFraction(0);
        Hero.OnDead(default);
    }

    /// <summary>The hint disappears once the player has switched heroes. In the air, pressing the key isn't enough.</summary>
    [Fact]
    public void SwitchHintDisappearsAfterSwitch()
    {
        // The battle from the constructor already meets the other conditions of the wait below.
        // Without this comparison, the test would go on in the old battle.
        var previousBattle = Battle;
        DataAccountPlayer.PlayerCampaign = new PlayerCampaign { NewestClearedStage = 110103 };
        BattleParameters.Instance.PrepareCampaign(DifficultyLevel.Normal, mapId: 1, stageId: 4, battleId: 0, "Forest_1");
        World.Scenes.Load(nameof(SceneName.gameplayPVEMode));
        _world.StepUntil(() => ManagerModeBase.Instance is { IsFightInactive: false } battle && battle != previousBattle && Hero.State.IsControlled);
        var hint = World.Scenes.Find<LessonPanel>()!.Object.Child("words")!.Get<UiGroup>()!;
        _world.Input.Hold(Key.D);
        _world.StepUntil(() => hint.Alpha == 1);
        _world.Input.Release(Key.D);
        _world.Press(Key.Space, 2, framesAfterRelease: 5);
        // Unlike a press shortly before landing, this one comes early in the jump and has expired
        // when the hero lands. The count stays 0, and the hint stays visible.
        PressSwitchKey();
        _world.StepUntil(() => Hero.State.IsGrounded);
        _world.Step(60);
        Assert.Equal((0, 1f), (Battle.HeroSwitch.SwitchCount, hint.Alpha));
        PressSwitchKey();
        Assert.Equal(1, Battle.HeroSwitch.SwitchCount);
        _world.StepUntil(() => Hero.State.IsControlled);
        _world.Step(60);
        Assert.Equal(0, hint.Alpha);
    }

    /// <summary>
    /// Steps the world as well, so the switch has already happened when this returns, provided that
    /// it was allowed.
    /// </summary>
    private void PressSwitchKey() => _world.Press(Key.Tab, 2, framesAfterRelease: 1);
}
