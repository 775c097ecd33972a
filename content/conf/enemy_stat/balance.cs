#!/usr/bin/env dotnet
// Writes the stats of all enemies and the levels of all heroes from balance.csv: dotnet balance.cs, run in this folder
//
// Most values in balance.csv are factors: 1 is Vuru for heroes, and a Walker for enemies. Vuru's combo of four attacks
// defeats a Walker of the same level, and he survives about a dozen of its attacks. Growth is the increase per level,
// as a fraction of the initial value: of all stats for heroes, and of the attack for enemies. The levels of bosses are
// several times as high as those of other enemies, and so is their damage.
using System.Globalization;

const int Levels = 60;
const double EnemyHealthGrowth = 0.08, DefenceGrowth = 0.02;
const string EnemyHead = "special,state,health,attack,power,atk_speed,move_speed,armor,magic_resistance,crit_rate,crit_damage,"
    + "life_steal,walk_speed,reduce_damage,endurance,endurance_default,time_endurance_rg";

CultureInfo.CurrentCulture = CultureInfo.InvariantCulture;
var heroes = Directory.CreateDirectory("../player/hero/cluster_0").FullName;
foreach (var line in File.ReadLines("balance.csv").Skip(1))
{
    var cells = line.Split(',');
    var (kind, id) = (cells[0], cells[1]);
    var unit = new Unit([.. cells[3..].Select(double.Parse)]);
    if (kind == "hero")
    {
        File.WriteAllLines(Path.Combine(heroes, $"data_level_hero_{id}.csv"), Hero(unit));
        continue;
    }
    File.WriteAllLines($"{id}_0.csv", Enemy(unit));
    // Second variant of the stats, with at least half of the damage as magic.
    File.WriteAllLines($"{id}_1.csv", Enemy(unit with { Magic = Math.Max(unit.Magic, 0.5) }));
}

static IEnumerable<string> Hero(Unit unit)
{
    yield return "level,exp,health,attack,power,atk_speed,move_speed,armor,magic_resistance,crit_rate,crit_damage,life_steal,walk_speed,reduce_damage";
    for (var level = 1; level <= Levels; level++)
    {
        var levelFactor = 1 + unit.Growth * (level - 1);
        var attack = 46 * unit.Attack * levelFactor;
        // The same formula as in economy.cs, which simulates how far heroes get.
        var exp = 10 * Math.Round((60 + 40 * (level - 1) + 2 * Math.Pow(level - 1, 3)) / 10);
        yield return Row(level, exp, Math.Round(620 * unit.Health * levelFactor), Math.Round(attack * (1 - unit.Magic)), Math.Round(attack * unit.Magic),
            unit.AttackSpeed, unit.MoveSpeed, Math.Round(20 * unit.Armor * levelFactor), Math.Round(20 * unit.Resistance * levelFactor),
            unit.CritRate, 1.5, 0, unit.WalkSpeed, 0);
    }
}

static IEnumerable<string> Enemy(Unit unit)
{
    yield return EnemyHead;
    foreach (var isElite in new[] { false, true })
        for (var state = 0; state < unit.Phases; state++)
        {
            var health = 190 * unit.Health * (isElite ? 3.2 : 1);
            var attack = 52 * unit.Attack * (isElite ? 1.4 : 1);
            var (armor, resistance) = (12 * unit.Armor, 12 * unit.Resistance);
            // Bosses can't be knocked back while their endurance lasts.
            var (endurance, isBoss) = (health * 0.3, unit.Health >= 20);
            yield return Row(isElite, state, Math.Round(health), Math.Round(attack * (1 - unit.Magic)), Math.Round(attack * unit.Magic),
                unit.AttackSpeed, unit.MoveSpeed, Math.Round(armor), Math.Round(resistance), unit.CritRate, 1.5, 0, unit.WalkSpeed, 0,
                Math.Round(endurance), isBoss, isBoss ? 10 : 7);
            yield return Row(isElite, state, RoundToTenth(health * EnemyHealthGrowth), RoundToTenth(attack * (1 - unit.Magic) * unit.Growth),
                RoundToTenth(attack * unit.Magic * unit.Growth), 0, 0, RoundToTenth(armor * DefenceGrowth), RoundToTenth(resistance * DefenceGrowth), 0, 0, 0, 0, 0,
                RoundToTenth(endurance * EnemyHealthGrowth), isBoss, 0);
        }
}

static double RoundToTenth(double value) => Math.Round(value, 1);

static string Row(params object[] cells) => string.Join(',', cells.Select(cell => cell is bool flag ? flag ? "true" : "false" : $"{cell}"));

record Unit(double Health, double Attack, double Armor, double Resistance, double AttackSpeed, double WalkSpeed, double MoveSpeed,
    double CritRate, double Magic, int Phases, double Growth)
{
    public Unit(double[] cells) : this(cells[0], cells[1], cells[2], cells[3], cells[4], cells[5], cells[6], cells[7], cells[8], (int)cells[9], cells[10]) { }
}
