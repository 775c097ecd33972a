#!/usr/bin/env dotnet
#:project ../../../src/Game/Game.csproj
#:property PublishAot=false
// Simulates floors of the tower without a window, with two heroes of the recommended strength:
//   dotnet play.cs [hard] [careful] [HEROES] [FLOOR...]
//   careful   an AI that dodges attacks, instead of auto-play
//   HEROES    such as 4,5: replace the first two heroes
// Prints a line for each floor: victory, seconds, remaining health of the heroes and of the healthiest enemy, number of enemies,
// and who took how much of a hero's health.
using System.Globalization;
using Eightfold;
using Eightfold.Engine;

CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
var content = Path.GetFullPath(Path.Combine(AppContext.GetData("EntryPointFileDirectoryPath") as string ?? ".", "../.."));
var difficulty = args.Contains("hard") ? DifficultyLevel.Hard : DifficultyLevel.Normal;
var isCareful = args.Contains("careful");
int[] team = args.FirstOrDefault(word => word.Contains(',')) is { } chosen ? [.. chosen.Split(',').Select(int.Parse)] : [0, 1];
var floors = args.Where(word => word.All(char.IsDigit)).Select(int.Parse).ToList();

Console.WriteLine("floor won seconds health enemy enemies");
foreach (var floor in floors is [] ? Enumerable.Range(1, TowerHelper.FinalFloor) : floors) Climb(floor);

void Climb(int floor)
{
    var warnings = new HashSet<string>();
    Log.MessageLogged += CollectWarning;
    World.Start(new WorldOptions(content));
    World.Assets.Register(typeof(GameManager).Assembly);
    (GameManager.Instance.IsAutoAttackOn, GameManager.Instance.IsAutoSkillOn) = (true, true);
    TowerLauncher.StartFloor(floor, difficulty, team);
    while (ManagerModeBase.Instance is not { IsFightInactive: false }) World.RunFrame();

    var (battle, damageTaken) = (ManagerModeBase.Instance!, new Dictionary<string, float>());
    foreach (var hero in battle.PlayerTeam.Heroes)
        hero.CombatEvents.Subscribe(CharacterEventType.OnTakeDamageAll, (attacker, damage) =>
        {
            var name = attacker is EnemyController enemy ? $"{(EnemyIdEnum)enemy.Id}{(enemy.IsElite ? "*" : "")}" : "the floor";
            damageTaken[name] = damageTaken.GetValueOrDefault(name) + damage!.Total / hero.Stats.Health.Max;
        });
    var players = isCareful ? battle.PlayerTeam.Heroes.ConvertAll(hero => new DodgingHeroAI(hero)) : [];
    for (var i = 0; i < players.Count; i++) battle.PlayerTeam.Heroes[i].CustomAI = players[i];
    while (!battle.IsFightInactive)
    {
        foreach (var player in players) player.Update(battle.Enemies);
        World.RunFrame();
    }
    var health = battle.PlayerTeam.Heroes.Average(hero => hero.State.IsDead ? 0 : hero.Stats.Health.Fraction);
    Console.WriteLine($"{floor,5} {(battle.HasWon ? "yes" : "NO ")} {battle.FightSeconds,6} {health,7:0%} {battle.Enemies.Where(enemy => !enemy.State.IsDead).Select(enemy => enemy.Stats.Health.Fraction).DefaultIfEmpty(0).Max(),6:0%} {battle.Enemies.Count,4}  {string.Join(", ", damageTaken.OrderByDescending(x => x.Value).Take(4).Select(x => $"{x.Key} {x.Value:0%}"))}");
    foreach (var warning in warnings) Console.WriteLine($"        {warning}");
    World.Stop();
    Log.MessageLogged -= CollectWarning;

    void CollectWarning(LogLevel level, string text)
    {
        if (level != LogLevel.Info) warnings.Add(text);
    }
}
