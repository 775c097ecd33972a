#!/usr/bin/env dotnet
// Writes the campaign: dotnet stages.cs
// A stage's weight grows from stage to stage and by 25 with each difficulty. Rewards follow it such that a hero needs two
// to four wins for a level and a player about as many sittings as stamina gives.
using System.Runtime.CompilerServices;

const int World = 1;
string[] difficulties = ["Normal", "Hard", "Nightmare"];
string[] quests = ["GainComboHit", "TakeHitNotExceed", "KillEnemyBySkill", "HealthNeverBelow", "KillEnemyByDashAttack", "UseSkill", "CompleteGreaterHealth", "KillEnemyConsecutive", "UseDoubleJump", "TakeHitNotExceed"];
// Each map has two grounds to fight on, by turns, and one for its end.
string[] grounds = ["Forest", "Ice", "Ash"];
int[] questValues = [25, 12, 6, 40, 5, 8, 60, 4, 10, 8];
// What a first win brings beside gold and gems: type, id for map 1 to 3, amount.
(string Type, int[] Id, int Value)[] gifts =
[
    ("ChestItem", [1, 2, 2], 1), ("EnhanceCrystal", [1, 1, 2], 3), ("Rune", [11, 41, 61], 1), ("Money", [4, 4, 4], 1), ("RandomItem", [21, 22, 22], 1),
    ("FoodPet", [1, 2, 2], 2), ("EnhanceCrystal", [1, 2, 2], 5), ("Rune", [31, 71, 92], 1), ("Money", [16, 16, 16], 60), ("RandomItem", [11, 12, 13], 1),
];

// The first wins bring a better weapon and a second hero.
var firstGifts = new Dictionary<int, (string Type, int Id, int Value)> { [Stage(1, 1, 2)] = ("Equipment", 1002, 1), [Stage(1, 1, 3)] = ("Hero", 1, 1) };

var structure = new List<string> { "stage_max,world_id,difficulty,map_id,number_stage" };
var stars = new List<string> { "map_id,star,res_type,res_id,res_value" };
for (var difficulty = 1; difficulty <= 3; difficulty++)
    for (var map = 1; map <= 3; map++)
    {
        structure.Add($"{(structure.Count == 1 ? Stage(3, 3, 10) : "")},{World},{difficulties[difficulty - 1]},{map},10");
        foreach (var star in new[] { 10, 20, 30 })
            stars.Add($"{(star == 10 ? Stage(difficulty, map, 0) / 100 : "")},{star},Money,1,{star * (difficulty + 1)}");
        for (var stage = 1; stage <= 10; stage++)
        {
            Write($"stage_reward/{Stage(difficulty, map, stage)}", Rows(difficulty, map, stage));
            // What a hero who trains there earns every five seconds: eight hours are worth about twenty wins.
            var step = 1 + ((map - 1) * 10 + stage + (difficulty - 1) * 25) / 10;
            Write($"stage_training_reward/{Stage(difficulty, map, stage)}", ["stage_id,res_type,res_id,res_value", $"{Stage(difficulty, map, stage)},Money,0,{step}", $",HeroExp,-1,{(step + 1) / 2}"]);
        }
    }
Write("common/campaign_config", structure);
Write("common/campaign_revive", ["money_type,money_value,revive_limit,hp_percent,time", "Gem,20,1,1,8"]);
Write("common/game_star", stars);
// The lands beside it begin with a map like its first one in the harder form.
string[] heroes = ["videvu", "ruziro", "raredu", "zezozir", "rudevav", "dera_zududed"];
foreach (var (land, shared) in heroes.Select(hero => ($"hero_boost/{hero}/land", "cluster_1/")).Concat([("event_frozen_land_campaign/data_1", ""), ("event_raredu_land_campaign/data_1", "")]))
{
    Write($"../{land}/{shared}common/game_star", stars[..4]);
    for (var stage = 1; stage <= 10; stage++) Write($"../{land}/stage_reward/{Stage(1, 1, stage)}", Rows(2, 1, stage));
}
// Who wins there with the hero of the land gets this besides.
var bonus = Enumerable.Range(1, 10).Select(stage => $"{Stage(1, 1, stage)},Money,{(stage % 5 == 0 ? 5 : 1)},{(stage % 5 == 0 ? 1 : 5 + stage)}").Prepend("stage_id,res_type,res_id,res_value").ToList();
foreach (var hero in heroes) Write($"../hero_boost/{hero}/land/cluster_1/common/{hero}_land_bonus_reward", bonus);
Write("../event_raredu_land_campaign/data_1/common/event_raredu_land_bonus_reward", bonus);

List<string> Rows(int difficulty, int map, int stage)
{
    var weight = (map - 1) * 10 + stage + (difficulty - 1) * 25;
    var isBoss = stage == 10;
    var gold = Rounded(60 + 22 * Math.Pow(weight, 1.15));
    var gift = gifts[stage - 1];
    // Harder ones give better grades of the same things; keys and souls have no grade and come in numbers.
    var (id, amount) = gift.Type == "Money" ? (gift.Id[map - 1], gift.Value * difficulty) : (gift.Id[map - 1] + difficulty - 1, gift.Value);
    if (firstGifts.TryGetValue(Stage(difficulty, map, stage), out var first)) (gift.Type, id, amount) = first;
    return
    [
        "description,stamina_cost,is_required_hero,map_override,quest_type,quest_value,res_type,res_id,res_value,fc_res_type,fc_res_id,fc_res_value",
        $"map_{map}_describe,{3 + 2 * difficulty + (isBoss ? 2 : 0)},false,{grounds[map - 1]}_{(isBoss ? "Lair" : (stage - 1) % 2 + 1)},WinStage,0,Money,0,{gold},Money,0,{gold * 3}",
        $",,,,WinLimitedTime,{(isBoss ? 180 : 120)},HeroExp,-1,{Rounded(20 + 14 * weight)},Money,1,{(isBoss ? 20 : 8) + 2 * difficulty}",
        $",,,,{quests[stage - 1]},{questValues[stage - 1]},Money,8,{Rounded(16 + 5 * weight)},{gift.Type},{id},{amount}",
    ];
}

static int Stage(int difficulty, int map, int stage) => World * 100000 + difficulty * 10000 + map * 100 + stage;

static int Rounded(double value) => (int)Math.Round(value / 5) * 5;

static void Write(string table, List<string> lines)
{
    var file = Path.Combine(Folder(), table + ".csv");
    Directory.CreateDirectory(Path.GetDirectoryName(file)!);
    File.WriteAllLines(file, lines);
}

static string Folder([CallerFilePath] string here = "") => Path.GetDirectoryName(here)!;
