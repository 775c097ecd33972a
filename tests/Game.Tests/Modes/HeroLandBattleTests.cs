using System.Numerics;

namespace Eightfold.Tests;

public sealed class HeroLandBattleTests : IDisposable
{
    private const int First = 110105, Last = 110110;

    private readonly GameWorld _world = new();

    public static IEnumerable<object[]> Duels =>
        Land.All.Where(land => land.HeroId >= 0).SelectMany(land => (int[])[First, Last], (land, stage) => (object[])[land.Name, stage]);

    public void Dispose() => _world.Dispose();

    /// <summary>
    /// The hero of each land hits back, and loses against two heroes on auto-play. These have the recommended power in
    /// the first duel, and one and a half times as much in the last.
    /// </summary>
    [Theory]
    [MemberData(nameof(Duels))]
    public void TheHeroOfTheLandCanBeBeaten(string land, int stage)
    {
        (GameManager.Instance.IsActivedAutoAttack, GameManager.Instance.IsActivedAutoSkill) = (true, true);
        var (battle, struck) = (Begin(land, stage), 0f);
        battle.HeroAI!.CharacterTriggerEvent.RegisterTrigger(CharacterEventType.OnDealDamageAll, (_, damage) => struck += damage!.Total);
        for (var seconds = 0; seconds < 120 && !battle.IsFinishGame; seconds++) _world.Step(60);
        Assert.Equal((true, true, true), (battle.IsWinGame, battle.HeroAI.State.IsDead, struck > 0));
    }

    [Fact]
    public void WhoFallsTogetherWithHimHasWon()
    {
        var battle = Begin("Videvu", First);
        foreach (var hero in (PlayerController[])[.. battle.UserInGame.Controllers, battle.HeroAI!])
        {
            hero.Stat.Health.SetPercent(0);
            hero.OnDead(default);
        }
        _world.StepUntil(() => battle.IsFinishGame);
        Assert.True(battle.IsWinGame);
    }

    /// <summary>Some skills reach the opponent from the player's starting position.</summary>
    [Fact]
    public void WhoIsStruckFromAfarStrikesBack()
    {
        var battle = Begin("Videvu", Last);
        var rival = battle.HeroAI!;
        _world.Step(60);
        Assert.True(rival.CanHurt && rival.Statuses.Has(UnitStatus.InputBlocked));
        Strike(battle);
        _world.Step(2);
        Assert.False(rival.Statuses.Has(UnitStatus.InputBlocked));
    }

    /// <summary>The opponent may follow the player's hero into a pit. If he didn't return, he couldn't be beaten any more.</summary>
    [Fact]
    public void WhoFollowsIntoAShaftStandsThereAgain()
    {
        var battle = Begin("Rudevav", First);
        var rival = battle.HeroAI!;
        var shaft = Enumerable.Range((int)battle.Map.MapLeft + 2, 60).First(x => !Terrain.FindGround(new Vector2(x, 1), out _, 20, platforms: false));
        rival.SetPosition(new Vector3(battle.Map.GroundAt(shaft), 0));
        _world.StepUntil(() => rival.State.IsGrounded);
        Assert.True(rival.Movement.DropThroughPlatform());
        _world.StepUntil(() => rival.Position2D.Y < -5);
        _world.StepUntil(() => rival.State.IsGrounded);
    }

    /// <summary>Otherwise every hit on the opponent would count against the star for taking few hits.</summary>
    [Fact]
    public void WhatTheHeroOfTheLandTakesAndDoesIsntTheirs()
    {
        var battle = Begin("Videvu", First);
        var rival = battle.HeroAI!;
        _world.StepUntil(() => rival.CanHurt && rival.State.IsControlled);
        Strike(battle);
        rival.SkillController.GetSkillActive((int)SkillInput.Skill1)!.Execute();
        Assert.Equal((true, 0, 0), (rival.Stat.Health.Percent < 1, battle.Statistics.HitsTaken, battle.Statistics.Skills));
    }

    private static void Strike(ManagerModeBase battle) =>
        battle.HeroAI!.TakeDamage.Execute(new DamageAttacker { Unit = battle.UserInGame.CurrentController, ListModifierDamage = [HeroBattle.CreateDamage(5)] });

    private ManagerModeBase Begin(string land, int stage)
    {
        var place = new LandStage(Land.ByName(land), stage);
        var (level, power) = (place.Rules!.HeroLevel, place.Rules.Power * (stage == Last ? 3 : 2) / 2);
        place.SelectForBattle(battleId: 0);
        DataSceneManager.Instance.UserPlayData = new DataUserPlay
        {
            ListPlayerHero = [TestHeroes.CreateHero(0, level, power), TestHeroes.CreateHero(1, level, power)]
        };
        World.Scenes.Load(place.Land.Scene.ToString());
        _world.StepUntil(() => ManagerModeBase.Instance is { IsFinishGame: false });
        return ManagerModeBase.Instance!;
    }
}
