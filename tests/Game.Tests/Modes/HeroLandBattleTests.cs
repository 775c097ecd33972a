namespace Eightfold.Tests;

public sealed class HeroLandBattleTests : IDisposable
{
    private readonly GameWorld _world = new();

    public void Dispose() => _world.Dispose();

    /// <summary>The hero of the land strikes back, and falls to one who is as strong as the stage asks.</summary>
    [Theory]
    [InlineData(110105, 0)]
    [InlineData(110105, 1)]
    [InlineData(110110, 0)]
    [InlineData(110110, 3)]
    public void TheHeroOfTheLandCanBeBeaten(int stage, int heroId)
    {
        var place = new LandStage(Land.OfHeroes[0], stage);
        DataSceneManager.Instance.SaveStage(place, battleId: 0);
        DataSceneManager.Instance.UserPlayData = new DataUserPlay { ListPlayerHero = [TrainingAccount.Hero(heroId, place.Rules!), TrainingAccount.Hero(heroId + 1, place.Rules!)] };
        (GameManager.Instance.IsActivedAutoAttack, GameManager.Instance.IsActivedAutoSkill) = (true, true);
        World.Scenes.Load(place.Land.Scene.ToString());
        _world.StepUntil(() => ManagerModeBase.Instance is { IsFinishGame: false });
        var (battle, struck) = (ManagerModeBase.Instance!, 0f);
        battle.HeroAI!.CharacterTriggerEvent.RegisterTrigger(CharacterEventType.OnDealDamageAll, (_, damage) => struck += damage!.Total);
        for (var second = 0; second < 120 && !battle.IsFinishGame; second++) _world.Step(60);
        Assert.Equal((true, true, true), (battle.IsWinGame, battle.HeroAI.State.IsDead, struck > 0));
    }
}
