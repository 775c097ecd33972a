/*
 * Checks weighted draws and lists of random numbers. As the results are random, the tests count
 * outcomes over many draws or set up weights that leave a single possible result. The draws by
 * rate start from a fixed seed.
 */
namespace Eightfold.Tests;

public class RandomChoiceTests
{
    private sealed record Prize(string Name, float Rate) : IWeighted
    {
        public float GetWeight() => Rate;
    }

    [Fact]
    public void DrawsFollowRates()
    {
        RandNumber.ResetRandom(5);
        Prize[] weights = [new("rare", 1), new("common", 3)];
        Prize[] cumulativeRates = [new("rare", 0.25f), new("common", 1)];
        // Both tables give "common" three draws in four, as 3 of 4 or as the span from 0.25 to 1,
        // so about 750 of 1000 are expected.
        foreach (var (prizes, isCumulative) in (ReadOnlySpan<(Prize[], bool)>)[(weights, false), (cumulativeRates, true)])
            Assert.InRange(Enumerable.Range(0, 1000).Count(_ => WeightedRandom.Draw(prizes, isCumulative).Name == "common"), 700, 800);
    }

    /// <summary>The rate of an option depends on how often the item already has it. Options above the item's rarity are never drawn.</summary>
    [Fact]
    public void OnlyAvailableGearOptionsAreDrawn()
    {
        BonusWeights[] options =
        [
            new() { BonusId = 1, Weights = [10, 5] }, new() { BonusId = 2, MinRarity = 5, Weights = [1000] }, new() { BonusId = 3, Weights = [10, 0] },
        ];
        RolledBonus[] existingOptions = [new() { Id = 1 }, new() { Id = 3 }];
        // Options 1 and 3 are each present once, so their second weights apply, 5 and 0. Option 2
        // needs rarity 5.
        for (var i = 0; i < 50; i++) Assert.Equal(1, BonusRates.Draw(options, existingOptions, rarity: 4, Random.Shared));
        // With two of each present, both weight lists are used up.
        Assert.Equal(-1, BonusRates.Draw(options, [.. existingOptions, .. existingOptions], rarity: 4, Random.Shared));
    }

    [Fact]
    public void RandomNumbersRepeatOnlyIfRangeIsTooSmall()
    {
        Assert.Equal([0, 1, 2], ValueUtils.GetUniqueRandomNumbers(3, 0, 3).Order());
        var numbers = ValueUtils.GetUniqueRandomNumbers(5, 0, 3);
        Assert.Equal(5, numbers.Count);
        Assert.All(numbers, number => Assert.InRange(number, 0, 2));
    }
}
