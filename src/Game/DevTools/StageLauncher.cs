using System.Numerics;

namespace Eightfold;

/// <summary>Starts a campaign stage without a server, with heroes of the required strength.</summary>
public static class StageLauncher
{
    /// <summary>Distance of the heroes' start position from the last arena.</summary>
    private const float ArenaOffsetX = 1.5f;

    /// <summary>Delay before the scene is left, so that a result popup has time to open.</summary>
    private const float ReturnDelaySeconds = 2;

    /// <summary>Maps of the tower bosses.</summary>
    public static readonly Dictionary<EnemyIdEnum, string> TowerBossMaps = new()
    {
        [EnemyIdEnum.Vorazul] = "Tower_Vorazul", [EnemyIdEnum.BossTowerPhysic] = "Tower_Brandir", [EnemyIdEnum.BossTowerMagic] = "Tower_Numea",
    };

    /// <param name="startsAtLastArena">Whether to start directly in front of the last arena, with all other fights skipped.</param>
    public static void StartStage(int fullStageId, IEnumerable<int> heroIds, bool startsAtLastArena = false) =>
        StartStage(fullStageId, heroIds, AssetPaths.StageDefinition.Get(fullStageId)!.MapOverride, battle =>
        {
            if (startsAtLastArena) GoToLastArena(battle);
        });

    /// <summary>Starts a fight against a tower boss, at the enemy level of the given stage.</summary>
    public static void StartTowerBoss(EnemyIdEnum boss, int fullStageId, IEnumerable<int> heroIds) =>
        StartStage(fullStageId, heroIds, TowerBossMaps[boss], battle =>
        {
            var wave =
                "TurnId,EnemyId,Level,Amount,SpawnType,HellGateId,IsMoveLeft\n"
                + $"0,{(int)boss},{battle.EnemyLevel},1,{SpawnType.PrePose},{(int)SpawnRow.Middle * SpawnPositions.PositionsPerRow},true";
            battle.Arenas[^1].WavePlan = new ZoneSpawn(Sheet.Read(wave, nameof(StartTowerBoss)));
            GoToLastArena(battle);
        });

    private static void StartStage(int fullStageId, IEnumerable<int> heroIds, string mapName, Action<ManagerModeBase> onStarted)
    {
        var (_, difficulty, map, stageNumber) = CampaignHelper.ExpandFullStageId(fullStageId);
        var stage = AssetPaths.StageDefinition.Get(fullStageId)!;
        BattleParameters.Instance.PrepareCampaign(difficulty, map, stageNumber, battleId: 0, mapName);
        BattleParameters.Instance.PlayerTeam = new TeamData { Heroes = [.. heroIds.Select(hero => TestHeroes.CreateHero(hero, stage))] };
        const string Scene = nameof(SceneName.gameplayPVEMode);
        var previousScene = World.Scenes.Current.Name;
        World.Scenes.Load(Scene, () =>
        {
            World.Assets.Template($"scenes/{Scene}")!.Create();
            onStarted(ManagerModeBase.Instance!);
            ManagerModeBase.Instance!.StartPersistent(ReturnAfterBattle(ManagerModeBase.Instance!, previousScene));
        });
    }

    /// <summary>Returns to the scene from which the battle was started, because no result is shown without a server.</summary>
    private static IEnumerator<Wait> ReturnAfterBattle(ManagerModeBase battle, string previousScene)
    {
        do
        {
            yield return Wait.For(() => IsFinishedWithoutResult(battle));
            yield return Wait.RealSeconds(ReturnDelaySeconds);
        }
        while (!IsFinishedWithoutResult(battle));
        World.Scenes.Load(previousScene);
    }

    private static bool IsFinishedWithoutResult(ManagerModeBase battle) =>
        battle.IsFightInactive && battle.FightSeconds > 0 && GameApp.IsPaused
            && MainMenuCanvas.Instance!.Panels.CurrentPanel == PanelType.None;

    private static void GoToLastArena(ManagerModeBase battle)
    {
        foreach (var arena in battle.Arenas[..^1]) arena.IsOptional = true;
        foreach (var hero in battle.PlayerTeam.Heroes)
            hero.SetPosition(new Vector3(battle.Map.GroundAt(battle.Arenas[^1].Arena.Left - ArenaOffsetX), 0));
    }
}
