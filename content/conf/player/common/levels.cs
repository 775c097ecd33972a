#!/usr/bin/env dotnet
// Writes the account levels: dotnet levels.cs. Each level requires a little more experience than the one before. New
// players reach the first two within a quarter of an hour.
using System.Runtime.CompilerServices;

File.WriteAllLines(PathOf("basic_info_config_levels.csv"), Enumerable.Range(1, 60).Select(level =>
{
    var exp = 40 + 16 * (level - 1) + 1.5 * Math.Pow(level - 1, 1.9);
    return $"{level},{Math.Round(exp / 5) * 5},{60 + (level - 1) / 2 * 2},{20 + level / 5 * 2}";
}).Prepend("level,exp,stamina_max,friend_max"));

static string PathOf(string file, [CallerFilePath] string here = "") => Path.Combine(Path.GetDirectoryName(here)!, file);
