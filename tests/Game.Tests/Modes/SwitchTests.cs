/*
 * Runs a battle with heroes 0 and 1, each with a pet, and switches between them. The constructor
 * sets the team, loads the scene and waits until the first hero can be controlled; tests then
 * press Tab through Press and step the world until the effect shows. Hero means whoever is on the
 * field at that moment, so tests keep the first hero in a variable before they switch. Dispose
 * also fails a test if the world has collected complaints.
 */
using System.Numerics;

namespace Eightfold.Tests;

/// <summary>Switching between the two heroes of a battle.</summary>
public sealed class SwitchTests : IDisposable
{
    private readonly GameWorld _world = new();

    public SwitchTests()
    {
        LanguageManager.Instance.SetLanguage(LanguageType.English);
        // The formation must be in place before the scene loads, because the battle takes its team
        // from it.
        DataAccountPlayer.PlayerHeroes = new PlayerHeroes { Heroes = [WithPet(0), WithPet(1)], Formation = { [TypeMode.PVEMode] = [0, 1] } };
        World.Scenes.Load(nameof(SceneName.gameplayPVEMode));
        _world.StepUntil(() => ManagerModeBase.Instance is { IsFinishGame: false } && Hero.State.IsControlled);
    }

    private static PlayerHero WithPet(int heroId) => new(heroId) { Pets = [new Pet { PetId = 1, Level = 1 }] };

    private static ManagerPVEMode Battle => (ManagerPVEMode)ManagerModeBase.Instance!;

    private static PlayerController Hero => Battle.UserInGame.CurrentController;

    public void Dispose()
    {
        Assert.Empty(_world.Complaints);
        _world.Dispose();
    }

    [Fact]
    public void TheOtherHeroComesWithASkillAndWithHisOwnHealthAndNeedsTimeToLeave()
    {
        var first = Hero;
        // Half health and facing left differ from the defaults, so the check below can tell that
        // the direction is taken over while health is not.
        first.Stat.Health.SetPercent(0.5f);
        first.SetPlayerFlip(true);
        Press();
        var second = Hero;
        Assert.Equal((0, 1, true, 1), (first.Id, second.Id, second.State.IsFacingLeft, second.Stat.Health.Percent));
        Assert.InRange(second.Position2D.X - first.Position2D.X, -1, 1);
        _world.Step(2);
        // The pets change places within two steps, well before the check that the first hero has
        // gone.
        Assert.Equal((false, true), (first.PetController!.Object.IsActive, second.PetController!.Object.IsActive));
        _world.StepUntil(() => second.State.IsSkill);
        _world.Step(60);
        Assert.False(first.Object.IsActive);

        _world.StepUntil(() => !second.State.IsSkill);
        // The cooldown is still running after the skill, so this press has no effect.
        Press();
        Assert.Same(second, Hero);
        _world.StepUntil(() => Battle.SwitchPlayer.CalculateRemainTimeCooldown() == 0 && second.State is { IsGrounded: true, IsSkill: false });
        Press();
        _world.StepUntil(() => first.State.IsControlled);
        // Three presses, but two switches: the refused one isn't counted. The first hero still has
        // the half health with which he left.
        Assert.Equal((first, 0.5f, 2), (Hero, first.Stat.Health.Percent, Battle.SwitchPlayer.NumberSwitchHero));
        Assert.Equal((true, false), (first.PetController!.Object.IsActive, second.PetController!.Object.IsActive));
    }

    /// <summary>Each hero has his own combo. When that of the waiting hero ends, the counter stays visible.</summary>
    [Fact]
    public void TheComboOfWhoFightsStaysInSight()
    {
        var hits = World.Scenes.Find<ControlUIPVE>()!.Object.Child("comboHit")!;
        Hero.ComboSystemHandler.AddCombo();
        Press();
        // At the second check the first combo is about 480 steps old and the second 240. The
        // counter must follow the second, which in turn has ended when it is about 480 steps old.
        _world.Step(240);
        Hero.ComboSystemHandler.AddCombo();
        _world.Step(240);
        Assert.True(hits.ActiveSelf);
        _world.Step(240);
        Assert.False(hits.ActiveSelf);
    }

