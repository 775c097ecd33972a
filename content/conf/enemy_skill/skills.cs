#!/usr/bin/env dotnet
// Writes what enemies do: dotnet skills.cs > skill_enemy_data.csv
// On higher difficulties, and from elites, more of their blows leave something behind.
using System.Globalization;

CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
(int Enemy, double Cooldown, double Range, double Chance, string Effect)[] attacks =
[
    (0, 1.2, 3, 0.08, "effect_type Bleed duration 3 stat_id PhysicalDamage calculation PercentMultiplier value 0.12"),
    (7, 1.6, 3.4, 0.12, "effect_type StatChanger vfx_type 1 duration 4 stat_id PhysicalDefense calculation PercentAdd value -0.2"),
];
Console.WriteLine("id_skill,miniboss,time_cooldown,max_range,key_0,value_0,key_1,value_1");
foreach (var attack in attacks)
    for (var difficulty = 1; difficulty <= 3; difficulty++)
        foreach (var isElite in new[] { false, true })
        {
            string[] damage = ["opt_type,Damage", "stat_id,PhysicalDamage", "calculation,PercentMultiplier", "value,1"];
            List<string> effect = ["opt_type,Effect", $"chance_apply,{attack.Chance * difficulty * (isElite ? 1.5 : 1):0.##}", .. attack.Effect.Split(' ').Chunk(2).Select(pair => string.Join(',', pair))];
            for (var i = 0; i < effect.Count; i++)
                Console.WriteLine($"{(i == 0 ? $"{difficulty * 10000 + attack.Enemy},{isElite.ToString().ToLowerInvariant()},{attack.Cooldown},{attack.Range}" : ",,,")},{(i < damage.Length ? damage[i] : ",")},{effect[i]}");
        }
