#!/usr/bin/env dotnet
#:include waves.cs
#:include bosses.cs
// Writes the tables of the campaign from its plan: dotnet campaign.cs
//
// plan.tsv has a row for each stage, in the notation of waves.cs. places.csv contains the rewards of each stage and
// the strength of its enemies. For higher difficulties, a plan can replace waves: [2: …] replaces the first waves of
// the second arena.
using System.Globalization;
using System.Runtime.CompilerServices;

CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
string[] difficulties = ["Normal", "Hard", "Nightmare"];
// When the next wave comes, by difficulty: once all enemies of the previous one are defeated, or after a number of seconds.
string[] waveTriggers = [">", "~5", "~3"];

const int AccountExp = 8;
var plan = File.ReadLines(PathOf("plan.tsv")).Skip(1).Select(line => new Stage(line.Split('\t'))).ToList();
var stageCells = File.ReadLines(PathOf("places.csv")).Skip(1).Select(line => line.Split(',')).ToDictionary(cells => int.Parse(cells[0]));

var structure = new List<string> { "stage_max,world_id,difficulty,map_id,number_stage" };
var stars = new List<string> { "map_id,star,res_type,res_id,res_value" };
foreach (var chapter in plan.GroupBy(stage => (stage.World, stage.Chapter)).OrderBy(group => group.Key.World))
    for (var difficulty = 1; difficulty <= 3; difficulty++)
    {
        foreach (var star in new[] { 10, 20, 30 })
            stars.Add($"{(star == 10 ? Id(chapter.First(), difficulty) / 100 : "")},{star},Money,1,{star * (difficulty + 1)}");
        foreach (var stage in chapter)
        {
            var (id, cells) = (Id(stage, difficulty), stageCells[Id(stage, difficulty)]);
            // In the last stage of a chapter, the enemies before the boss have the level of the stage before.
            var minionCells = stageCells[stage.Number == chapter.Count() ? id - 1 : id];
            Write($"stage_spawn/{id}", Bosses.WithBossLevel(Waves.Sheet(stage.Arenas(difficulty, waveTriggers[difficulty - 1]), int.Parse(minionCells[4]), stage.Ground), int.Parse(cells[4])));
            Write($"stage_reward/{id}", Reward(stage, difficulty, cells));
            Write($"stage_training_reward/{id}", ["stage_id,res_type,res_id,res_value", $"{id},Money,0,{cells[15]}", $",HeroExp,-1,{cells[16]}"]);
        }
    }
foreach (var world in plan.GroupBy(stage => stage.World))
    for (var difficulty = 1; difficulty <= 3; difficulty++)
        foreach (var chapter in world.GroupBy(stage => stage.Chapter))
            structure.Add($"{(structure.Count == 1 ? Id(plan[^1], 3) : "")},{world.Key},{difficulties[difficulty - 1]},{chapter.Key},{chapter.Count()}");
Write("common/campaign_config", structure);
Write("stage_reward/config_stage_reward_1", AbTestRewards());
Write("common/campaign_revive", ["money_type,money_value,revive_limit,hp_percent,time", "Gem,20,1,1,8"]);
Write("common/game_star", stars);
WriteLandBonuses();

List<string> Reward(Stage stage, int difficulty, string[] cells)
{
    var quests = stage.Quests.Select(quest => $"{quest[0]},{ScaleQuest(quest[0], int.Parse(quest[1]), difficulty)}").ToList();
    var (gift, box) = (ScaleReward(stage.Gift, difficulty), ScaleReward(stage.Box, difficulty));
    var key = $"stage_{stage.Chapter}_{stage.Number}";
    return
    [
        "name,description,stamina_cost,hero_level,power,is_required_hero,map_override,traps,quest_type,quest_value,res_type,res_id,res_value,fc_res_type,fc_res_id,fc_res_value,box_res_type,box_res_id,box_res_value",
        $"{key},{key}_describe,{cells[3]},{cells[5]},{cells[6]},false,{stage.Ground},{stage.Traps},{quests[0]},Money,0,{cells[7]},Money,0,{cells[13]},{string.Join(',', box)}",
        $",,,,,,,,{quests[1]},HeroExp,-1,{cells[8]},Money,1,{cells[14]},,,",
        $",,,,,,,,{quests[2]},{string.Join(',', cells[10..13])},{string.Join(',', gift)},,,",
        $",,,,,,,,,,Money,{AccountExp},{cells[9]},,,,,,",
    ];
}