    [Fact]
    public void OnlyTheDeathOfBothEndsTheBattle()
    {
        var first = Hero;
        Kill();
        // The other hero steps in without a key press.
        Assert.Equal((1, false), (Hero.Id, Battle.IsFinishGame));
        _world.StepUntil(() => Hero.State is { IsControlled: true, IsSkill: false });
        // A dead hero can't be brought back, so this press changes nothing.
        Press();
        Assert.NotSame(first, Hero);
        Kill();
        Assert.True(Battle.IsFinishGame);
    }

    /// <summary>Healing continues while the hero waits. The time of stat bonuses stops.</summary>
    [Fact]
    public void WoundsCloseOffTheField()
    {
        var first = Hero;
        Press();
        _world.StepUntil(() => !first.Object.IsActive);
        first.Stat.Health.SetPercent(0.5f);
        // The healing gives 10 every 0.5 seconds for 1 second, so 20 in total. The 90 steps below
        // are 1.5 seconds, enough for both effects to run out if time counted for both; only the
        // stat bonus is still there.
        foreach (var effect in (string[])["Healing value 10 tick 0.5", "StatChanger stat_id PhysicalDamage value 10"])
            first.EffectManager.AddEffect(Effects.Parse($"duration 1 effect_type {effect}"), Guid.NewGuid());
        var previousHealth = first.Stat.Health.Value;
        _world.Step(90);
        Assert.Equal(previousHealth + 20, first.Stat.Health.Value, 0.01f);
        Assert.Equal(EffectId.StatChanger, Assert.Single(first.EffectManager.Effects).EffectTypeId);
    }

    /// <summary>This includes a hero who is switched while he reappears after a fall.</summary>
    [Fact]
    public void NothingHurtsWhoHasLeft()
    {
        var first = Hero;
        first.SetPosition(first.Transform.Position with { Y = -10 });
        // Only 0.1 seconds of the appear animation remain, so it would end while the hero is
        // already leaving.
        _world.StepUntil(() => first.SkeletonAnimation.Current(SpineController.AppearTrack) is { } appears && appears.Time > appears.LengthSeconds - 0.1f);
        Battle.SwitchPlayer.Switch(useSwitchSkill: false);
        _world.Step(60);
        Assert.Equal((false, false), (first.Object.IsActive, first.CanHurt));
    }

    /// <summary>The trail of his last attack must not appear again.</summary>
    [Fact]
    public void WhatAHeroLeftInTheAirIsGoneWhenHeReturns()
    {
        var first = Hero;
        _world.Input.Hold(Key.Z);
        _world.StepUntil(() => first.Object.GetInChildren<SlashTrail>() is not null);
        _world.Input.Release(Key.Z);
        Press();
        _world.StepUntil(() => !first.Object.IsActive);
        // The object is reactivated directly, without a second switch, so the check sees just what
        // stayed attached to it.
        first.Object.ActiveSelf = true;
        Assert.Null(first.Object.GetInChildren<SlashTrail>());
    }

    /// <summary>The key press is buffered until the hero lands. The dash with which he leaves counts as his own.</summary>
    [Fact]
    public void AnEarlyPressOfAHeroWhoLandsIsEnough()
    {
        var first = Hero;
        _world.Press(Key.Space, 3);
        // Waits until the hero is falling and less than 1 unit above the ground, late enough for
        // the buffered press to survive until he lands.
        _world.StepUntil(() => Hero.Movement.MoveVelocity.Y < -0.2f && Hero.Position2D.Y - Hero.FindLandableSpawnPos(Hero.Position2D).Y < 1);
        Assert.False(first.State.IsGrounded);
        Press();
        _world.Step(10);
        Assert.NotSame(first, Hero);
        Assert.Equal((1, 0), (CountDashes(first), CountDashes(Hero)));

        // A hero without an entry has done nothing yet and counts as 0.
        static int CountDashes(PlayerController hero) =>
            Battle.TrackingByHero.TryGetValue(hero, out var deeds) ? deeds.Get(BattleEndTrackingParam.DashCount) : 0;
    }

