// Notation for the waves of enemies:
//   Runner=R > 2Runner^L | 3Walker=N Sword=R ~2 2Flyer^U | Witch*=R
//   |                next arena
//   >                next wave, once all enemies of the previous one are defeated
//   ~2               next wave, two seconds after the previous one
//   3Walker  Witch*  three enemies; an elite
//   = ^ % !          there from the beginning; emerges from a fire; hatches from a cocoon; has the entrance of its kind
//   N R L U M        near the hero, at the right end, at the left end, up on a ledge, in the middle
//   Witch^U.         stays at her spawn position
using System.Runtime.CompilerServices;
using System.Text.RegularExpressions;

/// <summary>Enemies of one kind in a wave.</summary>
/// <param name="IsPosted">Whether they stay at their spawn position.</param>
record Group(int Count, string Name, bool IsElite, char Way, char Row, bool IsPosted);

/// <param name="Order">
/// When the wave comes: ">" after all enemies of the previous one are defeated, "~2" two seconds after the previous
/// one. Empty for the first wave.
/// </param>
record Turn(string Order, List<Group> Enemies);

static class Waves
{
    private const string Rows = "NRLUM", Ways = "^!=%";
    private const int Places = 4;

    private static readonly Dictionary<string, int> Enemies = ReadEnemies();

    /// <summary>Large enemies, which need a larger spawn effect. So do elites.</summary>
    private static readonly string[] Large = ["BigGuy", "Centaur", "ArmoredSoul", "Anubis", "Bishop"];

    /// <summary>Skins of certain enemies, by land.</summary>
    private static readonly Dictionary<(string Land, string Name), string> Skins = new() { [("Fields", "Walker")] = "straw" };

    /// <summary>When the next wave comes, by difficulty: once all enemies of the previous one are defeated, or after a number of seconds.</summary>
    public static readonly string[] Patience = [">", "~6", "~4"];

    /// <summary>Parses the waves of each arena.</summary>
    public static List<List<Turn>> Read(string text) => text.Split('|').Select(ReadTurns).Where(turns => turns.Count > 0).ToList();

    /// <summary>Parses the waves of each arena for a difficulty from 1 to 3.</summary>
    /// <param name="changes">Changes for each higher difficulty: "[2: …]" replaces the first waves of the second arena.</param>
    public static List<List<Turn>> Read(string text, ReadOnlySpan<string> changes, int difficulty)
    {
        var arenas = Read(text);
        foreach (var harder in changes[..(difficulty - 1)])
            foreach (Match change in Regex.Matches(harder, @"\[(\d): ([^\]]+)\]"))
            {
                var (turns, anew) = (arenas[int.Parse(change.Groups[1].Value) - 1], Read(change.Groups[2].Value)[0]);
                for (var i = 0; i < anew.Count; i++)
                    if (i < turns.Count) turns[i] = anew[i];
                    else turns.Add(anew[i]);
            }
        return arenas.ConvertAll(turns => turns.ConvertAll(turn => turn.Order == ">" ? turn with { Order = Patience[difficulty - 1] } : turn));
    }

    /// <summary>Converts waves to the rows of a spawn table.</summary>
    /// <param name="ground">Ground of the battle, whose land determines the enemies' skins: "Fields_1" belongs to the land "Fields".</param>
    public static List<string> Sheet(List<List<Turn>> arenas, int level, string ground = "")
    {
        var rows = new List<string> { "LocationId,TurnId,HellGateId,EnemyId,SpawnType,IsSpecial,Level,Amount,WaitClear,DelaySpawnTime,IsMoveLeft,Stationary,SpawnEffectSize,SkinName" };
        for (var arena = 0; arena < arenas.Count; arena++)
        {
            // Enemies that are there from the beginning keep a position of their own. The others spawn from the far end of their row.
            var standing = new int[Rows.Length];
            for (var turn = 0; turn < arenas[arena].Count; turn++)
            {
                var (order, group) = arenas[arena][turn];
                var coming = new int[Rows.Length];
                var isFirst = true;
                foreach (var one in group)
                    for (var i = 0; i < one.Count; i++)
                    {
                        var row = Rows.IndexOf(one.Row);
                        var place = one.Way is '=' or '%' ? standing[row]++ : Places - 1 - coming[row]++;
                        if (place is < 0 or >= Places)
                        {
                            // The row is full, so the enemy spawns in the middle one.
                            row = Rows.IndexOf('M');
                            place = one.Way is '=' or '%' ? standing[row]++ : Places - 1 - coming[row]++;
                            if (place is < 0 or >= Places) throw new InvalidDataException($"too many at once: {string.Join(' ', group)}");
                        }
                        // A short pause follows a wave that had to be defeated.
                        var delay = !isFirst ? 0.15 : order.StartsWith('~') ? double.Parse(order[1..]) : order == ">" ? 0.3 : 0;
                        rows.Add($"{arena},{turn},{row * Places + place},{Enemies[one.Name]},{Ways.IndexOf(one.Way)},{Flag(one.IsElite)},{level},1,{Flag(isFirst && order == ">")},{delay},{Flag(one.Row != 'L')},{(one.IsPosted ? 1 : 0)},{SizeOfEffect(one)},{Skins.GetValueOrDefault((ground.Split('_')[0], one.Name))}");
                        isFirst = false;
                    }
            }
        }
        return rows;
    }

    private static List<Turn> ReadTurns(string arena)
    {
        var turns = new List<Turn>();
        foreach (var word in arena.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            if (word == "-") return turns;
            if (word[0] is '>' or '~')
            {
                turns.Add(new(word, []));
                continue;
            }
            if (turns.Count == 0) turns.Add(new("", []));
            var one = Regex.Match(word, @"^(\d*)(\w+?)(\*?)([=^%!])([NRLUM])(\.?)$");
            if (!one.Success) throw new InvalidDataException($"\"{word}\" is nobody");
            var part = one.Groups;
            turns[^1].Enemies.Add(new Group(part[1].Length > 0 ? int.Parse(part[1].Value) : 1, part[2].Value, part[3].Length > 0, part[4].Value[0], part[5].Value[0], part[6].Length > 0));
        }
        return turns;
    }

    private static Dictionary<string, int> ReadEnemies([CallerFilePath] string here = "")
    {
        var enemies = File.ReadLines(Path.Combine(Path.GetDirectoryName(here)!, "../enemy_stat/balance.csv")).Skip(1).Select(line => line.Split(','))
            .Where(cells => cells[0] == "enemy").ToDictionary(cells => cells[2], cells => int.Parse(cells[1]));
        // Adds the bosses by their names.
        foreach (var (name, kind) in new[]
            { ("Oremus", "Boss4"), ("Morvane", "Boss3"), ("Murrain", "Boss5"), ("Khazrun", "Boss6"), ("Thanatos", "BossTowerThanatos"), ("Brandir", "BossTowerPhysic"), ("Numea", "BossTowerMagic") })
            enemies[name] = enemies[kind];
        return enemies;
    }

    private static string SizeOfEffect(Group one) => one.Way is '^' or '%' && (one.IsElite || Large.Contains(one.Name)) ? "1.5~1.5" : "";

    private static string Flag(bool value) => value ? "true" : "false";
}