// Table for an A/B test: in the first chapter, the first victory gives twice the gold, and repeated ones less.
IEnumerable<string> AbTestRewards() => plan.Take(10).SelectMany(stage =>
{
    var (id, cells) = (Id(stage, 1), stageCells[Id(stage, 1)]);
    var gift = ScaleReward(stage.Gift, 1);
    return (string[])
    [
        $"{id},Money,0,{int.Parse(cells[7]) * 3 / 4},Money,0,{int.Parse(cells[13]) * 2}",
        $",HeroExp,-1,{cells[8]},Money,1,{cells[14]}",
        $",{string.Join(',', cells[10..13])},{string.Join(',', gift)}",
        $",Money,{AccountExp},{cells[9]},,,",
    ];
}).Prepend("stage_id,res_type,res_id,res_value,fc_res_type,fc_res_id,fc_res_value");

// Scales a reward with the difficulty. Amounts of currency are multiplied, and rewards that can only be owned once become better chests.
static string[] ScaleReward(string[] gift, int difficulty) => gift[0] switch
{
    "Money" => [gift[0], gift[1], $"{int.Parse(gift[2]) * difficulty}"],
    "Hero" or "Costume" or "Equipment" when difficulty > 1 => ["ChestItem", $"{difficulty + 1}", "1"],
    _ => gift,
};

// Scales a quest with the difficulty. Limits for hits and lost health become stricter; other requirements stay the same.
static int ScaleQuest(string quest, int value, int difficulty) => quest switch
{
    "TakeHitNotExceed" => value - (difficulty - 1),
    "HealthNeverBelow" or "CompleteGreaterHealth" => Math.Min(95, value + 10 * (difficulty - 1)),
    _ => value,
};

// Writes the bonus rewards of the hero lands.
void WriteLandBonuses()
{
    string[] heroes = ["videvu", "ruziro", "raredu", "zezozir", "rudevav", "dera_zududed"];
    // Bonus for the first victory in each stage with the land's hero.
    var moneyBonus = Enumerable.Range(1, 10).Select(stage => $"{110100 + stage},Money,{(stage % 5 == 0 ? 5 : 1)},{(stage % 5 == 0 ? 1 : 5 + stage)}").Prepend("stage_id,res_type,res_id,res_value").ToList();
    // Hero lands give iron bars as a bonus, 150 in total. That is enough to dig out the whole treasure of the hero's event.
    var ironBarBonus = Enumerable.Range(1, 10).Select(stage => $"{110100 + stage},Money,107,{(stage == 10 ? 24 : 14)}").Prepend(moneyBonus[0]).ToList();
    foreach (var hero in heroes) Write($"../hero_boost/{hero}/land/cluster_1/common/{hero}_land_bonus_reward", ironBarBonus);
    Write("../event_raredu_land_campaign/data_1/common/event_raredu_land_bonus_reward", moneyBonus);
}

static int Id(Stage stage, int difficulty) => stage.World * 100000 + difficulty * 10000 + stage.Chapter * 100 + stage.Number;

static void Write(string table, IEnumerable<string> lines)
{
    var file = PathOf(table + ".csv");
    Directory.CreateDirectory(Path.GetDirectoryName(file)!);
    File.WriteAllLines(file, lines);
}

static string PathOf(string file, [CallerFilePath] string here = "") => Path.Combine(Path.GetDirectoryName(here)!, file);

/// <summary>A stage, as defined by a row of plan.tsv.</summary>
sealed class Stage(string[] cells)
{
    public int World => int.Parse(cells[0]);
    public int Chapter => int.Parse(cells[1]);
    public int Number => int.Parse(cells[2]);
    public string Ground => cells[5];
    public string Traps => cells[9] is "-" or "wind" ? "" : cells[9].Replace("wind, ", "").Replace(", ", ";");
    public IEnumerable<string[]> Quests => cells[11..14].Select(quest => quest.Split(' '));
    public string[] Gift => cells[14].Split(' ');

    /// <summary>Hidden reward of the stage.</summary>
    public string[] Box => cells[15] == "-" ? ["", "", ""] : cells[15].Split("; ")[^1].Split(' ');

    /// <summary>Returns the waves of each arena.</summary>
    public List<List<Wave>> Arenas(int difficulty, string trigger) => Waves.Read(cells[7], cells.AsSpan(16), difficulty, trigger);
}
