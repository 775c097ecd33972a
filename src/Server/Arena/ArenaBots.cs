namespace Eightfold.Server;

/// <summary>
/// Bots of the arena, so that no rank is empty. A fixed random seed always creates the same ones. During a season, each
/// bot approaches its target Elo, with better and worse days.
/// </summary>
internal sealed class ArenaBots(GameServer server)
{
    /// <summary>Number of avatars that bots can have.</summary>
    public const int AvatarCount = 13;

    private const int BotCount = 240;
    private const int MinElo = 820;
    private const int MaxElo = 3700;

    /// <summary>Exponent of the Elo distribution. Since it is above 1, each rank has fewer bots than the one below.</summary>
    private const float EloExponent = 1.5f;

    /// <summary>Id of the first bot; the others count down from it. No other ids are that low.</summary>
    private const long FirstId = -1_000_000;

    /// <summary>Maximum Elo gained on a good day, or lost on a bad one.</summary>
    private const int MaxDailyEloSwing = 35;

    private const int DailySwingPeriodSeconds = 16 * 3600;

    /// <summary>Maximum Elo gained in a good season, or lost in a bad one.</summary>
    private const int MaxSeasonEloSwing = 70;

    /// <summary>Maximum Elo offset through fights against players. Without it, a bot that many players beat would drop too far.</summary>
    private const int MaxEloOffset = 150;

    private List<Bot>? _bots;

    /// <summary>Returns the bots with their current Elo, in no particular order.</summary>
    /// <param name="elapsed">Elapsed fraction of the season, 0 to 1.</param>
    public IEnumerable<ArenaOpponentInfo> GetCurrent(int season, double elapsed, long now)
    {
        _bots ??= CreateAll();
        var (resets, ranks) = (server.GetTable(AssetPaths.ArenaEloResets), server.GetTable(AssetPaths.ArenaRanks));
        var eloOffsets = GetEloOffsets(season);
        foreach (var (info, targetElo) in _bots)
        {
            // Form and speed of progress differ by bot and season. The closer a bot is to the minimum Elo, the less its Elo varies.
            var (form, pace) = Math.SinCos(info.PlayerId * 0.7 + season * 2.3);
            var progress = Math.Pow(elapsed, 0.6 - 0.3 * pace);
            var dailyForm = Math.Sin((double)now / DailySwingPeriodSeconds * Math.Tau + info.PlayerId);
            var swingFactor = Math.Sqrt((targetElo - MinElo) / (double)(MaxElo - MinElo));
            info.Elo = (int)(double.Lerp(resets.LimitElo(ranks, targetElo), targetElo + MaxSeasonEloSwing * form * swingFactor, progress)
                + MaxDailyEloSwing * dailyForm * swingFactor)
                + eloOffsets.GetValueOrDefault(info.PlayerId);
            yield return info;
        }
    }

    /// <summary>Applies the result of a fight against a player to a bot.</summary>
    /// <returns>Absolute Elo change that was applied. It is smaller than requested if the bot has reached <see cref="MaxEloOffset"/>.</returns>
    public int ChangeElo(int season, long id, int change)
    {
        var previousOffset = GetEloOffsets(season).GetValueOrDefault(id);
        var eloOffset = Math.Clamp(previousOffset + change, -MaxEloOffset, MaxEloOffset);
        server.Accounts.Store.SetScore(GetBoardName(season), id, eloOffset);
        return Math.Abs(eloOffset - previousOffset);
    }

    public void ClearSeason(int season) => server.Accounts.Store.ClearBoard(GetBoardName(season));

    /// <summary>All bots, weakest first.</summary>
    public IReadOnlyList<ArenaOpponentInfo> All => (_bots ??= CreateAll()).ConvertAll(bot => bot.Info);

    /// <param name="relativeStrength">0 for the weakest bot, 1 for the strongest.</param>
    public List<PlayerHero> GetTeam(double relativeStrength) =>
        (_bots ??= CreateAll())[(int)(Math.Clamp(relativeStrength, 0, 1) * (BotCount - 1))].Info.Heroes!;

    private static string GetBoardName(int season) => $"arena rivals {season}";

    private Dictionary<long, int> GetEloOffsets(int season) =>
        server.Accounts.Store.GetScores(GetBoardName(season), -MaxEloOffset, MaxEloOffset, BotCount).ToDictionary(row => row.AccountId, row => (int)row.Score);

