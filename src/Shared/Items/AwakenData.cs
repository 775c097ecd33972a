namespace Eightfold;

/// <summary>How far equipment can awaken, what each star costs, and what of it comes back with a sale.</summary>
public sealed class AwakenData : IAsset<AwakenData>
{
    /// <summary>Smaller steps between two stars.</summary>
    private const int PreUps = 2;

    private const int Digits = 5;

    private readonly Dictionary<RarityType, AwakenGrade> _grades = [];
    private readonly Dictionary<(RarityType, int Star), AwakenStep> _steps = [];
    private readonly Dictionary<(int Option, RarityType Rarity, int Star), float> _values = [];

    static AwakenData? IAsset<AwakenData>.Load(AssetStore assets, string name)
    {
        if (Sheet.Read(assets, name) is not { } grades || Read("awaken_steps") is not { } steps || Read("awaken_value") is not { } values) return null;
        var data = new AwakenData();
        foreach (var row in grades)
            data._grades[(RarityType)row.Int("rarity")] = new(
                row.Int("max_star"), row.Int("level_add"), [row.Float("first_pre_up"), row.Float("second_pre_up")],
                row.Float("percent_return"), row.Rewards());
        foreach (var row in steps)
            data._steps[((RarityType)row.Int("rarity"), row.Int("star"))] = new(row.Int("copy_number"), row.Costs(), row.Costs("first_"), row.Costs("second_"));
        foreach (var row in values)
            for (var star = 1; row.Float($"star_{star}") > 0; star++)
                data._values[(row.Int("id"), (RarityType)row.Int("rarity"), star)] = row.Float($"star_{star}");
        return data;

        List<SheetRow>? Read(string part) => Sheet.Read(assets, name.Replace("awaken_data", part));
    }

    /// <summary>How far a piece can be enhanced with the stars that it has.</summary>
    public int GetMaxLevel(PlayerEquipment equipment, RarityType rarity) =>
        UtilityGame.MAX_EQUIPMENT_LEVEL + (_grades.TryGetValue(rarity, out var grade) ? equipment.AwakenStar * grade.LevelAdd : 0);

    /// <summary>The highest level of a piece that has all its stars.</summary>
    public int CalculateMaxLevelEnhanceAfterAwaken(RarityType rarity) =>
        UtilityGame.MAX_EQUIPMENT_LEVEL + (_grades.TryGetValue(rarity, out var grade) ? grade.MaxStar * grade.LevelAdd : 0);

    /// <summary>By so much each star raises the last level.</summary>
    public int GetLevelAdd(RarityType rarity) => _grades.TryGetValue(rarity, out var grade) ? grade.LevelAdd : 0;

    public int GetMaxStar(RarityType rarity) => _grades.TryGetValue(rarity, out var grade) ? grade.MaxStar : 0;

    /// <summary>What comes next for a piece: another star, or one of two smaller steps before it. Null when it has all.</summary>
    public AwakenNext? GetNext(PlayerEquipment equipment, RarityType rarity)
    {
        var (star, steps) = (equipment.AwakenStar, equipment.AwakenPreUpLevel);
        if (star >= GetMaxStar(rarity)) return null;
        var isStar = star == 0 || steps >= PreUps;
        if (!_steps.TryGetValue((rarity, isStar ? star + 1 : star), out var costs)) return null;
        return isStar
            ? new AwakenNext(star + 1, 0, costs.Copies, costs.StarUp)
            : new AwakenNext(star, steps + 1, 0, steps == 0 ? costs.FirstPreUp : costs.SecondPreUp);
    }

    /// <summary>What the first star can bring.</summary>
    public List<int> OptionsOf(RarityType rarity) => [.. _values.Keys.Where(value => value.Rarity == rarity && value.Star == 1).Select(value => value.Option)];

    /// <summary>What an option is worth. Each step brings its share of what lies between two stars.</summary>
    public float GetValue(int option, RarityType rarity, int star, int steps)
    {
        var value = _values.GetValueOrDefault((option, rarity, star));
        if (steps == 0) return value;
        var share = _grades[rarity].PreUps.Take(steps).Sum();
        return MathF.Round(value + share * (_values.GetValueOrDefault((option, rarity, star + 1)) - value), Digits);
    }

    /// <summary>Nothing is left to do on it.</summary>
    public bool IsComplete(PlayerEquipment equipment, RarityType rarity) =>
        equipment.AwakenStar > 0 && _grades.TryGetValue(rarity, out var grade) && equipment.AwakenStar == grade.MaxStar
        && equipment.Level == CalculateMaxLevelEnhanceAfterAwaken(rarity);

    /// <summary>What every piece of its rarity brings, then the share of all that was paid for stars and steps between them.</summary>
    public List<Resource> GetSellItemReward(PlayerEquipment equipment, RarityType rarity)
    {
        if (!_grades.TryGetValue(rarity, out var grade)) return [];
        List<Resource> rewards = grade.RewardDefault.ConvertAll(reward => reward.Clone());
        for (var star = equipment.AwakenStar; star > 0; star--)
        {
            if (!_steps.TryGetValue((rarity, star), out var step)) continue;
            var steps = star < equipment.AwakenStar ? 2 : equipment.AwakenPreUpLevel;
            Refund(step.StarUp);
            if (steps >= 1) Refund(step.FirstPreUp);
            if (steps >= 2) Refund(step.SecondPreUp);
        }
        return rewards;

        void Refund(List<Money> costs) => rewards.AddRange(Resource.Combine(costs.Select(cost => new Resource(cost)))
            .Select(cost => new Resource(cost.Type, cost.Id, (long)MathF.Round(grade.PercentReturn * cost.Value))));
    }

    /// <param name="PreUps">What each smaller step adds of what lies between two stars; the star itself adds the rest.</param>
    private sealed record AwakenGrade(int MaxStar, int LevelAdd, float[] PreUps, float PercentReturn, List<Resource> RewardDefault);

    private sealed record AwakenStep(int Copies, List<Money> StarUp, List<Money> FirstPreUp, List<Money> SecondPreUp);
}

/// <summary>A step of awakening.</summary>
/// <param name="Steps">Smaller ones since that star.</param>
/// <param name="Copies">How many more of the same piece it takes.</param>
public sealed record AwakenNext(int Star, int Steps, int Copies, IReadOnlyList<Money> Costs)
{
    public bool IsStar => Steps == 0;
}
