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
/// <param name="IsStationary">Whether they stay at their spawn position.</param>
record EnemyGroup(int Count, string Name, bool IsElite, char Entrance, char SpawnRow, bool IsStationary);

/// <param name="Trigger">
/// When the wave comes: ">" after all enemies of the previous one are defeated, "~2" two seconds after the previous
/// one. Empty for the first wave.
/// </param>
record Wave(string Trigger, List<EnemyGroup> Enemies);

static class Waves
{
    private const string Rows = "NRLUM", Entrances = "^!=%";
    private const int PositionsPerRow = 4;

    private static readonly Dictionary<string, int> Enemies = ReadEnemies();

    /// <summary>Large enemies, which need a larger spawn effect. So do elites.</summary>
    private static readonly string[] Large = ["BigGuy", "Centaur", "ArmoredSoul", "Anubis", "Bishop"];

    /// <summary>Skins of certain enemies, by land.</summary>
    private static readonly Dictionary<(string Land, string Name), string> Skins = new() { [("Fields", "Walker")] = "straw" };

    /// <summary>When the next wave comes, by difficulty: once all enemies of the previous one are defeated, or after a number of seconds.</summary>
    public static readonly string[] NextWaveTriggers = [">", "~6", "~4"];

    /// <summary>Parses the waves of each arena.</summary>
    public static List<List<Wave>> Read(string text) => text.Split('|').Select(ReadWaves).Where(waves => waves.Count > 0).ToList();

    /// <summary>Parses the waves of each arena for a difficulty from 1 to 3.</summary>
    /// <param name="changes">Changes for each higher difficulty: "[2: …]" replaces the first waves of the second arena.</param>
    /// <param name="nextWaveTrigger">When the next wave comes, instead of <see cref="NextWaveTriggers"/>.</param>
    public static List<List<Wave>> Read(string text, ReadOnlySpan<string> changes, int difficulty, string? nextWaveTrigger = null)
    {
        var arenas = Read(text);
        foreach (var difficultyChanges in changes[..(difficulty - 1)])
            foreach (Match change in Regex.Matches(difficultyChanges, @"\[(\d): ([^\]]+)\]"))
            {
                var (waves, replacements) = (arenas[int.Parse(change.Groups[1].Value) - 1], Read(change.Groups[2].Value)[0]);
                for (var i = 0; i < replacements.Count; i++)
                    if (i < waves.Count) waves[i] = replacements[i];
                    else waves.Add(replacements[i]);
            }
        var trigger = nextWaveTrigger ?? NextWaveTriggers[difficulty - 1];
        return arenas.ConvertAll(waves => waves.ConvertAll(wave => wave.Trigger == ">" ? wave with { Trigger = trigger } : wave));
    }

    /// <summary>Converts waves to the rows of a spawn table.</summary>
    /// <param name="ground">Ground of the battle, whose land determines the enemies' skins: "Fields_1" belongs to the land "Fields".</param>
    public static List<string> Sheet(List<List<Wave>> arenas, int level, string ground = "")
    {
        var rows = new List<string> { "LocationId,TurnId,HellGateId,EnemyId,SpawnType,IsSpecial,Level,Amount,WaitClear,DelaySpawnTime,IsMoveLeft,Stationary,SpawnEffectSize,SkinName" };
        for (var arena = 0; arena < arenas.Count; arena++)
        {
            // Enemies that are there from the beginning keep a position of their own. The others spawn from the far end of their row.
            var occupied = new int[Rows.Length];
            for (var wave = 0; wave < arenas[arena].Count; wave++)
            {
                var (trigger, groups) = arenas[arena][wave];
                var spawned = new int[Rows.Length];
                var isFirstOfWave = true;
                foreach (var enemies in groups)
                    for (var i = 0; i < enemies.Count; i++)
                    {
                        var row = Rows.IndexOf(enemies.SpawnRow);
                        var position = enemies.Entrance is '=' or '%' ? occupied[row]++ : PositionsPerRow - 1 - spawned[row]++;
                        if (position is < 0 or >= PositionsPerRow)
                        {
                            // The row is full, so the enemy spawns in the middle one.
                            row = Rows.IndexOf('M');
                            position = enemies.Entrance is '=' or '%' ? occupied[row]++ : PositionsPerRow - 1 - spawned[row]++;
                            if (position is < 0 or >= PositionsPerRow) throw new InvalidDataException($"too many at once: {string.Join(' ', groups)}");
                        }
                        // A short pause follows a wave that had to be defeated.
                        var delay = !isFirstOfWave ? 0.15 : trigger.StartsWith('~') ? double.Parse(trigger[1..]) : trigger == ">" ? 0.3 : 0;
                        rows.Add($"{arena},{wave},{row * PositionsPerRow + position},{Enemies[enemies.Name]},{Entrances.IndexOf(enemies.Entrance)},{Flag(enemies.IsElite)},{level},1,{Flag(isFirstOfWave && trigger == ">")},{delay},{Flag(enemies.SpawnRow != 'L')},{(enemies.IsStationary ? 1 : 0)},{EffectSizeOf(enemies)},{Skins.GetValueOrDefault((ground.Split('_')[0], enemies.Name))}");
                        isFirstOfWave = false;
                    }
            }
        }
        return rows;
    }

    private static List<Wave> ReadWaves(string arena)
    {
        var waves = new List<Wave>();
        foreach (var word in arena.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            if (word == "-") return waves;
            if (word[0] is '>' or '~')
            {
                waves.Add(new(word, []));
                continue;
            }
            if (waves.Count == 0) waves.Add(new("", []));
            var match = Regex.Match(word, @"^(\d*)(\w+?)(\*?)([=^%!])([NRLUM])(\.?)$");
            if (!match.Success) throw new InvalidDataException($"can't read \"{word}\": enemies are written like 2Walker^R");
            var values = match.Groups;
            if (!Enemies.ContainsKey(values[2].Value)) throw new InvalidDataException($"enemy_stat/balance.csv has no enemy \"{values[2].Value}\"");
            waves[^1].Enemies.Add(new EnemyGroup(values[1].Length > 0 ? int.Parse(values[1].Value) : 1, values[2].Value, values[3].Length > 0, values[4].Value[0], values[5].Value[0], values[6].Length > 0));
        }
        return waves;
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

    private static string EffectSizeOf(EnemyGroup enemies) => enemies.Entrance is '^' or '%' && (enemies.IsElite || Large.Contains(enemies.Name)) ? "1.5~1.5" : "";

    private static string Flag(bool value) => value ? "true" : "false";
}
