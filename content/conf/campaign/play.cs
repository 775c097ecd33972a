#!/usr/bin/env dotnet
#:project ../../../src/Game/Game.csproj
#:property PublishAot=false
// Simulates campaign stages without a window, with heroes of the recommended strength:
//   dotnet play.cs [last|BOSS] [careful] [HEROES] [STAGE...]
//   last      only the last arena of each stage
//   BOSS      a boss of the tower, such as Vorazul, in his own arena instead of the stage
//   careful   an AI that dodges attacks, instead of auto-play
//   HEROES    such as 4,5: replace the default team and take turns
//   STAGE     a stage (110103), a chapter (1101) or a difficulty of a world (11); all stages by default
// Prints a line for each stage: victory, seconds, remaining health, seconds without enemies, number of enemies, and who took how
// much of a hero's health. Bosses are followed by the row of their skill, and below the line is how often they used each skill.
// With HEROES, a line for each hero shows the damage per second and the longest time between two hits.
using System.Globalization;
using Eightfold;
using Eightfold.Engine;

CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
const int LongestFight = 240, Frames = 60, SecondsPerHero = 10;
var content = Path.GetFullPath(Path.Combine(AppContext.GetData("EntryPointFileDirectoryPath") as string ?? ".", "../.."));
var wanted = args;
var isLastArena = TakeOption("last");
var boss = StageLauncher.TowerBossMaps.Keys.Cast<EnemyIdEnum?>().FirstOrDefault(kind => TakeOption($"{kind}"));
var isCareful = TakeOption("careful");
int[]? chosenHeroes = null;
if (wanted is [var heroes, ..] && heroes.Contains(',')) (chosenHeroes, wanted) = ([.. heroes.Split(',').Select(int.Parse)], wanted[1..]);
if (wanted is []) wanted = ["1", "2"];
var stages = Directory.GetFiles(Path.Combine(content, "conf/campaign/stage_reward")).Select(file => Path.GetFileNameWithoutExtension(file))
    .Where(stage => stage.Length == 6 && wanted.Any(stage.StartsWith)).Order();

Console.WriteLine("stage   won seconds health idle enemies");
foreach (var stage in stages) Play(int.Parse(stage));

bool TakeOption(string word)
{
    var isGiven = wanted is [var first, ..] && first == word;
    if (isGiven) wanted = wanted[1..];
    return isGiven;
}

