namespace Eightfold.Server;

/// <summary>
/// Made-up players of the arena, the same ones all the time, so that nobody is alone at any rank. Each has a height near
/// which he ends his seasons; on the way there he has better and worse days.
/// </summary>
internal sealed class Rivals(GameServer server)
{
    /// <summary>The portraits that made-up players wear.</summary>
    public const int Avatars = 13;

    private const int Number = 240;
    private const int Lowest = 820;
    private const int Highest = 3700;

    /// <summary>Above 1, fewer stand on each rank than on the one below.</summary>
    private const float Steepness = 1.5f;

    /// <summary>Nobody else has such a low one.</summary>
    private const long FirstId = -1_000_000;

    /// <summary>Points that a good day brings, and a bad one costs.</summary>
    private const int Swing = 35;

    private const int SecondsOfSwing = 16 * 3600;

    /// <summary>Points that a good season brings, and a bad one costs.</summary>
    private const int Form = 70;

    /// <summary>Fights against players take somebody no further than this from where he would stand without them: many may beat the same one.</summary>
    private const int MostMoved = 150;

    private List<Rival>? _all;

    /// <summary>As they stand, in no order.</summary>
    /// <param name="passed">How much of the season: from 0 to 1.</param>
    public IEnumerable<ArenaOpponentInfo> At(int season, double passed, long now)
    {
        _all ??= Make();
        var (resets, ranks) = (server.Rules(Loaders.ArenaEloResetConfig), server.Rules(Loaders.RewardArenaData));
        var moved = MovedIn(season);
        foreach (var (card, height) in _all)
        {
            // A season suits some more than others, and some are quicker on the way up. At the bottom little changes.
            var (form, haste) = Math.SinCos(card.PlayerId * 0.7 + season * 2.3);
            var climbed = Math.Pow(passed, 0.6 - 0.3 * haste);
            var day = Math.Sin((double)now / SecondsOfSwing * Math.Tau + card.PlayerId);
            var stir = Math.Sqrt((height - Lowest) / (double)(Highest - Lowest));
            card.Elo = (int)(double.Lerp(resets.Apply(ranks, height), height + Form * form * stir, climbed) + Swing * day * stir)
                + moved.GetValueOrDefault(card.PlayerId);
            yield return card;
        }
    }

    /// <summary>A fight against a player has brought somebody points, or cost him some.</summary>
    /// <returns>By how much he has moved.</returns>
    public int Move(int season, long id, int change)
    {
        var before = MovedIn(season).GetValueOrDefault(id);
        var moved = Math.Clamp(before + change, -MostMoved, MostMoved);
        server.Accounts.Store.Rank(BoardOf(season), id, moved);
        return Math.Abs(moved - before);
    }

    public void Forget(int season) => server.Accounts.Store.ClearBoard(BoardOf(season));

    /// <summary>Everybody, the weakest first.</summary>
    public IReadOnlyList<ArenaOpponentInfo> People => (_all ??= Make()).ConvertAll(rival => rival.Card);

    /// <param name="skill">1 for those of the best.</param>
    public List<PlayerHero> TeamAt(double skill) => (_all ??= Make())[(int)(Math.Clamp(skill, 0, 1) * (Number - 1))].Card.Heroes!;

    private static string BoardOf(int season) => $"arena rivals {season}";

    private Dictionary<long, int> MovedIn(int season) =>
        server.Accounts.Store.Ranked(BoardOf(season), -MostMoved, MostMoved, Number).ToDictionary(row => row.Account, row => (int)row.Score);

    private List<Rival> Make()
    {
        var (names, taken, random) = (server.Rules(Loaders.NameCollection), new HashSet<string>(), new Random(29));
        var rivals = new List<Rival>();
        for (var i = 0; i < Number; i++)
        {
            var height = (int)float.Lerp(Lowest, Highest, MathF.Pow((float)i / (Number - 1), Steepness));
            var strength = server.Rules<RivalStrength>("conf/arena/config/rival").At(height);
            var heroes = Enumerable.Range(0, PlayerHeroes.Number)
                .OrderBy(_ => random.Next())
                .Take(strength.Heroes)
                .Select(hero => Train(hero, strength, random)).ToList();
            if (strength.Pet > 0) heroes[0].AddPet(Raise(strength, random));
            rivals.Add(new Rival(new ArenaOpponentInfo
            {
                PlayerId = FirstId - i, Server = ConnectionFeature.ServerId, PlayerName = names.GetPlayerName(random, taken),
                PlayerAvatar = random.Next(Avatars),
                PlayerLevel = strength.Level + random.Next(5), Heroes = heroes, IsShowVipIap = true, VipIapLevel = random.Next(4) == 0 ? strength.Level / 8 : 0,
            }, height));
        }
        return rivals;
    }

    private PlayerHero Train(int heroId, RivalStrength.Row strength, Random random)
    {
        var hero = new PlayerHero(heroId) { Level = Math.Max(1, strength.Level - random.Next(1 + strength.Level / 8)) };
        hero.LearnSkills(server.Book.Skills);
        foreach (var skill in hero.Skills.Keys) hero.Skills[skill] = Math.Max(1, hero.Level * 2 / 3);
        hero.InitStatsUpgrade();
        foreach (var stat in hero.StatsUpgrade.Keys) hero.StatsUpgrade[stat] = hero.Level / 3;
        for (var slot = EquipmentType.Weapon; slot <= EquipmentType.Rings; slot++)
        {
            // Nobody has the best of everything.
            var rarity = (RarityType)Math.Max((int)RarityType.Common, (int)strength.Rarity - (random.Next(3) == 0 ? 1 : 0));
            var kinds = server.Rules(Loaders.ItemCollection).All.Where(item => item.Rarity == rarity && item.Fits(heroId, slot)).ToList();
            if (kinds.Count == 0) continue;
            var piece = server.Rewards.Make(kinds[random.Next(kinds.Count)].Id, (int)slot, random);
            piece.Level = hero.Level / 3;
            hero.ReplaceEquip((int)slot, piece);
        }
        return hero;
    }

    private Pet Raise(RivalStrength.Row strength, Random random)
    {
        var kinds = server.Rules(Loaders.PetCollectionDataAsset).All.Where(pet => pet.Rarity <= strength.Rarity).ToList();
        var pet = server.Rewards.Hatch(kinds[random.Next(kinds.Count)].Id, 1, random);
        pet.Level = strength.Pet;
        return pet;
    }

    private sealed record Rival(ArenaOpponentInfo Card, int Height);
}

/// <summary>How far those have come who reach so many points.</summary>
public sealed class RivalStrength : SheetAsset<RivalStrength>
{
    private readonly List<Row> _rows = [];

    /// <summary>Between two rows their levels are mixed.</summary>
    public Row At(int elo)
    {
        var next = Math.Max(1, _rows.FindIndex(row => row.Elo > elo) is >= 0 and var found ? found : _rows.Count - 1);
        var (low, high) = (_rows[next - 1], _rows[next]);
        var share = Math.Clamp((elo - low.Elo) / (float)(high.Elo - low.Elo), 0, 1);
        return low with { Level = (int)float.Lerp(low.Level, high.Level, share) };
    }

    protected override void LoadData(List<SheetRow> rows)
    {
        foreach (var row in rows) _rows.Add(new Row(row.Int("elo"), row.Int("level"), row.Enum<RarityType>("rarity"), row.Int("heroes"), row.Int("pet")));
    }

    /// <param name="Rarity">The best gear they have.</param>
    /// <param name="Pet">Its level; 0 for none.</param>
    public sealed record Row(int Elo, int Level, RarityType Rarity, int Heroes, int Pet);
}
