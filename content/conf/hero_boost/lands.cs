#!/usr/bin/env dotnet
#:include ../campaign/waves.cs
#:include ../campaign/bosses.cs
// Writes the stages of all hero and event lands from their plan: dotnet lands.cs
//
// plan.tsv has a row for each stage of all lands, in the notation of campaign/waves.cs. For higher difficulties, a row
// can replace waves: [2: …] replaces the first waves of the second arena. For a duel against the land's hero, the
// spawn table contains stat bonuses instead of waves, since that hero has level 1 and no gear.
using System.Globalization;
using System.Runtime.CompilerServices;

CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
// Folder of each land, and the place of an equally difficult campaign stage for its first stage, by difficulty.
Dictionary<string, (string Folder, int[] From)> lands = new()
{
    ["videvu"] = ("videvu/land", [21, 51, 81]), ["ruziro"] = ("ruziro/land", [31, 61, 91]), ["zezozir"] = ("zezozir/land", [31, 61, 91]),
    ["raredu"] = ("raredu/land", [41, 71, 101]), ["rudevav"] = ("rudevav/land", [41, 71, 101]), ["dera_zududed"] = ("dera_zududed/land", [51, 81, 111]),
    ["frozen"] = ("../event_frozen_land_campaign/data_1", [21, 51, 91]), ["school"] = ("../event_raredu_land_campaign/data_1", [21, 51, 91]),
};
// Strength of the duel heroes by difficulty. On higher difficulties, players have ultimate skills, which take up to half of the duel hero's health.
double[] difficultyFactors = [1, 1.4, 1.6];
var places = File.ReadLines(PathOf("../campaign/places.csv")).Skip(1).Select(line => line.Split(',')).ToDictionary(cells => int.Parse(cells[1]));
// Reward for the first victory, by stage number. Empty for a chest that improves with the difficulty.
string[] gifts = ["ChestItem 1 1", "", "", "EnhanceCrystal 1 3", "RandomItem 22 1", "EnhanceCrystal 1 4", "Rune 1001 1", "Money 4 1", "RandomItem 12 1", ""];

foreach (var cells in File.ReadLines(PathOf("plan.tsv")).Skip(1).Select(line => line.Split('\t')))
    for (var difficulty = 1; difficulty <= 3; difficulty++)
    {
        var (land, number) = (lands[cells[0]], int.Parse(cells[1]));
        var (map, stage) = number > 100 ? (number / 100, number % 100) : (1, number);
        var (id, firstPlace, isBoss) = (100000 + difficulty * 10000 + map * 100 + stage, land.From[difficulty - 1] + (map - 1) * 10, cells[4].Contains("Ostrane") || cells[4].Contains("Oremus"));
        // Every tenth place of the campaign is a boss stage.
        var place = places[firstPlace + (isBoss ? 9 : Math.Min(8, stage - 1))];
        Write($"{land.Folder}/stage_spawn/{id}", cells[4] == "duel" ? DuelBonuses(int.Parse(place[6]), stage, DuelStrength(cells[0], stage) * difficultyFactors[difficulty - 1]) : Bosses.WithBossLevel(Waves.Sheet(Waves.Read(cells[4], cells.AsSpan(8), difficulty), int.Parse(places[firstPlace + Math.Min(8, stage - 1)][4]), cells[2]), int.Parse(place[4]) * 3 / 4));
        Write($"{land.Folder}/stage_reward/{id}", Reward(cells, place, stage, difficulty));
    }

foreach (var land in File.ReadLines(PathOf("plan.tsv")).Skip(1).Select(line => line.Split('\t')).GroupBy(cells => cells[0]))
{
    var maps = land.Select(cells => int.Parse(cells[1])).GroupBy(number => number > 100 ? number / 100 : 1).Select(map => (Id: map.Key, Stages: map.Count())).ToList();
    var (folder, shared) = (lands[land.Key].Folder, land.Key is "frozen" or "school" ? "" : "cluster_1/");
    var all = (from difficulty in Enumerable.Range(1, 3) from map in maps select (Difficulty: difficulty, map.Id, map.Stages)).ToList();
    Write($"{folder}/{shared}common/game_star", all.SelectMany(map => Enumerable.Range(1, 3).Select(third =>
        $"{(third == 1 ? $"1{map.Difficulty}{map.Id:00}" : "")},{map.Stages * third},Money,1,{10 * third * (map.Difficulty + 1)}")).Prepend("map_id,star,res_type,res_id,res_value"));
    Write($"{folder}/common/campaign_config", all.Select((map, i) => $"{(i == 0 ? 130000 + maps[^1].Id * 100 + maps[^1].Stages : "")},1,{(new[] { "Normal", "Hard", "Nightmare" })[map.Difficulty - 1]},{map.Id},{map.Stages}").Prepend("stage_max,world_id,difficulty,map_id,number_stage"));
    Write($"{folder}/common/campaign_revive", ["money_type,money_value,revive_limit,hp_percent,time", "Gem,20,1,1,8"]);
}

