#!/usr/bin/env dotnet
#:include ../campaign/waves.cs
// Writes the floors of the tower from its nine rooms: dotnet tower.cs
//
// The tower has sections of ten floors: the nine rooms of plan.tsv with other enemies in each section, and a boss
// floor above them. Strength and rewards follow the stages of the campaign.
using System.Globalization;
using System.Runtime.CompilerServices;
using System.Text.RegularExpressions;

CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
const int SectionSize = 10;
// Enemies for the placeholders a, b, c and d of the plan, by section: ordinary, fast, flying and strong ones.
string[][] enemySets =
[
    ["Walker", "Runner", "Flyer", "Sword"],
    ["Walker", "HellDog", "Witch", "Freezer"],
    ["Sword", "Runner", "Banshee", "Centaur"],
    ["ArmoredSoul", "Crawler", "Flyer", "Scarecrow"],
    ["SerpentSoldier", "HellDog", "Banshee", "Anubis"],
];
// Waves of the top floor. The order of its two bosses depends on the season.
string[] topFloorWaves = ["Brandir=M > Numea!M", "Numea=M > Brandir!M"];
(string Ground, string Waves)[] bossFloors =
[
    ("Tower_Ostrane", "Ostrane=M"),
    ("Tower_Vorazul", "Vorazul=M"),
    ("Tower_Brandir", "Brandir=M"),
    ("Tower_Numea", "Numea=M"),
    ("Tower_Brandir", topFloorWaves[0]),
];
string[] hazards = ["fire", "blade"];
// On the hard difficulty, the next wave comes after some seconds, even if the previous one isn't defeated.
Tower[] towers = [new("normal", 1, From: 21, To: 90, Stamina: 5, WaveTrigger: ">"), new("hard", 2, From: 62, To: 170, Stamina: 7, WaveTrigger: "~6")];

var rooms = File.ReadLines(PathOf("plan.tsv")).Skip(1).Select(line => line.Split('\t')).ToList();
var places = File.ReadLines(PathOf("../campaign/places.csv")).Skip(1).Select(line => line.Split(',')).ToList();
var hazardPositions = hazards.Select(_ => new List<(int Floor, string Place)>()).ToList();
foreach (var tower in towers)
{
    var rows = new List<string> { "floor,stamina_cost,cp_min,ads,time_out,map,hero_level,res_type,res_id,res_value" };
    for (var floor = 1; floor <= enemySets.Length * SectionSize; floor++)
    {
        var (section, number) = Math.DivRem(floor - 1, SectionSize);
        var isBossFloor = number == rooms.Count;
        var (ground, waves) = isBossFloor ? bossFloors[section] : (rooms[number][1], ReplacePlaceholders(rooms[number][3], enemySets[section]).Replace(">", tower.WaveTrigger));
        var place = PlaceOf(tower, floor, isBoss: isBossFloor && section > 0);
        var rewards = CreateRewards(tower, floor, place, isBossFloor);
        rows.Add($"{floor},{tower.Stamina + (isBossFloor ? 2 : 0)},{Round(place.Power * 1.6)},{(floor % 5 == 0 ? "true" : "false")},{(isBossFloor ? bossFloors[section].Waves.Count(x => x == '>') * 180 + 240 : 120)},{ground},{place.HeroLevel},{rewards[0]}");
        rows.AddRange(rewards.Skip(1).Select(reward => $",,,,,,,{reward}"));
        WriteFloor(tower, Id(tower, floor), waves, place.EnemyLevel);
        if (floor == enemySets.Length * SectionSize)
            for (var season = 1; season <= topFloorWaves.Length; season++) WriteFloor(tower, season * 10000 + Id(tower, floor), topFloorWaves[season - 1], place.EnemyLevel);
        if (!isBossFloor)
            foreach (Match hazard in Regex.Matches(rooms[number][2], @"(\w+) (\d)"))
                hazardPositions[Array.IndexOf(hazards, hazard.Groups[1].Value)].Add((Id(tower, floor), hazard.Groups[2].Value));
    }
    Write($"config/config_{tower.Name}", rows);
}
WriteHazards();