    /// <summary>The leaving hero dashes into the next arena. Its barriers must not close in front of the active hero.</summary>
    [Fact]
    public void OnlyTheHeroOnTheFieldWakesAnArena()
    {
        var arena = Battle.Zones[0];
        // Half a unit before the left edge and facing right, the leaving hero's dash carries him
        // across the border.
        Hero.SetPosition(new Vector3(Battle.Map.GroundAt(arena.Arena.Left - 0.5f), 0));
        Hero.SetPlayerFlip(false);
        _world.Step(10);
        Press();
        _world.StepUntil(() => Hero.State is { IsControlled: true, IsSkill: false, IsGrounded: true });
        Assert.False(arena.IsStarted);
        // The active hero now walks in himself, which has to start the arena. A second later he
        // must be inside the barrier, not shut out by it.
        _world.Input.Hold(Key.D);
        _world.StepUntil(() => arena.IsStarted);
        _world.Input.Release(Key.D);
        _world.Step(60);
        Assert.True(Hero.Position2D.X > arena.Arena.Left);
    }

    [Fact]
    public void NothingIsLeftOfWhatWasPressedInAPause()
    {
        Battle.PauseGame();
        // The tuple below covers a switch, a jump, an attack, a dash and a skill. None of them may
        // start in the 15 steps after the panel is closed.
        foreach (var key in (ReadOnlySpan<Key>)[Key.Space, Key.Z, Key.X, Key.D1, Key.Tab]) _world.Press(key, 2, then: 1);
        MainMenuCanvas.Instance!.ControllerPanel.GetCurrentPanel()!.Close();
        var hero = Hero;
        _world.Step(15);
        Assert.Equal((hero, true, false, false, false), (Hero, hero.State.IsGrounded, hero.State.IsAttack, hero.PlayerState.IsDash, hero.State.IsSkill));
    }

    private static void Kill()
    {
        // Skips the damage calculation: health is emptied first, then the death is reported
        // directly.
        Hero.Stat.Health.SetPercent(0);
        Hero.OnDead(default);
    }

    /// <summary>The hint disappears once the player has switched heroes.</summary>
    [Fact]
    public void WhoChangesHeroesIsNotTaughtToAnyMore()
    {
        var previousBattle = Battle;
        DataAccountPlayer.PlayerCampaign = new PlayerCampaign { Stage = 110103 };
        DataSceneManager.Instance.SaveDataPVE(DifficultLevel.Normal, mapId: 1, stageId: 4, battleId: 0, "Forest_1");
        World.Scenes.Load(nameof(SceneName.gameplayPVEMode));
        // The constructor has already started a battle, so the wait must rule out that old
        // instance, which would meet the other conditions at once.
        _world.StepUntil(() => ManagerModeBase.Instance is { IsFinishGame: false } battle && battle != previousBattle && Hero.State.IsControlled);
        var words = World.Scenes.Find<BoardDisplayTutorial>()!.Object.Child("words")!.Get<Group>()!;
        _world.Input.Hold(Key.D);
        // The hint must be fully visible first, or its absence at the end would prove nothing.
        _world.StepUntil(() => words.Alpha == 1);
        _world.Input.Release(Key.D);
        Press();
        Assert.Equal(1, Battle.SwitchPlayer.NumberSwitchHero);
        _world.StepUntil(() => Hero.State.IsControlled);
        _world.Step(60);
        Assert.Equal(0, words.Alpha);
    }

    private void Press() => _world.Press(Key.Tab, 2, then: 1);
}
