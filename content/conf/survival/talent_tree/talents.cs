#!/usr/bin/env dotnet
#:property PublishAot=false
// Writes the talents of the survival mode to skills/talent_skill_N.csv: dotnet talents.cs. Each talent raises one
// stat, by the same amount at each level.
using System.Globalization;

const int levels = 10;
// These codes go unchanged into each talent's calculation row.
const int percentAdd = 2, raw = 1;
(string Name, int Stat, int Calculation, double Step)[] talents =
[
    ("attack_dmg", 2, percentAdd, 0.03), ("hp", 1, percentAdd, 0.04), ("armor", 6, percentAdd, 0.04),
    ("magic_pow", 3, percentAdd, 0.03), ("magic_res", 7, percentAdd, 0.04), ("speed_attack", 4, percentAdd, 0.015),
    ("critical_rate", 8, raw, 0.01), ("critical_damage", 9, raw, 0.04), ("life_steal", 22, raw, 0.004), ("cd_reduction", 21, raw, 0.015),
];
var folder = Path.Combine(AppContext.GetData("EntryPointFileDirectoryPath") as string ?? ".", "skills");

// The id is the position in the list, from 1, so reordering talents changes which file each one is
// written to.
for (var id = 1; id <= talents.Length; id++)
{
    var (name, stat, calculation, step) = talents[id - 1];
    var rows = new List<string> { "level,name,attribute,detail,param_0,key_0,value_0,up_key_0,up_value_0" };
    for (var level = 1; level <= levels; level++)
    {
        // The detail column shows the value times 100: attack_dmg at level 3 has the value 0.09
        // and shows 9.
        var (value, shown) = (Write(step * level), Write(step * level * 100));
        rows.Add($"{level},{(level == 1 ? name : "")},{name},skill_more_percent,#{shown},{(level == 1 ? "opt_type,1" : ",")},value,{value}");
        // Level 1 takes three rows. These two leave the first five cells empty and fill key_0 and
        // value_0, keeping nine columns; later levels only carry their value.
        if (level == 1) rows.AddRange([$",,,,,stat_id,{stat},,", $",,,,,calculation,{calculation},,"]);
    }
    File.WriteAllLines(Path.Combine(folder, $"talent_skill_{id}.csv"), rows);
}

// Rounding removes floating-point residue, and the invariant culture avoids a decimal comma, which
// would split the cell.
static string Write(double value) => Math.Round(value, 4).ToString(CultureInfo.InvariantCulture);