// Strength of a duel hero, which compensates for differences between the heroes: Ruziro and Rudevav have higher base
// stats, Videvu's last skill can't be dodged, and Dera Zududed hits everything on the screen.
static double DuelStrength(string land, int stage) => (land, stage) switch { ("ruziro" or "rudevav", 5) => 0.85, ("ruziro" or "rudevav", _) => 0.78, ("videvu", 10) => 0.85, ("dera_zududed", _) => 0.64, _ => 1 };

// Returns the stat bonuses that make a hero of level 1 as strong as a player with the given power. The divisors
// convert power to multiples of the stats at level 1. Additional health compensates for fighting alone.
static List<string> DuelBonuses(int power, int stage, double strength)
{
    var (health, damage, armour) = (power / 880.0 * (stage == 5 ? 3 : 3.4) * strength, (power / 560.0 - 1) * 0.55 * strength, power / 880.0);
    (string Stat, double Value)[] bonuses = [("Health", health), ("PhysicalDamage", damage), ("MagicalDamage", damage), ("PhysicalDefense", armour), ("MagicResistance", armour)];
    string[] keys = ["opt_type", "effect_type", "duration", "stat_id", "calculation", "value"];
    var head = "LocationId,TurnId,Amount" + string.Concat(bonuses.Select((_, i) => $",key_{i},value_{i}"));
    return [head, .. keys.Select((key, i) => (i == 0 ? "0,0,0" : ",,") + string.Concat(bonuses.Select(x =>
        $",{key},{key switch { "opt_type" => "Effect", "effect_type" => "StatChanger", "duration" => "9999", "stat_id" => x.Stat, "calculation" => "PercentAdd", _ => $"{Math.Max(0, x.Value - 1):0.##}" }}")))];
}

List<string> Reward(string[] cells, string[] place, int stage, int difficulty)
{
    var gift = gifts[stage - 1] is "" ? $"ChestItem,{difficulty + 1},1" : gifts[stage - 1].Replace(' ', ',');
    string ScaleQuest(string quest) => quest.Split(' ') is var x && x[0] switch
    {
        "TakeHitNotExceed" => int.Parse(x[1]) - (difficulty - 1), "HealthNeverBelow" or "CompleteGreaterHealth" => Math.Min(95, int.Parse(x[1]) + 10 * (difficulty - 1)), _ => int.Parse(x[1]),
    } is var value ? $"{x[0]},{value}" : "";
    return
    [
        "name,description,stamina_cost,hero_level,power,is_required_hero,map_override,traps,quest_type,quest_value,res_type,res_id,res_value,fc_res_type,fc_res_id,fc_res_value,box_res_type,box_res_id,box_res_value",
        $"{cells[0]}_{cells[1]},{cells[0]}_{cells[1]}_describe,{place[3]},{place[5]},{place[6]},false,{cells[2]},,WinStage,0,Money,0,{place[7]},Money,0,{place[13]},,,",
        $",,,,,,,,{ScaleQuest(cells[5])},HeroExp,-1,{place[8]},Money,1,{place[14]},,,",
        $",,,,,,,,{ScaleQuest(cells[6])},{place[10]},{place[11]},{place[12]},{gift},,,",
        $",,,,,,,,,,Money,8,{place[9]},,,,,,",
        // In the frozen land, each victory also gives experience for its pass, and the first one a key.
        .. cells[0] == "frozen" ? [",,,,,,,,,,Money,46,10,Money,45,1,,,"] : Array.Empty<string>(),
    ];
}

static void Write(string table, IEnumerable<string> lines)
{
    var file = PathOf(table + ".csv");
    Directory.CreateDirectory(Path.GetDirectoryName(file)!);
    File.WriteAllLines(file, lines);
}

static string PathOf(string file, [CallerFilePath] string here = "") => Path.Combine(Path.GetDirectoryName(here)!, file);