void Play(int fullStageId)
{
    var warnings = new HashSet<string>();
    Log.MessageLogged += CollectWarning;
    World.Start(new WorldOptions(content));
    World.Assets.Register(typeof(GameManager).Assembly);
    (GameManager.Instance.IsAutoAttackOn, GameManager.Instance.IsAutoSkillOn) = (true, true);
    if (boss is { } tower) StageLauncher.StartTowerBoss(tower, fullStageId, chosenHeroes ?? DefaultTeam(fullStageId));
    else StageLauncher.StartStage(fullStageId, chosenHeroes ?? DefaultTeam(fullStageId), isLastArena);
    while (ManagerModeBase.Instance is not { IsFightInactive: false }) World.RunFrame();

    var battle = ManagerModeBase.Instance!;
    var (idleFrames, framesOfHero, damageTaken) = (0, 0, new Dictionary<string, float>());
    var bosses = new Dictionary<EnemyController, EnemySkill?>();
    var skills = new SortedDictionary<string, int>();
    var statistics = battle.PlayerTeam.Heroes.ToDictionary(hero => hero, _ => new HeroStatistics());
    foreach (var hero in battle.PlayerTeam.Heroes)
    {
        hero.CombatEvents.Subscribe(CharacterEventType.OnDealDamageAll, (_, damage) => statistics[hero].Hit(damage!.Total));
        hero.CombatEvents.Subscribe(CharacterEventType.OnTakeDamageAll, (attacker, damage) =>
        {
            var name = attacker is EnemyController enemy ? $"{(EnemyIdEnum)enemy.Id}{(enemy.IsElite ? "*" : "")}{(enemy.IsBoss ? $" {SkillRowOf(enemy, damage!)}" : "")}" : "the ground";
            damageTaken[name] = damageTaken.GetValueOrDefault(name) + damage!.Total / hero.Stats.Health.Max;
        });
    }
    var players = isCareful ? battle.PlayerTeam.Heroes.ConvertAll(hero => new DodgingHeroAI(hero)) : [];
    for (var i = 0; i < players.Count; i++) battle.PlayerTeam.Heroes[i].CustomAI = players[i];
    while (!battle.IsFightInactive && battle.FightSeconds < LongestFight)
    {
        foreach (var player in players) player.Update(battle.Enemies);
        World.RunFrame();
        foreach (var enemy in battle.Enemies)
            if (enemy.IsBoss) CountSkills(enemy);
        var isFight = battle.Enemies.Any(enemy => enemy.CanLoseHealth);
        if (!battle.AreEnteredArenasCleared && !isFight) idleFrames++;
        statistics[battle.PlayerTeam.CurrentHero].CountFrame(isFight);
        // Heroes can't be switched during an attack, so this is tried again in each frame.
        if (isFight) framesOfHero++;
        if (chosenHeroes != null && framesOfHero >= SecondsPerHero * Frames && battle.HeroSwitch.Switch(useSwitchSkill: true)) framesOfHero = 0;
    }
    var health = battle.PlayerTeam.Heroes.Average(hero => hero.State.IsDead ? 0 : hero.Stats.Health.Fraction);
    Console.WriteLine($"{fullStageId}  {(battle.HasWon ? "yes" : battle.IsFightInactive ? "NO " : "-- ")} {battle.FightSeconds,6} {health,7:0%} {idleFrames / (float)Frames,4:0.0} {battle.Enemies.Count,4}  {string.Join(", ", damageTaken.OrderByDescending(x => x.Value).Take(bosses.Count > 0 ? 12 : 4).Select(x => $"{x.Key} {x.Value:0%}"))}");
    if (bosses.Count > 0) Console.WriteLine($"        {string.Join(", ", skills.Select(skill => $"{skill.Key} {skill.Value}"))}");
    if (chosenHeroes != null)
        foreach (var (hero, heroStatistics) in statistics)
            Console.WriteLine($"        {HeroProfile.Of(hero.Id).NameKey,-12} {heroStatistics.TotalDamage * Frames / Math.Max(1, heroStatistics.Frames),7:0} {heroStatistics.LongestWait / (float)Frames,5:0.0}");
    foreach (var warning in warnings) Console.WriteLine($"        {warning}");
    World.Stop();
    Log.MessageLogged -= CollectWarning;

    void CountSkills(EnemyController boss)
    {
        if (bosses.GetValueOrDefault(boss) == boss.CurrentSkill && bosses.ContainsKey(boss)) return;
        bosses[boss] = boss.CurrentSkill;
        foreach (var skill in boss.Skills.Where(skill => boss.GetSkill(skill.Slot) == skill).Select(Name)) skills.TryAdd(skill, 0);
        if (boss.CurrentSkill is { } currentSkill) skills[Name(currentSkill)]++;

        string Name(EnemySkill skill) => $"{(EnemyIdEnum)boss.Id} {skill.Slot} {skill.Steps[0].Animation}";
    }

    void CollectWarning(LogLevel level, string text)
    {
        if (level != LogLevel.Info) warnings.Add(text);
    }
}

// Returns the row of the boss's skill that has caused the damage. Damage that continues after a hit has no row.
static string SkillRowOf(EnemyController boss, FinalDamage damage)
{
    const int Rows = 16;
    for (var row = 0; row < Rows; row++)
        if (GameAssetPaths.EnemySkills.Get()!.GetSkill(boss.Id, row, BattleParameters.Instance.Difficulty, boss.IsElite) is { Damages: [var line, ..] } && damage.SourceHit.DamageModifiers.Contains(line))
            return $"{row}";
    return "after";
}

// Returns the default team for a stage. The second hero joins after the third stage.
static int[] DefaultTeam(int stage) => stage <= 110103 ? [0] : [0, 1];

/// <summary>Statistics of a hero, counted while the hero is active and there are enemies to fight.</summary>
sealed class HeroStatistics
{
    private int _wait;

    public double TotalDamage { get; private set; }

    public int Frames { get; private set; }

    public int LongestWait { get; private set; }

    public void Hit(double damage)
    {
        TotalDamage += damage;
        _wait = 0;
    }

    public void CountFrame(bool isFight)
    {
        if (!isFight) return;
        Frames++;
        LongestWait = Math.Max(LongestWait, ++_wait);
    }
}
