#!/usr/bin/env dotnet
// Writes the account's levels: dotnet levels.cs > basic_info_config_levels.csv
// A level asks for a little more play than the one before; the first two come in the first quarter of an hour.
Console.WriteLine("level,exp,stamina_max,friend_max");
for (var level = 1; level <= 60; level++)
{
    var exp = 40 + 16 * (level - 1) + 1.5 * Math.Pow(level - 1, 1.9);
    Console.WriteLine($"{level},{Math.Round(exp / 5) * 5},{60 + (level - 1) / 2 * 2},{20 + level / 5 * 2}");
}
