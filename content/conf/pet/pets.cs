#!/usr/bin/env dotnet
// Writes the contents of eggs, the random bonuses of pets and their prices: dotnet pets.cs. An egg usually contains a
// pet of its own rarity, and rarely one of a higher rarity. The levels of each kind are in levels.cs.
using System.Globalization;
using System.Runtime.CompilerServices;

// Builds five CSV tables from the short arrays below and overwrites them beside the source. Each
// query yields its rows as text to Write, which puts the header first. The culture is set before
// anything else because a decimal comma would split a cell. Rarities run from 1 to 6, so strength
// and price are indexed by rarity minus 1.
CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
(string Name, int Grade, int[][] Kinds)[] eggs =
[
    ("leaf", 2, [[0], [1], [3]]), ("ice", 2, [[9], [2], [10]]), ("fire", 3, [[2], [10], [5]]), ("storm", 3, [[1], [3], [7]]),
    ("shadow", 4, [[3, 10], [5, 7], [4]]), ("light", 5, [[5, 7], [4, 11]]), ("mystery", 1, [[6, 8], [0, 9], [1, 2]]),
];
int[] strength = [4, 7, 12, 18, 26, 36];
int[] price = [100, 400, 1200, 4000, 12000, 40000];

Write("pet_egg/pet_egg_collections", "id,rarity,name,description,icon,pack,chest_open_prefix",
    from egg in eggs.Index()
    let name = "egg_" + egg.Item.Name
    select $"{egg.Index + 1},{egg.Item.Grade},{name},{name}_describe,{name},{egg.Index + 1},{name}");
// Zip stops at the shorter list, so light, with grade 5 and two groups, yields only rarities 5 and
// 6, with rates 70 and 25. Kinds in the same group each get its full rate.
Write("pet_rate_pack_collections", "id,rarity,rate_rarity,group,rate_group,res_type,res_id,res_value,rate_item",
    from egg in eggs.Index()
    from luck in egg.Item.Kinds.Zip([70, 25, 5]).Index()
    from kind in luck.Item.First
    select $"{egg.Index + 1},{egg.Item.Grade + luck.Index},{luck.Item.Second},1,1,Pet,{kind},1,1");
Write("pet_opt_data", "id,rarity,stat_id,calculation,value",
    from stat in new[] { "PhysicalDamage PercentAdd 0.004", "MagicalDamage PercentAdd 0.004", "CriticalRate Raw 0.002", "CriticalDamage Raw 0.01", "MoveSpeed PercentAdd 0.003", "ArmorPenetration Raw 0.002" }.Index()
    from rarity in Enumerable.Range(1, 6)
    let words = stat.Item.Split(' ')
    let value = strength[rarity - 1] * double.Parse(words[2])
    select $"{stat.Index + 1},{rarity},{words[0]},{words[1]},{value * 0.8:0.####}~{value * 1.2:0.####}");
Write("upgrade/pet_cost_upgrade", "rarity,money_type,money_value,exp",
    from rarity in Enumerable.Range(1, 6)
    select $"{rarity},Gold,{price[rarity - 1] / 2},{price[rarity - 1] / 10}");
// Two lists share these rows: the rate by level in all 30, and the price by rarity in the first
// six only.
Write("upgrade/pet_sell_price", "level,rate,rarity,res_type,res_id,res_value",
    from level in Enumerable.Range(1, 30)
    select $"{level},{1 + 0.15 * (level - 1):0.##},{(level <= 6 ? $"{level},Money,0,{price[level - 1]}" : ",,,")}");

static void Write(string table, string columns, IEnumerable<string> rows) => File.WriteAllLines(Path.Combine(Folder(), table + ".csv"), rows.Prepend(columns));

static string Folder([CallerFilePath] string here = "") => Path.GetDirectoryName(here)!;
