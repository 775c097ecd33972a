using System.Numerics;

namespace Eightfold;

/// <summary>Starts a campaign stage without a server, with heroes of the required strength.</summary>
public static class StageStart
{
    /// <summary>Distance of the heroes' start position from the last arena.</summary>
    private const float BeforeArena = 1.5f;

    /// <summary>Delay before the scene is left. A result popup would have opened by then.</summary>
    private const float SecondsToWayBack = 2;

    /// <summary>Maps of the tower bosses.</summary>
    public static readonly Dictionary<EnemyIdEnum, string> TowerBosses = new()
    {
        [EnemyIdEnum.Vorazul] = "Tower_Vorazul", [EnemyIdEnum.BossTowerPhysic] = "Tower_Brandir", [EnemyIdEnum.BossTowerMagic] = "Tower_Numea",
    };

    /// <param name="isLastArena">Whether to start directly in front of the last arena, with all other fights skipped.</param>
    public static void Play(int fullStageId, IEnumerable<int> heroes, bool isLastArena = false) =>
        Play(fullStageId, heroes, Loaders.StageReward.Get(fullStageId)!.MapOverride, battle =>
        {
            if (isLastArena) GoToLastArena(battle);
        });

    /// <summary>Starts a fight against a tower boss, at the enemy level of the given stage.</summary>
    public static void Meet(EnemyIdEnum boss, int fullStageId, IEnumerable<int> heroes) =>
        Play(fullStageId, heroes, TowerBosses[boss], battle =>
        {
            var wave =
                $"TurnId,EnemyId,Level,Amount,SpawnType,HellGateId,IsMoveLeft\n0,{(int)boss},{battle.EnemyLevel},1,{SpawnType.PrePose},{(int)SpawnRow.Middle * SpawnPlaces.InRow},true";
            battle.Zones[^1].ListTurnEnemy = new SpawnPointEnemy(Sheet.Read(wave, nameof(Meet)));
            GoToLastArena(battle);
        });

    private static void Play(int fullStageId, IEnumerable<int> heroes, string ground, Action<ManagerModeBase> begin)
    {
        var (_, difficulty, map, number) = CampaignHelper.ExpandFullStageId(fullStageId);
        var stage = Loaders.StageReward.Get(fullStageId)!;
        DataSceneManager.Instance.SaveDataPVE(difficulty, map, number, battleId: 0, ground);
        DataSceneManager.Instance.UserPlayData = new DataUserPlay { ListPlayerHero = [.. heroes.Select(hero => TrainingAccount.Hero(hero, stage))] };
        const string Scene = nameof(NameScene.gameplayPVEMode);
        var chosenIn = World.Scenes.Current.Name;
        World.Scenes.Load(Scene, () =>
        {
            World.Assets.Template($"scenes/{Scene}")!.Create();
            begin(ManagerModeBase.Instance!);
            ManagerModeBase.Instance!.StartForLife(LeadBack(ManagerModeBase.Instance!, chosenIn));
        });
    }

    /// <summary>Without a server, no result is shown after the battle. So this returns to the scene from which it was started.</summary>
    private static IEnumerator<Wait> LeadBack(ManagerModeBase battle, string chosenIn)
    {
        do
        {
            yield return Wait.For(() => IsLeftAlone(battle));
            yield return Wait.RealSeconds(SecondsToWayBack);
        }
        while (!IsLeftAlone(battle));
        World.Scenes.Load(chosenIn);
    }

    private static bool IsLeftAlone(ManagerModeBase battle) =>
        battle.IsFinishGame && battle.TotalTimePlay > 0 && GameApp.IsGamePause
            && MainMenuCanvas.Instance!.ControllerPanel.CurrentWindow == MainMenuPanelType.None;

    private static void GoToLastArena(ManagerModeBase battle)
    {
        foreach (var zone in battle.Zones[..^1]) zone.NoCountDie = true;
        foreach (var hero in battle.UserInGame.Controllers)
            hero.SetPosition(new Vector3(battle.Map.OnGround(battle.Zones[^1].Arena.Left - BeforeArena), 0));
    }
}