    private List<Bot> CreateAll()
    {
        var (names, taken, random) = (server.GetTable(AssetPaths.NameCollection), new HashSet<string>(), new Random(29));
        var bots = new List<Bot>();
        for (var i = 0; i < BotCount; i++)
        {
            var targetElo = (int)float.Lerp(MinElo, MaxElo, MathF.Pow((float)i / (BotCount - 1), EloExponent));
            var strength = server.GetTable<BotStrength>("conf/arena/config/rival").GetRow(targetElo);
            var heroes = Enumerable.Range(0, PlayerHeroes.PlayableCount)
                .OrderBy(_ => random.Next())
                .Take(strength.HeroCount)
                .Select(hero => CreateHero(hero, strength, random)).ToList();
            if (strength.PetLevel > 0) heroes[0].AddPet(CreatePet(strength, random));
            bots.Add(new Bot(new ArenaOpponentInfo
            {
                PlayerId = FirstId - i, ServerId = ConnectionFeature.ServerId, PlayerName = names.GetUniqueBotName(random, taken),
                AvatarId = random.Next(AvatarCount),
                PlayerLevel = strength.Level + random.Next(5), Heroes = heroes, IsVipIapVisible = true,
                VipIapLevel = random.Next(4) == 0 ? strength.Level / 8 : 0,
            }, targetElo));
        }
        return bots;
    }

    private PlayerHero CreateHero(int heroId, BotStrength.Row strength, Random random)
    {
        var hero = new PlayerHero(heroId) { Level = Math.Max(1, strength.Level - random.Next(1 + strength.Level / 8)) };
        hero.LearnUnlockedSkills(server.RuleBook.Skills);
        foreach (var skill in hero.LevelsBySkill.Keys) hero.LevelsBySkill[skill] = Math.Max(1, hero.Level * 2 / 3);
        hero.AddMissingStatUpgrades();
        foreach (var stat in hero.StatUpgradeLevels.Keys) hero.StatUpgradeLevels[stat] = hero.Level / 3;
        for (var slot = EquipmentType.Weapon; slot <= EquipmentType.Rings; slot++)
        {
            // Some pieces are one rarity lower.
            var rarity = (RarityType)Math.Max((int)RarityType.Common, (int)strength.Rarity - (random.Next(3) == 0 ? 1 : 0));
            var fittingItems = server.GetTable(AssetPaths.Equipment).All.Where(item => item.Rarity == rarity && item.CanBeWornBy(heroId, slot)).ToList();
            if (fittingItems.Count == 0) continue;
            var piece = server.Rewards.CreateGear(fittingItems[random.Next(fittingItems.Count)].Id, (int)slot, random);
            piece.Level = hero.Level / 3;
            hero.SetEquipment((int)slot, piece);
        }
        return hero;
    }

    private Pet CreatePet(BotStrength.Row strength, Random random)
    {
        var fittingPets = server.GetTable(AssetPaths.PetRecords).All.Where(pet => pet.Rarity <= strength.Rarity).ToList();
        var pet = server.Rewards.CreatePet(fittingPets[random.Next(fittingPets.Count)].Id, 1, random);
        pet.Level = strength.PetLevel;
        return pet;
    }

    private sealed record Bot(ArenaOpponentInfo Info, int TargetElo);
}

/// <summary>Table of the bots' strength by Elo.</summary>
public sealed class BotStrength : SheetAsset<BotStrength>
{
    private readonly List<Row> _rows = [];

    /// <summary>Returns the strength at an Elo. Levels are interpolated between two rows.</summary>
    public Row GetRow(int elo)
    {
        var next = Math.Max(1, _rows.FindIndex(row => row.Elo > elo) is >= 0 and var found ? found : _rows.Count - 1);
        var (low, high) = (_rows[next - 1], _rows[next]);
        var fraction = Math.Clamp((elo - low.Elo) / (float)(high.Elo - low.Elo), 0, 1);
        return low with { Level = (int)float.Lerp(low.Level, high.Level, fraction) };
    }

    protected override void LoadData(List<SheetRow> rows)
    {
        foreach (var row in rows) _rows.Add(new Row(row.Int("elo"), row.Int("level"), row.Enum<RarityType>("rarity"), row.Int("heroes"), row.Int("pet")));
    }

    /// <param name="Rarity">Highest rarity of gear.</param>
    /// <param name="PetLevel">Level of the pet; 0 for none.</param>
    public sealed record Row(int Elo, int Level, RarityType Rarity, int HeroCount, int PetLevel);
}