// Replaces the placeholders in the waves with enemies.
static string ReplacePlaceholders(string waves, string[] enemySet) => Regex.Replace(waves, @"(?<=^|[\s\d])[a-d](?=[\*=^%!])", x => enemySet[x.Value[0] - 'a']);

void WriteFloor(Tower tower, int id, string waves, int level) =>
    Write($"stage_spawn/{id}", Waves.Sheet(Waves.Read(waves), level));

// Returns the data of the campaign stage that is as difficult as the floor.
Place PlaceOf(Tower tower, int floor, bool isBoss)
{
    var targetPlace = tower.From + (tower.To - tower.From) * (floor - 1) / (double)(enemySets.Length * SectionSize - 1);
    // Every tenth campaign stage has the level of a boss, which has a different scale.
    var nearest = places.Where(cells => int.Parse(cells[1]) % 10 == 0 == isBoss).MinBy(cells => Math.Abs(int.Parse(cells[1]) - targetPlace))!;
    // Bosses are a little weaker here than in the campaign.
    return new((int)(int.Parse(nearest[4]) * (isBoss ? 0.8 : 1)), int.Parse(nearest[5]), int.Parse(nearest[6]), int.Parse(nearest[7]), int.Parse(nearest[8]));
}

// Returns the rewards of a floor. The main one is awakening stones.
static List<string> CreateRewards(Tower tower, int floor, Place place, bool isBossFloor)
{
    var section = (floor - 1) / SectionSize;
    var rewards = new List<string> { $"Money,20,{(isBossFloor ? 15 : floor % 5 == 0 ? 8 : 4) + 2 * tower.Difficulty + section}", $"Money,0,{Round(place.Gold)}", $"HeroExp,-1,{place.HeroExp}" };
    if (floor % 5 == 0) rewards.Add($"Money,22,{tower.Difficulty}");
    if (isBossFloor) rewards.AddRange([$"ChestItem,{Math.Min(4, 1 + section / 2 + tower.Difficulty)},1", $"Money,1,{20 * (section + tower.Difficulty)}"]);
    return rewards;
}

void WriteHazards()
{
    var maxCount = hazardPositions.Max(places => places.Count);
    var rows = new List<string> { "id,effect_type,key_0,value_0,key_1,value_1" + string.Concat(Enumerable.Range(1, maxCount).Select(i => $",map_{i},spawn_id_{i}")) };
    string[][] effects =
    [
        ["opt_type,Damage,opt_type,Effect", "stat_id,PhysicalDamage,effect_type,Burn", "calculation,PercentMultiplier,chance_apply,1", "value,0.4,duration,2", ",,stat_id,PhysicalDamage", ",,calculation,PercentMultiplier", ",,value,0.06"],
        ["opt_type,Damage,,", "stat_id,PhysicalDamage,,", "calculation,PercentMultiplier,,", "value,0.35,,"],
    ];
    for (var kind = 0; kind < hazards.Length; kind++)
    {
        rows.Add($"{kind + 1},{kind + 1},{effects[kind][0]}" + string.Concat(hazardPositions[kind].Select(hazard => $",{hazard.Floor},{hazard.Place}")));
        rows.AddRange(effects[kind].Skip(1).Select(line => $",,{line}"));
    }
    var columns = rows[0].Count(letter => letter == ',');
    Write("effect_environment/effect_environment_data", rows.Select(row => row + new string(',', columns - row.Count(letter => letter == ','))));
}

static int Id(Tower tower, int floor) => tower.Difficulty * 1000 + floor;

static int Round(double value) => (int)Math.Round(value / 10) * 10;

static void Write(string table, IEnumerable<string> lines)
{
    var file = PathOf(table + ".csv");
    Directory.CreateDirectory(Path.GetDirectoryName(file)!);
    File.WriteAllLines(file, lines);
}

static string PathOf(string file, [CallerFilePath] string here = "") => Path.Combine(Path.GetDirectoryName(here)!, file);

/// <param name="From">Place of the campaign stage that is as difficult as the first floor. <c>To</c> is the same for the last floor.</param>
/// <param name="WaveTrigger">When the next wave comes, in the notation of campaign/waves.cs.</param>
record Tower(string Name, int Difficulty, int From, int To, int Stamina, string WaveTrigger);

record Place(int EnemyLevel, int HeroLevel, int Power, int Gold, int HeroExp);
