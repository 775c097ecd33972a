using System.Numerics;

namespace Eightfold.Tests;

public sealed class HeroLandBattleTests : IDisposable
{
    private const int FirstDuelStage = 110105, LastDuelStage = 110110;

    private readonly GameWorld _world = new();

    public static IEnumerable<object[]> Duels =>
        Land.All.Where(land => land.HeroId >= 0).SelectMany(land => (int[])[FirstDuelStage, LastDuelStage], (land, stage) => (object[])[land.Name, stage]);

    public void Dispose() => _world.Dispose();

    /// <summary>
    /// The hero of each land hits back, and loses against two heroes on auto-play. These have the recommended power in
    /// the first duel, and one and a half times as much in the last.
    /// </summary>
    [Theory]
    [MemberData(nameof(Duels))]
    public void HeroOfLandCanBeBeaten(string land, int stage)
    {
        (GameManager.Instance.IsAutoAttackOn, GameManager.Instance.IsAutoSkillOn) = (true, true);
        var (battle, damageDealt) = (StartBattle(land, stage), 0f);
        battle.CurrentOpponent!.CombatEvents.Subscribe(CharacterEventType.OnDealDamageAll, (_, damage) => damageDealt += damage!.Total);
        for (var seconds = 0; seconds < 120 && !battle.IsFightInactive; seconds++) _world.Step(60);
        Assert.Equal((true, true, true), (battle.HasWon, battle.CurrentOpponent.State.IsDead, damageDealt > 0));
    }

    [Fact]
    public void DeathTogetherWithOpponentIsVictory()
    {
        var battle = StartBattle("Videvu", FirstDuelStage);
        foreach (var hero in (PlayerController[])[.. battle.PlayerTeam.Heroes, battle.CurrentOpponent!])
        {
            hero.Stats.Health.SetFraction(0);
            hero.OnDead(default);
        }
        _world.StepUntil(() => battle.IsFightInactive);
        Assert.True(battle.HasWon);
    }

    /// <summary>
    /// The opponent waits outside the view, so a marker shows the way. Some skills reach him from the player's starting
    /// position.
    /// </summary>
    [Fact]
    public void OpponentBecomesActiveWhenHitFromAfar()
    {
        var battle = StartBattle("Videvu", LastDuelStage);
        var opponent = battle.CurrentOpponent!;
        _world.Step(60);
        Assert.True(opponent.CanLoseHealth && opponent.Statuses.Has(UnitStatus.InputBlocked));
        Assert.True(World.Scenes.Find<OffscreenEnemyMarker>() is { Position.X: > 0 });
        HitOpponent(battle);
        _world.Step(2);
        Assert.False(opponent.Statuses.Has(UnitStatus.InputBlocked));
    }

    /// <summary>The opponent may follow the player's hero into a pit. If he didn't return, he couldn't be beaten any more.</summary>
    [Fact]
    public void OpponentReturnsFromPit()
    {
        var battle = StartBattle("Rudevav", FirstDuelStage);
        var opponent = battle.CurrentOpponent!;
        var pitX = Enumerable.Range((int)battle.Map.MapLeft + 2, 60).First(x => !Terrain.FindGround(new Vector2(x, 1), out _, 20, includePlatforms: false));
        opponent.SetPosition(new Vector3(battle.Map.GroundAt(pitX), 0));
        _world.StepUntil(() => opponent.State.IsGrounded);
        Assert.True(opponent.Movement.DropThroughPlatform());
        _world.StepUntil(() => opponent.Position2D.Y < -5);
        _world.StepUntil(() => opponent.State.IsGrounded);
    }

    /// <summary>Otherwise every hit on the opponent would count against the star for taking few hits.</summary>
    [Fact]
    public void StatisticsExcludeOpponent()
    {
        var battle = StartBattle("Videvu", FirstDuelStage);
        var opponent = battle.CurrentOpponent!;
        _world.StepUntil(() => opponent.CanLoseHealth && opponent.State.IsControlled);
        HitOpponent(battle);
        opponent.SkillController.GetSkill((int)SkillInput.Skill1)!.Execute();
        Assert.Equal((true, 0, 0), (opponent.Stats.Health.Fraction < 1, battle.Statistics.HitsTaken, battle.Statistics.SkillUses));
    }

    private static void HitOpponent(ManagerModeBase battle) =>
        battle.CurrentOpponent!.HitReceiver.Receive(new AttackerDamage { Attacker = battle.PlayerTeam.CurrentHero,
            DamageModifiers = [HeroBattle.CreateDamage(5)] });

    private ManagerModeBase StartBattle(string land, int stage)
    {
        var landStage = new LandStage(Land.ByName(land), stage);
        var (level, power) = (landStage.Rules!.ExpectedHeroLevel, landStage.Rules.RecommendedPower * (stage == LastDuelStage ? 3 : 2) / 2);
        landStage.SelectForBattle(battleId: 0);
        BattleParameters.Instance.PlayerTeam = new TeamData
        {
            Heroes = [TestHeroes.CreateHero(0, level, power), TestHeroes.CreateHero(1, level, power)]
        };
        World.Scenes.Load(landStage.Land.Scene.ToString());
        _world.StepUntil(() => ManagerModeBase.Instance is { IsFightInactive: false });
        return ManagerModeBase.Instance!;
    }
}
