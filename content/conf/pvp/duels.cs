#!/usr/bin/env dotnet
#:project ../../../src/Game/Game.csproj
#:property PublishAot=false
// Simulates arena duels between heroes of equal strength without a window:
//   dotnet duels.cs RANK [RANK|auto] [HEROES] [ROUNDS]
//   In each round, every hero fights every other one. With a second rank, the first side uses the AI of the first rank, the
//   second side that of the second one, and each hero also fights a copy of itself. "auto" uses auto-play for the first side.
//   HEROES, such as 0,3, limit the first side to some heroes.
// Prints the win rate and the average duration of the fights for each hero.
using System.Globalization;
using Eightfold;
using Eightfold.Engine;

CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
// Typical level and power of players in the middle of each rank.
(int Level, int Power)[] strengths = [(7, 1700), (12, 2300), (18, 3200), (25, 4600), (33, 6500), (42, 8700), (52, 11700), (60, 14000)];
var content = Path.GetFullPath(Path.Combine(AppContext.GetData("EntryPointFileDirectoryPath") as string ?? ".", "../.."));
var rank = int.Parse(args[0]);
var isAuto = args.Contains("auto");
var secondRank = args.Length > 1 && args[1].Length == 1 && !isAuto ? int.Parse(args[1]) : rank;
var chosen = args.FirstOrDefault(word => word.Contains(','))?.Split(',', StringSplitOptions.RemoveEmptyEntries).Select(int.Parse).ToList();
var rounds = args.Length > 2 && int.TryParse(args[^1], out var roundCount) ? roundCount : 1;

World.Start(new WorldOptions(content));
World.Assets.Register(typeof(GameManager).Assembly);
LanguageManager.Instance.SetLanguage(LanguageType.English);
var isEqual = secondRank == rank && !isAuto;
var results = new List<(int Own, int Other, bool IsWin, int Seconds)>();
for (var round = 0; round < rounds; round++)
    foreach (var (own, other) in from own in Enumerable.Range(0, PlayerHeroes.PlayableCount) from other in Enumerable.Range(0, PlayerHeroes.PlayableCount) where own != other || !isEqual select (own, other))
        if (chosen?.Contains(own) != false)
            results.Add(SimulateDuel(own, other));
World.Stop();

for (var hero = 0; hero < PlayerHeroes.PlayableCount; hero++)
{
    var heroDuels = results.Where(duel => duel.Own == hero || isEqual && duel.Other == hero).ToList();
    if (heroDuels.Count == 0) continue;
    var byOpponent = Enumerable.Range(0, PlayerHeroes.PlayableCount).Select(rival => heroDuels.Where(duel => duel.Own + duel.Other == hero + rival && (duel.Own == rival || duel.Other == rival)).ToList());
    Console.WriteLine($"{HeroProfile.Of(hero).NameKey,-12} {heroDuels.Average(Won):0%} of {heroDuels.Count}, {heroDuels.Average(duel => duel.Seconds):0} s  {string.Join(' ', byOpponent.Select(duelsAgainst => duelsAgainst is [] ? "  - " : $"{duelsAgainst.Average(Won),4:0%}"))}");
    double Won((int Own, int Other, bool IsWin, int Seconds) duel) => duel.IsWin == (duel.Own == hero) ? 1 : 0;
}
Console.WriteLine($"{results.Average(duel => duel.IsWin ? 1.0 : 0):0%} of {results.Count} were won by the first side, in {results.Average(duel => duel.Seconds):0} s; {results.Count(duel => duel.Seconds >= AssetPaths.ArenaConfig.Get()!.ArenaBattleDuration)} had no end");

(int, int, bool, int) SimulateDuel(int own, int other)
{
    var previousBattle = ManagerModeBase.Instance;
    BattleParameters.Instance.PrepareArena(new TeamData { Heroes = [Train(other)] });
    BattleParameters.Instance.PlayerTeam = new TeamData { Heroes = [Train(own)] };
    World.Scenes.Load(nameof(SceneName.gameplayPVPMode));
    ManagerPVPMode? duel;
    do World.RunFrame();
    while ((duel = ManagerModeBase.Instance as ManagerPVPMode) is not { IsFightInactive: false } || duel == previousBattle);
    var (hero, rival) = (duel!.PlayerTeam.CurrentHero, duel.OpponentTeam.CurrentHero);
    if (isAuto) hero.AutoPlay.IsAutoAttack = hero.AutoPlay.IsAutoSkill = true;
    else duel.AIControllers[hero] = new BotController(hero, duel.OpponentTeam, GameAssetPaths.HeroAIData.Get(rank, own));
    duel.AIControllers[rival] = new BotController(rival, duel.PlayerTeam, GameAssetPaths.HeroAIData.Get(secondRank, other));
    while (!duel.IsFightInactive) World.RunFrame(draw: false);
    return (own, other, duel.HasWon, duel.FightSeconds);
}

PlayerHero Train(int hero) => TestHeroes.CreateHero(hero, strengths[rank].Level, strengths[rank].Power);
