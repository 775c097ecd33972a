namespace Eightfold.Tests;

public sealed class HeroLandBattleTests : IDisposable
{
    private readonly GameWorld _world = new();

    public static IEnumerable<object[]> Duels => Land.All.Where(land => land.HeroId >= 0).SelectMany(land => (int[])[110105, 110110], (land, stage) => (object[])[land.Name, stage]);

    public void Dispose() => _world.Dispose();

    /// <summary>The hero of each land strikes back, and falls to two who are as strong as the stage asks, though they fight by themselves.</summary>
    [Theory]
    [MemberData(nameof(Duels))]
    public void TheHeroOfTheLandCanBeBeaten(string land, int stage)
    {
        var place = new LandStage(Land.Named(land), stage);
        DataSceneManager.Instance.SaveStage(place, battleId: 0);
        DataSceneManager.Instance.UserPlayData = new DataUserPlay { ListPlayerHero = [TrainingAccount.Hero(0, place.Rules!), TrainingAccount.Hero(1, place.Rules!)] };
        (GameManager.Instance.IsActivedAutoAttack, GameManager.Instance.IsActivedAutoSkill) = (true, true);
        World.Scenes.Load(place.Land.Scene.ToString());
        _world.StepUntil(() => ManagerModeBase.Instance is { IsFinishGame: false });
        var (battle, struck, seconds) = (ManagerModeBase.Instance!, 0f, 0);
        battle.HeroAI!.CharacterTriggerEvent.RegisterTrigger(CharacterEventType.OnDealDamageAll, (_, damage) => struck += damage!.Total);
        for (; seconds < 120 && !battle.IsFinishGame; seconds++) _world.Step(60);
        Console.WriteLine($"DUEL {land} {stage} won {battle.IsWinGame} {seconds} s, left {string.Join(' ', battle.UserInGame.Controllers.Select(hero => hero.Stat.Health.Percent.ToString("0.00")))} rival {battle.HeroAI.Stat.Health.Percent:0.00}");
        Assert.Equal((true, true, true), (battle.IsWinGame, battle.HeroAI.State.IsDead, struck > 0));
    }
}
