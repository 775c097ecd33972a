namespace Eightfold;

/// <summary>Awakening of equipment: maximum stars, their costs, and the refund when a piece is sold.</summary>
public sealed class AwakenData : IAsset<AwakenData>
{
    /// <summary>Number of intermediate awakening steps between two stars.</summary>
    private const int StepsPerStar = 2;

    private const int ValueDecimals = 5;

    private readonly Dictionary<RarityType, AwakenRules> _rulesByRarity = [];
    private readonly Dictionary<(RarityType, int Star), AwakenCosts> _costsByStar = [];
    private readonly Dictionary<(int BonusId, RarityType Rarity, int Star), float> _bonusValues = [];

    static AwakenData? IAsset<AwakenData>.Load(AssetStore assets, string name)
    {
        if (Sheet.Read(assets, name) is not { } ruleRows || Read("awaken_steps") is not { } steps || Read("awaken_value") is not { } values) return null;
        var data = new AwakenData();
        foreach (var row in ruleRows)
            data._rulesByRarity[(RarityType)row.Int("rarity")] = new(
                row.Int("max_star"), row.Int("level_add"), [row.Float("first_pre_up"), row.Float("second_pre_up")],
                row.Float("percent_return"), row.Rewards());
        foreach (var row in steps)
            data._costsByStar[((RarityType)row.Int("rarity"), row.Int("star"))] = new(row.Int("copy_number"), row.Costs(), row.Costs("first_"),
                row.Costs("second_"));
        foreach (var row in values)
            for (var star = 1; row.Float($"star_{star}") > 0; star++)
                data._bonusValues[(row.Int("id"), (RarityType)row.Int("rarity"), star)] = row.Float($"star_{star}");
        return data;

        List<SheetRow>? Read(string sheetName) => Sheet.Read(assets, name.Replace("awaken_data", sheetName));
    }

    /// <summary>Maximum level of a piece with its current stars.</summary>
    public int GetMaxLevel(EquipmentPiece equipment, RarityType rarity) =>
        UtilityGame.MAX_EQUIPMENT_LEVEL + (_rulesByRarity.TryGetValue(rarity, out var rules) ? equipment.AwakeningStars * rules.LevelsPerStar : 0);

    /// <summary>Maximum level of a piece with all its stars.</summary>
    public int GetMaxLevelWithAllStars(RarityType rarity) =>
        UtilityGame.MAX_EQUIPMENT_LEVEL + (_rulesByRarity.TryGetValue(rarity, out var rules) ? rules.MaxStarCount * rules.LevelsPerStar : 0);

    /// <summary>Number of levels that each star adds to the maximum.</summary>
    public int GetLevelsPerStar(RarityType rarity) => _rulesByRarity.TryGetValue(rarity, out var rules) ? rules.LevelsPerStar : 0;

    public int GetMaxStarCount(RarityType rarity) => _rulesByRarity.TryGetValue(rarity, out var rules) ? rules.MaxStarCount : 0;

    /// <summary>
    /// The next awakening step of a piece: a star, or one of the two intermediate steps before it. Null if the piece
    /// has all stars.
    /// </summary>
    public NextAwakenStep? GetNextStep(EquipmentPiece equipment, RarityType rarity)
    {
        var (star, steps) = (equipment.AwakeningStars, equipment.AwakeningSteps);
        if (star >= GetMaxStarCount(rarity)) return null;
        var isStar = star == 0 || steps >= StepsPerStar;
        if (!_costsByStar.TryGetValue((rarity, isStar ? star + 1 : star), out var costs)) return null;
        return isStar
            ? new NextAwakenStep(star + 1, 0, costs.CopyCount, costs.StarCosts)
            : new NextAwakenStep(star, steps + 1, 0, steps == 0 ? costs.FirstStepCosts : costs.SecondStepCosts);
    }

    /// <summary>Ids of the bonuses that the first star can add.</summary>
    public List<int> GetBonusIds(RarityType rarity) =>
        [.. _bonusValues.Keys.Where(value => value.Rarity == rarity && value.Star == 1).Select(value => value.BonusId)];

    /// <summary>
    /// Value of an awakening bonus. Each intermediate step raises it by a fraction of the difference between this star
    /// and the next.
    /// </summary>
    public float GetValue(int bonusId, RarityType rarity, int star, int steps)
    {
        var value = _bonusValues.GetValueOrDefault((bonusId, rarity, star));
        if (steps == 0) return value;
        var progress = _rulesByRarity[rarity].StepFractions.Take(steps).Sum();
        return MathF.Round(value + progress * (_bonusValues.GetValueOrDefault((bonusId, rarity, star + 1)) - value), ValueDecimals);
    }

    /// <summary>Whether a piece has all its stars and the maximum level.</summary>
    public bool IsComplete(EquipmentPiece equipment, RarityType rarity) =>
        equipment.AwakeningStars > 0 && _rulesByRarity.TryGetValue(rarity, out var rules) && equipment.AwakeningStars == rules.MaxStarCount
        && equipment.Level == GetMaxLevelWithAllStars(rarity);

    /// <summary>
    /// Resources for selling a piece: the base reward of its rarity, then a refund of what was paid for stars and
    /// intermediate steps.
    /// </summary>
    public List<Resource> GetSaleRewards(EquipmentPiece equipment, RarityType rarity)
    {
        if (!_rulesByRarity.TryGetValue(rarity, out var rules)) return [];
        List<Resource> rewards = rules.BaseSaleRewards.ConvertAll(reward => reward.Clone());
        for (var star = equipment.AwakeningStars; star > 0; star--)
        {
            if (!_costsByStar.TryGetValue((rarity, star), out var costs)) continue;
            var steps = star < equipment.AwakeningStars ? 2 : equipment.AwakeningSteps;
            Refund(costs.StarCosts);
            if (steps >= 1) Refund(costs.FirstStepCosts);
            if (steps >= 2) Refund(costs.SecondStepCosts);
        }
        return rewards;

        void Refund(List<Money> costs) => rewards.AddRange(Resource.Combine(costs.Select(cost => new Resource(cost)))
            .Select(cost => new Resource(cost.Type, cost.Id, (long)MathF.Round(rules.RefundFraction * cost.Value))));
    }

    /// <param name="StepFractions">
    /// How far each intermediate step raises a bonus value towards that of the next star, as a fraction of the
    /// difference.
    /// </param>
    private sealed record AwakenRules(int MaxStarCount, int LevelsPerStar, float[] StepFractions, float RefundFraction, List<Resource> BaseSaleRewards);

    /// <summary>Costs of a star, and of the two intermediate steps that follow it.</summary>
    private sealed record AwakenCosts(int CopyCount, List<Money> StarCosts, List<Money> FirstStepCosts, List<Money> SecondStepCosts);
}

/// <summary>The next step in the awakening of a piece.</summary>
/// <param name="StarNumber">Star that the step awards; for an intermediate step, the latest star.</param>
/// <param name="StepNumber">Number of this intermediate step after the latest star, from 1 on; 0 if the step is a star.</param>
/// <param name="CopyCount">Number of copies of the piece that the step consumes.</param>
public sealed record NextAwakenStep(int StarNumber, int StepNumber, int CopyCount, IReadOnlyList<Money> Costs)
{
    public bool IsStar => StepNumber == 0;
}
