#!/usr/bin/env dotnet
// Writes the skills of bosses to skill_enemy_data.csv, and keeps those of other enemies: dotnet bosses.cs. A line of
// bosses.csv is a skill. "9 8 7" are the values for Normal, Hard and Nightmare. Damage is a multiple of the boss's
// physical and magical damage. Elites have the same values, since they differ by their stats. An effect that begins
// with a stat changes a stat of the boss.
using System.Runtime.CompilerServices;

const string Sheet = "skill_enemy_data.csv";
string[] pairs = ["key_0", "value_0", "key_1", "value_1", "key_2", "value_2"];
var lines = File.ReadAllLines(Path.Combine(Folder(), "bosses.csv"));
var names = lines[0].Split(',');
var numbers = names[1..^3];
var previousRows = File.ReadAllLines(Path.Combine(Folder(), Sheet));
string[] columns = [.. previousRows[0].Split(',').Union(["id_skill", "miniboss", .. numbers, .. pairs])];
var bosses = lines[1..].Select(line => Id(line) % 100).ToHashSet();

var sheet = new List<string> { string.Join(',', columns) };
var isBoss = false;
foreach (var line in previousRows[1..])
{
    if (Id(line) is > 0 and var id) isBoss = bosses.Contains(id % 100);
    if (!isBoss) sheet.Add(line + new string(',', columns.Length - line.Split(',').Length));
}
foreach (var skill in lines[1..].Select(line => line.Split(',')))
    for (var difficulty = 0; difficulty < 3; difficulty++)
        foreach (var elite in new[] { "false", "true" })
        {
            string ValueOf(string name) => skill[Array.IndexOf(names, name)].Split(' ') is var cells && cells.Length == 3 ? cells[difficulty] : string.Join(' ', cells);
            var damage = ValueOf("damage");
            string[][] options = [Damage("PhysicalDamage", damage), Damage("MagicalDamage", damage), Effect(skill[^1].Replace("#", ValueOf("chance")))];
            for (var i = 0; i < Math.Max(1, options.Max(option => option.Length)); i++)
                sheet.Add(string.Join(',', columns.Select(column => Cell(column, i))));

            string Cell(string column, int line) => column switch
            {
                _ when Array.IndexOf(pairs, column) is >= 0 and var index => options[index / 2].ElementAtOrDefault(line)?.Split(' ')[index % 2] ?? "",
                _ when line > 0 => "",
                "id_skill" => $"{int.Parse(skill[0]) + difficulty * 10000}",
                "miniboss" => elite,
                // By default, the range of a boss covers the whole arena.
                "max_range" when ValueOf(column) == "" => "24",
                _ => numbers.Contains(column) ? ValueOf(column) : "",
            };
        }
File.WriteAllLines(Path.Combine(Folder(), Sheet), sheet);

static int Id(string line) => int.TryParse(line.Split(',')[0], out var id) ? id : 0;

static string[] Damage(string kind, string value) =>
    value == "" ? [] : ["opt_type Damage", $"damage_type {kind}", $"stat_id {kind}", "calculation PercentMultiplier", $"value {value}"];

static string[] Effect(string text) => text == "" ? [] : [.. $"opt_type {(text.StartsWith("stat_id") ? "StatChanger" : "Effect")} {text}".Split(' ').Chunk(2).Select(pair => string.Join(' ', pair))];

static string Folder([CallerFilePath] string path = "") => Path.GetDirectoryName(path)!;
