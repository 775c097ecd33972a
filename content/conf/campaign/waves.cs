// Who comes to an arena, as those who plan battles write it:
//   Runner=R > 2Runner^L | 3Walker=N Sword=R ~2 2Flyer^U | Witch*=R
//   |  the next arena       >  the next turn when the one before lies       ~2  the next turn two seconds after the one before
//   3Walker  Witch*         three of them; an elite
//   =  stands there from the beginning     ^  out of a fire     %  out of a cocoon     !  as its kind makes its entrance
//   N R L U M               near, at the right end, at the left end, up on a ledge, in the middle
//   Witch^U.                she stays where she comes
using System.Runtime.CompilerServices;
using System.Text.RegularExpressions;

/// <summary>So many of a kind that come in a turn.</summary>
/// <param name="IsPosted">They don't leave their place.</param>
record Group(int Count, string Name, bool IsElite, char Way, char Row, bool IsPosted);

/// <param name="Order">What it waits for.</param>
record Turn(string Order, List<Group> Enemies);

static class Waves
{
    private const string Rows = "NRLUM", Ways = "^!=%";
    private const int Places = 4;

    private static readonly Dictionary<string, int> Enemies = ReadEnemies();

    /// <summary>Nobody sees these come out of something small; elites neither.</summary>
    private static readonly string[] Large = ["BigGuy", "Centaur", "ArmoredSoul", "Anubis", "Bishop"];

    /// <summary>What those of a land wear.</summary>
    private static readonly Dictionary<(string Land, string Name), string> Skins = new() { [("Fields", "Walker")] = "straw" };

    /// <summary>On harder difficulties nobody waits until the last one lies: so many seconds later the next ones come.</summary>
    public static readonly string[] Patience = [">", "~6", "~4"];

    /// <summary>For each arena its turns.</summary>
    public static List<List<Turn>> Read(string text) => text.Split('|').Select(ReadTurns).Where(turns => turns.Count > 0).ToList();

    /// <summary>The same on a difficulty from 1 to 3.</summary>
    /// <param name="changes">For each harder one: "[2: …]" takes the place of as many turns of the second arena as it has.</param>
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

    /// <summary>The same as the game wants it.</summary>
    /// <param name="ground">Where they fight: "Fields_1" lies in the Fields. Elsewhere they come as they are.</param>
    public static List<string> Sheet(List<List<Turn>> arenas, int level, string ground = "")
    {
        var rows = new List<string> { "LocationId,TurnId,HellGateId,EnemyId,SpawnType,IsSpecial,Level,Amount,WaitClear,DelaySpawnTime,IsMoveLeft,Stationary,SpawnEffectSize,SkinName" };
        for (var arena = 0; arena < arenas.Count; arena++)
        {
            // Who stands there has his place for himself, whenever he wakes; the others come from the far end of their row.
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
                            // The row is full: the middle has room.
                            row = Rows.IndexOf('M');
                            place = one.Way is '=' or '%' ? standing[row]++ : Places - 1 - coming[row]++;
                            if (place is < 0 or >= Places) throw new InvalidDataException($"too many at once: {string.Join(' ', group)}");
                        }
                        // After a turn that has to lie there is a moment to breathe.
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
        // How bosses are called.
        foreach (var (name, kind) in new[]
            { ("Oremus", "Boss4"), ("Morvane", "Boss3"), ("Murrain", "Boss5"), ("Khazrun", "Boss6"), ("Thanatos", "BossTowerThanatos"), ("Brandir", "BossTowerPhysic"), ("Numea", "BossTowerMagic") })
            enemies[name] = enemies[kind];
        return enemies;
    }

    private static string SizeOfEffect(Group one) => one.Way is '^' or '%' && (one.IsElite || Large.Contains(one.Name)) ? "1.5~1.5" : "";

    private static string Flag(bool value) => value ? "true" : "false";
}
