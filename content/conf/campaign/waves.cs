#!/usr/bin/env dotnet
// Writes who comes in each stage of the campaign: dotnet waves.cs
// A stage's weight grows as in stages.cs. Enemies keep pace with a hero who has won every stage before about once;
// the harder forms are some levels ahead, for by then gear makes up much of his strength.
using System.Runtime.CompilerServices;

const int Walker = 0, Sword = 7;

for (var difficulty = 1; difficulty <= 3; difficulty++)
    for (var map = 1; map <= 3; map++)
        for (var stage = 1; stage <= 10; stage++)
            File.WriteAllLines(Path.Combine(Folder(), $"stage_spawn/{100000 + difficulty * 10000 + map * 100 + stage}.csv"), Rows(difficulty, map, stage));

static List<string> Rows(int difficulty, int map, int stage)
{
    var weight = (map - 1) * 10 + stage + (difficulty - 1) * 25;
    var (level, zones) = (1 + (weight - 1) * 2 / 3 + (difficulty - 1) * 6, stage == 1 && map == 1 ? 2 : 3);
    var rows = new List<string> { "LocationId,TurnId,HellGateId,EnemyId,IsSpecial,Level,Amount,WaitClear,DelaySpawnTime,IsMoveLeft" };
    for (var zone = 0; zone < zones; zone++)
    {
        var isLast = zone == zones - 1;
        for (var turn = 0; turn < 2; turn++)
        {
            // Strong ones come with the last turn of a zone, the strongest at the end.
            var strong = turn == 1 && (isLast || stage > 3) ? 1 : 0;
            Add(zone, turn, gate: turn, Walker, 1 + (stage + zone) / 4, turn == 1, turn == 0 ? 0.2 : 0.6);
            Add(zone, turn, gate: 1 - turn, Walker, 1, false, 0.7);
            if (strong > 0) Add(zone, turn, gate: 0, Sword, stage >= 8 ? 2 : 1, false, 0.9, isElite: isLast && stage % 5 == 0);
        }
    }
    return rows;

    void Add(int zone, int turn, int gate, int enemy, int amount, bool waits, double delay, bool isElite = false) =>
        rows.Add(FormattableString.Invariant($"{zone},{turn},{gate},{enemy},{Text(isElite)},{level},{amount},{Text(waits)},{delay},{Text(gate == 0)}"));

    static string Text(bool value) => value ? "true" : "false";
}

static string Folder([CallerFilePath] string here = "") => Path.GetDirectoryName(here)!;
