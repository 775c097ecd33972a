#!/usr/bin/env dotnet
#:include ../campaign/waves.cs
// Writes who comes in survival, what they are worth, and the levels that a score leads to: dotnet survival.cs
//
// The waves rise to the tenth and the twentieth, which are led by somebody great. Whoever lasts longer meets those after the
// tenth again and again, each time stronger.
using System.Globalization;
using System.Runtime.CompilerServices;

CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
const int FirstLevel = 4, Levels = 70, LevelScore = 1000;
string[] waves =
[
    "4Walker^R", "3Walker^R 2Runner^L", "4Runner^L 2Walker^R", "4Walker^R 2Flyer^U", "3Walker^R Scarecrow^M",
    "4HellDog^L 2Flyer^U", "4Crawler^R 3Runner^L", "3Walker^R 2Witch^N 2Flyer^U", "2Scarecrow^M 4Runner^L", "Scarecrow*^M 3Walker^R 3HellDog^L",
    "4Crawler^R 4HellDog^L", "3Witch^N 4Walker^R 2Flyer^U", "2Scarecrow^M 4Crawler^R 2Runner^L", "PlagueDoctor^M 4Walker^R 3Flyer^U", "LadyMidday^M 4Runner^L 3Crawler^R",
    "2BigGuy^R 4HellDog^L 2Flyer^U", "2PlagueDoctor^M 4Crawler^R 3Runner^L", "3Scarecrow^M 4HellDog^L 3Flyer^U", "2LadyMidday^M 2BigGuy^R 4Runner^L", "LadyMidday*^M 2PlagueDoctor^N 4Walker^R 4Crawler^L",
];
Write("gameplay/data_1/map", Waves.Sheet(Waves.Read(string.Join(" > ", waves)), FirstLevel));
Write("gameplay/data_1/spawn_enemies_config", ["wave_count_up_level,level_up_count,start_wave_loop,end_wave_loop", $"2,2,10,{waves.Length - 1}"]);
Write("gameplay/data_1/enemies_factor", ["id_enemy,factor", .. Enemies().Select(enemy => $"{enemy.Id},{enemy.Worth}")]);
Write("config/survival_level", ["level,exp_required_total", .. Enumerable.Range(0, Levels).Select(level => $"{level + 1},{LevelScore * level * level}")]);

// By how much they bear: a walker is worth six points in the first wave, and sixty in the tenth.
static IEnumerable<(string Id, int Worth)> Enemies() => File.ReadLines(In("../enemy_stat/balance.csv")).Skip(1).Select(line => line.Split(','))
    .Where(cells => cells[0] == "enemy").Select(cells => (cells[1], 2 + (int)Math.Round(3 * double.Parse(cells[3]))));

static void Write(string table, IEnumerable<string> lines)
{
    var file = In(table + ".csv");
    Directory.CreateDirectory(Path.GetDirectoryName(file)!);
    File.WriteAllLines(file, lines);
}

static string In(string file, [CallerFilePath] string here = "") => Path.Combine(Path.GetDirectoryName(here)!, file);
