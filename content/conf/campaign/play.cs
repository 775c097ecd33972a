#!/usr/bin/env dotnet
#:project ../../../src/Game/Game.csproj
#:property PublishAot=false
// Plays stages without a window, by heroes who fight by themselves and are as strong as those who first come there.
// dotnet play.cs [STAGE...]        110103, 1101 for a chapter, 11 for a difficulty of a world; all without any
// One line each: won or lost, seconds, health that is left of both, seconds without anybody to strike, who fell to whom.
using System.Globalization;
using Eightfold;
using Eightfold.Engine;

CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
const int LongestFight = 240, Frames = 60;
var content = Path.GetFullPath(Path.Combine(AppContext.GetData("EntryPointFileDirectoryPath") as string ?? ".", "../.."));
var wanted = args.Length > 0 ? args : ["1", "2"];
var stages = Directory.GetFiles(Path.Combine(content, "conf/campaign/stage_reward")).Select(file => Path.GetFileNameWithoutExtension(file))
    .Where(stage => stage.Length == 6 && wanted.Any(stage.StartsWith)).Order();

Console.WriteLine("stage   won seconds health idle enemies");
foreach (var stage in stages) Play(int.Parse(stage));

void Play(int fullStageId)
{
    var complaints = new HashSet<string>();
    Log.Written += Listen;
    World.Start(new WorldOptions(content));
    World.Assets.Register(typeof(GameManager).Assembly);
    var (_, difficulty, map, number) = CampaignHelper.ExpandFullStageId(fullStageId);
    var stage = Loaders.StageReward.Get(fullStageId)!;
    DataSceneManager.Instance.SaveDataPVE(difficulty, map, number, battleId: 0, stage.MapOverride);
    DataSceneManager.Instance.UserPlayData = new DataUserPlay { ListPlayerHero = [.. Team(fullStageId).Select(hero => TrainingAccount.Hero(hero, stage))] };
    (GameManager.Instance.IsActivedAutoAttack, GameManager.Instance.IsActivedAutoSkill) = (true, true);
    World.Scenes.Load(nameof(NameScene.gameplayPVEMode));
    while (ManagerModeBase.Instance is not { IsFinishGame: false }) World.Frame();

    var battle = ManagerModeBase.Instance!;
    var idle = 0;
    while (!battle.IsFinishGame && battle.TotalTimePlay < LongestFight)
    {
        World.Frame();
        if (!battle.IsWayFree && !battle.Enemies.Any(enemy => enemy.CanHurt)) idle++;
    }
    var health = battle.UserInGame.Controllers.Average(hero => hero.State.IsDead ? 0 : hero.Stat.Health.Percent);
    Console.WriteLine($"{fullStageId}  {(battle.IsWinGame ? "yes" : battle.IsFinishGame ? "NO " : "-- ")} {battle.TotalTimePlay,6} {health,7:0%} {idle / (float)Frames,4:0.0} {battle.Enemies.Count,4}  {(battle.IsWinGame ? "" : $"at {battle.UserInGame.CurrentController.Position2D}")}");
    foreach (var complaint in complaints) Console.WriteLine($"        {complaint}");
    World.Stop();
    Log.Written -= Listen;

    void Listen(LogLevel level, string text)
    {
        if (level != LogLevel.Info) complaints.Add(text);
    }
}

// The second hero comes with the third stage, the third with the first boss.
static int[] Team(int stage) => stage <= 110103 ? [0] : [0, 1];
