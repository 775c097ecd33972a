#!/usr/bin/env dotnet
// Writes what raising a stat brings and costs: dotnet stats.cs > upgrade_stat_data.csv
// At the last level it has given a sixth of what the hero's own levels give.
using System.Globalization;

CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
Console.WriteLine("stat,level,bonus,money_type_0,money_value_0,money_type_1,money_value_1");
foreach (var (stat, bonus) in new[] { ("PhysicalDamage", 0.8), ("Health", 11), ("MagicalDamage", 0.8), ("PhysicalDefense", 0.35), ("MagicResistance", 0.3) })
    for (var level = 1; level <= 60; level++)
        Console.WriteLine($"{stat},{level},{Math.Ceiling(bonus * level)},SoulUpgrade,{4 + level * 2 + level * level / 20},Gold,{100 + 60 * level + 4 * level * level}");
