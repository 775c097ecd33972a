using System.Numerics;

namespace Eightfold;

/// <summary>Begins a stage of the campaign with heroes who are as strong as it asks for, without asking a server.</summary>
public static class StageStart
{
    /// <summary>He walks in from here.</summary>
    private const float BeforeArena = 1.5f;

    /// <summary>By then a result would be there.</summary>
    private const float SecondsToWayBack = 2;

    /// <summary>Those of the tower, and where they wait.</summary>
    public static readonly Dictionary<EnemyIdEnum, string> TowerBosses = new()
    {
        [EnemyIdEnum.Vorazul] = "Tower_Vorazul", [EnemyIdEnum.BossTowerPhysic] = "Tower_Brandir", [EnemyIdEnum.BossTowerMagic] = "Tower_Numea",
    };

    /// <param name="isLastArena">It begins before that one, and nobody else counts: for those who want to meet the boss.</param>
    public static void Play(int fullStageId, IEnumerable<int> heroes, bool isLastArena = false) =>
        Play(fullStageId, heroes, Loaders.StageReward.Get(fullStageId)!.MapOverride, battle =>
        {
            if (isLastArena) GoToLastArena(battle);
        });

    /// <summary>A boss of the tower, as strong as those of the stage.</summary>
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

    /// <summary>Where no server is asked, none tells what a battle brought: then it leads back to where it was chosen.</summary>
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
