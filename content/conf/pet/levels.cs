#!/usr/bin/env dotnet
// Writes the levels of each kind of pet: dotnet levels.cs. Attack and Power are fractions of the hero's physical and
// magical damage, by the pet's rarity. Pets with both kinds of damage get 80 % of the value for each.
using System.Globalization;
using System.Runtime.CompilerServices;

CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
(string Kind, double Attack, double Power, double Speed, double Critical)[] pets =
[
    ("fox", 0.28, 0, 1.15, 0.12), ("owl", 0.224, 0.224, 1, 0.08), ("bat", 0.32, 0, 1.3, 0.15), ("stag", 0.36, 0, 0.95, 0.06), ("dragon", 0.336, 0.336, 1.05, 0.1), ("boar", 0.42, 0, 0.9, 0.05),
    ("raven", 0.22, 0, 1.2, 0.1), ("unicorn", 0.42, 0, 1.05, 0.05), ("hedgehog", 0.22, 0, 0.95, 0.08), ("lynx", 0.28, 0, 1.25, 0.15),
    ("bear", 0.36, 0, 0.9, 0.05), ("phoenix", 0.336, 0.336, 1.15, 0.12),
];
foreach (var (id, pet) in pets.Index())
{
    var rows = new List<string> { "level,exp,attack,power,atk_speed,move_speed,crit_rate,crit_damage" };
    for (var level = 1; level <= 30; level++)
    {
        var levelFactor = 1 + 0.04 * (level - 1);
        var exp = Math.Round(15 * Math.Pow(level - 1, 1.8) + 25 * (level - 1));
        rows.Add($"{level},{exp},{pet.Attack * levelFactor:0.###},{pet.Power * levelFactor:0.###},1,{8.5 * pet.Speed:0.##},{pet.Critical},1.5");
    }
    Directory.CreateDirectory(Path.Combine(Folder(), $"pet_{id}"));
    File.WriteAllLines(Path.Combine(Folder(), $"pet_{id}", "pet_data.csv"), rows);
}

static string Folder([CallerFilePath] string here = "") => Path.GetDirectoryName(here)!;
