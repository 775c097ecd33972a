namespace Eightfold;

/// <summary>How far equipment can awaken, what each star costs, and what of it comes back with a sale.</summary>
public sealed class AwakenData : IAsset<AwakenData>
{
    private const int BasicMaxLevel = 20;

    private readonly Dictionary<RarityType, AwakenGrade> _grades = [];
    private readonly Dictionary<(RarityType, int Star), AwakenStep> _steps = [];

    static AwakenData? IAsset<AwakenData>.Load(AssetStore assets, string name)
    {
        if (Sheet.Read(assets, name) is not { } grades || Sheet.Read(assets, name.Replace("awaken_data", "awaken_steps")) is not { } steps) return null;
        var data = new AwakenData();
        foreach (var row in grades)
            data._grades[(RarityType)row.Int("rarity")] = new(row.Int("max_star"), row.Int("level_add"), row.Float("percent_return"), row.Rewards());
        foreach (var row in steps)
            data._steps[((RarityType)row.Int("rarity"), row.Int("star"))] = new(row.Costs(), row.Costs("first_"), row.Costs("second_"));
        return data;
    }

    /// <summary>How far a piece can be enhanced with the stars that it has.</summary>
    public int GetMaxLevel(PlayerEquipment equipment, RarityType rarity) =>
        BasicMaxLevel + (_grades.TryGetValue(rarity, out var grade) ? equipment.AwakenStar * grade.LevelAdd : 0);

    /// <summary>The highest level of a piece that has all its stars.</summary>
    public int CalculateMaxLevelEnhanceAfterAwaken(RarityType rarity) =>
        BasicMaxLevel + (_grades.TryGetValue(rarity, out var grade) ? grade.MaxStar * grade.LevelAdd : 0);

    public int GetMaxStar(RarityType rarity) => _grades.TryGetValue(rarity, out var grade) ? grade.MaxStar : 0;

    /// <summary>Nothing is left to do on it.</summary>
    public bool IsComplete(PlayerEquipment equipment, RarityType rarity) =>
        equipment.AwakenStar > 0 && _grades.TryGetValue(rarity, out var grade) && equipment.AwakenStar == grade.MaxStar
        && equipment.Level == CalculateMaxLevelEnhanceAfterAwaken(rarity);

    /// <summary>What every piece of its rarity brings, then the share of all that was paid for stars and steps between them.</summary>
    public List<Resource> GetSellItemReward(PlayerEquipment equipment) =>
        GetSellItemReward(equipment, ItemHelper.GetRarityByResource(TypeResources.Equipment, equipment.Id));

    /// <inheritdoc cref="GetSellItemReward(PlayerEquipment)"/>
    public List<Resource> GetSellItemReward(PlayerEquipment equipment, RarityType rarity)
    {
        if (!_grades.TryGetValue(rarity, out var grade)) return [];
        List<Resource> rewards = [.. grade.RewardDefault];
        for (var star = equipment.AwakenStar; star > 0; star--)
        {
            if (!_steps.TryGetValue((rarity, star), out var step)) continue;
            var steps = star < equipment.AwakenStar ? 2 : equipment.AwakenPreUpLevel;
            Refund(step.StarUp);
            if (steps >= 1) Refund(step.FirstPreUp);
            if (steps >= 2) Refund(step.SecondPreUp);
        }
        return rewards;

        void Refund(List<Money> costs) => rewards.AddRange(UtilityGame.CombineResource(costs.Select(cost => new Resource(cost)))
            .Select(cost => new Resource(cost.Type, cost.Id, (long)MathF.Round(grade.PercentReturn * cost.Value))));
    }

    private sealed record AwakenGrade(int MaxStar, int LevelAdd, float PercentReturn, List<Resource> RewardDefault);

    private sealed record AwakenStep(List<Money> StarUp, List<Money> FirstPreUp, List<Money> SecondPreUp);
}
