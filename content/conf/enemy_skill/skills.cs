#!/usr/bin/env dotnet
// Writes the skills of enemies from attacks.csv: dotnet skills.cs. Status effects are more likely on higher
// difficulties and for elites. Elites are larger, so their melee attacks have a longer range. The level of summoned
// minions grows with the difficulty.
using System.Globalization;
using System.Runtime.CompilerServices;

CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
const double MaxMeleeRange = 4, EliteRangeFactor = 1.4, EliteCooldownFactor = 0.85;
var sheet = new List<string> { "id_skill,miniboss,is_attack,time_cooldown,duration,min_range,max_range,summon_minion_id,minion_level,minion_summon_number,key_0,value_0,key_1,value_1,key_2,value_2" };
foreach (var cells in File.ReadLines(PathOf("attacks.csv")).Skip(1).Select(line => line.Split(',')))
    for (var difficulty = 1; difficulty <= 3; difficulty++)
        foreach (var isElite in cells[2] == "true" ? new[] { true } : [false, true])
        {
            var (cooldown, range) = (double.Parse(cells[4]) * (isElite ? EliteCooldownFactor : 1), double.Parse(cells[7]));
            if (isElite && range < MaxMeleeRange) range *= EliteRangeFactor;
            var skillCells = $"{difficulty * 10000 + int.Parse(cells[1]) * 100 + int.Parse(cells[0])},{isElite.ToString().ToLowerInvariant()},{cells[3]},"
                + $"{cooldown:0.##},{cells[5]},{cells[6]},{range:0.##},{cells[9]},{(cells[10] == "" ? "" : int.Parse(cells[10]) * difficulty)},{cells[11]}";
            List<string> effect = cells[13] == "" ? [] : ["opt_type,Effect", $"chance_apply,{Math.Min(1, double.Parse(cells[12]) * difficulty * (isElite ? 1.5 : 1)):0.##}",
                .. cells[13].Split(' ').Chunk(2).Select(pair => string.Join(',', pair))];
            var (physicalDamage, magicalDamage) = (Damage("PhysicalDamage"), Damage("MagicalDamage"));
            for (var i = 0; i < Math.Max(physicalDamage.Length, effect.Count); i++)
                sheet.Add($"{(i == 0 ? skillCells : ",,,,,,,,,")},{At(physicalDamage, i)},{At(magicalDamage, i)},{At(effect, i)}");

            string[] Damage(string kind) => cells[8] == "0" ? [","] : ["opt_type,Damage", $"damage_type,{kind}", $"stat_id,{kind}", "calculation,PercentMultiplier", $"value,{cells[8]}"];
        }
// Keeps the skills of bosses, which bosses.cs writes at the end of the table.
var bosses = File.ReadLines(PathOf("bosses.csv")).Skip(1).Select(line => int.Parse(line.Split(',')[0]) % 100).ToHashSet();
var isBoss = false;
foreach (var line in File.ReadLines(PathOf("skill_enemy_data.csv")).Skip(1))
{
    if (line[0] != ',') isBoss = bosses.Contains(int.Parse(line.Split(',')[0]) % 100);
    if (isBoss) sheet.Add(line);
}
File.WriteAllLines(PathOf("skill_enemy_data.csv"), sheet);

static string At(IReadOnlyList<string> lines, int i) => i < lines.Count ? lines[i] : ",";

static string PathOf(string file, [CallerFilePath] string here = "") => Path.Combine(Path.GetDirectoryName(here)!, file);
