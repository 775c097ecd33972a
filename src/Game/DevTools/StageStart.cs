using System.Numerics;

namespace Eightfold;

/// <summary>Begins a stage of the campaign with heroes who are as strong as it asks for, without asking a server.</summary>
public static class StageStart
{
    /// <summary>He walks in from here.</summary>
    private const float BeforeArena = 1.5f;

    /// <param name="isLastArena">It begins before that one, and nobody else counts: for those who want to meet the boss.</param>
    public static void Play(int fullStageId, IEnumerable<int> heroes, bool isLastArena = false)
    {
        var (_, difficulty, map, number) = CampaignHelper.ExpandFullStageId(fullStageId);
        var stage = Loaders.StageReward.Get(fullStageId)!;
        DataSceneManager.Instance.SaveDataPVE(difficulty, map, number, battleId: 0, stage.MapOverride);
        DataSceneManager.Instance.UserPlayData = new DataUserPlay { ListPlayerHero = [.. heroes.Select(hero => TrainingAccount.Hero(hero, stage))] };
        const string Scene = nameof(NameScene.gameplayPVEMode);
        World.Scenes.Load(Scene, () =>
        {
            World.Assets.Template($"scenes/{Scene}")!.Create();
            if (isLastArena) GoToLastArena(ManagerModeBase.Instance!);
        });
    }

    private static void GoToLastArena(ManagerModeBase battle)
    {
        foreach (var zone in battle.Zones[..^1]) zone.NoCountDie = true;
        foreach (var hero in battle.UserInGame.Controllers)
            hero.SetPosition(new Vector3(battle.Map.OnGround(battle.Zones[^1].Arena.Left - BeforeArena), 0));
    }
}
